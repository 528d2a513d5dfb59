namespace Client;

/// <summary>The small buttons of rows.</summary>
public partial class MiniButtonSubView
{
    public void SetText(string? text) => m_lbl_Text_LanguageText.text = text;

    /// <summary>What goods cost, and in which currency; in red if the player cannot pay it.</summary>
    public void ShowPrice(StoreItemBaseData goods)
    {
        SetText(ClientUtils.FormatComma(goods.CostNum));
        m_lbl_Text_LanguageText.Color = Proxy<StoreProxy>().HasEnoughCurrency(goods.CostNum, goods.CurrencyType) ? Color.White : Color.Red;
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, Proxy<CurrencyProxy>().GeticonIdByType(goods.CurrencyType));
    }

    /// <summary>Only the look: taps still reach the click listeners.</summary>
    public void SetGray(bool isGray)
    {
        ShowMarker(isGray);
        m_btn_languageButton_GameButton.SetTextGray(isGray);
    }

    /// <summary>As <see cref="ButtonSubView.Enable"/>, and the icon turns grey too.</summary>
    public void SetEnabled(bool enabled)
    {
        Enable(enabled);
        GrayImages(m_btn_languageButton_GameButton.Object, !enabled);
    }
}
