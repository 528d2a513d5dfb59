namespace Client;

/// <summary>A place in the smiths' queue.</summary>
public partial class UI_Item_BlacksmithQueue_SubView
{
    private const int CountText = 145048;

    /// <summary>An item of 0 leaves it empty.</summary>
    public void SetInfo(int itemId, long count, Action cancel)
    {
        m_img_bg_PolygonImage.SetVisible(itemId == 0);
        m_UI_Model_Item.SetVisible(itemId != 0);
        m_UI_Model_Item.Refresh(Data.Find<ItemDefine>(itemId), Text(CountText, count));
        m_btn_delete_GameButton.SetVisible(itemId != 0);
        m_btn_delete_GameButton.OnClick(cancel);
    }
}
