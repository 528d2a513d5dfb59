namespace Client;

/// <summary>A cost in the list of buildings, written in full.</summary>
public partial class UI_Model_ResourcesConsumeInBCB_SubView
{
    public override void SetResourcesConsume(string? icon, long value, bool isEnough)
    {
        Show(icon, ClientUtils.FormatComma(value));
        var affordable = ColorHelper.Instance?.GetColor(ColorEnumType.ResourcesConsumeDefaultColor) ?? Color.Black;
        m_lbl_languageText_LanguageText.ShowPrice(isEnough, affordable);
    }
}
