namespace Client;

/// <summary>Shows the older replies of a floor, or folds them away.</summary>
public partial class UI_Item_GuildMessageFlexView
{
    private const int MoreText = 730350, LessText = 730351;

    public void Show(int hidden, Action tapped)
    {
        m_lbl_playerName_LanguageText.text = hidden > 0 ? Text(MoreText, hidden) : Text(LessText);
        m_btn_translation_GameButton.OnClick(tapped);
    }
}
