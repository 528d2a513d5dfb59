namespace Client;

/// <summary>A button whose second line is an icon with an amount.</summary>
public partial class TwoLineButtonSubView
{
    public void SetIcon(string? icon) => ClientUtils.LoadSprite(m_img_icon2_PolygonImage, icon);

    public void SetNum(string? text)
    {
        m_lbl_line2_LanguageText.text = text;
        ClientUtils.UIReLayout(m_btn_languageButton_GameButton);
    }

    /// <summary>A price on the second line, in red if the player cannot pay it.</summary>
    public void ShowPrice(long price, bool isEnough)
    {
        SetNum(ClientUtils.FormatComma(price));
        m_lbl_line2_LanguageText.Color = isEnough ? Color.White : Color.Red;
    }

    public void ShowGems(long price) => ShowPrice(price, Proxy<CurrencyProxy>().Gem >= price);

    public void SetLine2TxtAndRebuildLayout(string? text)
    {
        m_lbl_line2_LanguageText.text = text;
        ClientUtils.UIReLayout(m_pl_line2_HorizontalLayoutGroup);
    }

    public void ShowLineTwo(bool show) => m_pl_line2_HorizontalLayoutGroup.SetVisible(show);
}
