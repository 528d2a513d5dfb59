namespace Client;

/// <summary>The first row of a list of items: the quick use, or the free speed-up.</summary>
public partial class OfferRowSubView
{
    public void SetIcon(string? icon) => ClientUtils.LoadSprite(m_UI_Item_Bag.m_UI_Model_Item.m_img_icon_PolygonImage, icon);

    /// <summary>Without an action there is no button.</summary>
    public void Offer(string description, Action? action)
    {
        m_lbl_itemDesc_LanguageText.text = description;
        m_UI_Model_Yellow.SetVisible(action != null);
        m_UI_Model_Yellow.m_btn_languageButton_GameButton.OnOrder(action);
    }
}
