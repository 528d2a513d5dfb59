namespace Client;

/// <summary>One figure.</summary>
public partial class UI_Item_WarMailWarDetailData_SubView
{
    /// <param name="value">Ready for the label.</param>
    /// <param name="tip">What explains it; 0 for nothing.</param>
    public void Refresh(string value, int tip)
    {
        m_lbl_val_LanguageText.text = value;
        m_btn_Question_GameButton.SetVisible(tip != 0);
        m_btn_Question_GameButton.OnClick(() => HelpTip.CreateTip(tip, m_btn_Question_GameButton.Object).Show());
    }
}
