namespace Client;

public partial class UI_Pop_WorldArmyCmdView
{
    /// <summary>What the plate has before and behind its words. It begins under the portrait.</summary>
    private const float PlatePadding = 44;

    /// <summary>The name's plate is as wide as its words, or it would lie on the marches beside it.</summary>
    public void FitNamePlate() => m_pl_namebg_PolygonImage.RectTransform.Width =
        Math.Max(m_lbl_playerName_LanguageText.PreferredWidth, m_lbl_count_LanguageText.PreferredWidth) + PlatePadding;
}
