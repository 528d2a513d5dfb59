namespace Client;

/// <summary>A hero's head that can be tapped. The two item data are the host's to use.</summary>
public partial class UI_Model_CaptainHeadBtn_SubView
{
    public int ItemData1;
    public object? ItemData2;
    public Action<UI_Model_CaptainHeadBtn_SubView>? BtnClickListener;

    public void AddBtnListener() => m_btn_languageButton_GameButton.OnClick(ClickCallback);

    public void ClickCallback() => BtnClickListener?.Invoke(this);
}
