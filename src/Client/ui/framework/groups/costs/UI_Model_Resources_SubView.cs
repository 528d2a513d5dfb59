namespace Client;

/// <summary>The counter of one currency. Its window wires the buttons.</summary>
public partial class UI_Model_Resources_SubView
{
    public void SetRes(EnumCurrencyType id, long num)
    {
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, CoreUtils.dataService.QueryRecord<CurrencyDefine>((int)id)?.iconID);
        m_lbl_val_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(num);
    }
}
