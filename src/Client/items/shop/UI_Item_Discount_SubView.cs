namespace Client;

/// <summary>The tag on goods that are reduced: purple, or orange from half the price on.</summary>
public partial class UI_Item_Discount_SubView
{
    private const int DiscountText = 300107;
    private const int Large = 50;

    private static readonly Color s_orange = Color.Parse("#B45006"), s_purple = Color.Parse("#8839a8");

    public void Show(int percent)
    {
        gameObject.SetActive(percent > 0);
        m_lbl_cutOff_LanguageText.Set(DiscountText, percent);
        m_lbl_cutOff_Outline.EffectColor = percent >= Large ? s_orange : s_purple;
        ClientUtils.LoadSprite(m_UI_Item_Discount_PolygonImage, percent >= Large ? RS.YellowPriceBg : RS.PurplePriceBg);
    }
}
