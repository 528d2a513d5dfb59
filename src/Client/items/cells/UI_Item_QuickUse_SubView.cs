namespace Client;

/// <summary>The row that offers to use many items at one tap.</summary>
public partial class UI_Item_QuickUse_SubView
{
    /// <summary>The line with the hourglass; null hides it.</summary>
    public void ShowWait(string? text)
    {
        m_Img_Hourglass_Image.SetVisible(text != null);
        m_lbl_itemCount_LanguageText.text = text ?? "";
    }
}
