namespace Client;

/// <summary>A door of the alliance's hall: a banner with its name.</summary>
public partial class UI_Item_GuildFeatureBtns_SubView
{
    public void OnClick(Action action) => m_pl_bg_GameButton.OnClick(action);

    public void SetName(int textId) => m_lbl_name_LanguageText.Set(textId);

    /// <summary>A dot without a number.</summary>
    public void SetRedDot(bool isShown) => m_UI_Common_Redpoint.ShowSmallRedPoint(isShown ? 1 : 0);

    public void SetRedCount(long count) => m_UI_Common_Redpoint.ShowRedPoint((int)Math.Min(count, int.MaxValue));
}
