namespace Client;

/// <summary>One way to get an item, with the button that leads there.</summary>
public partial class UI_Item_CaptainStatueSourceItem_SubView
{
    private const int ExchangeWindow = 3002, MerchantWindow = 1024, MerchantMenu = 142;

    private int m_nItemId;
    private Action? m_closeCallback;
    private ItemGetDefine? m_itemGetCfg;

    /// <param name="itemGetId">The source.</param>
    /// <param name="itemId">What is sought.</param>
    /// <param name="closeCallback">Runs before the player is led away.</param>
    public void refresh(int itemGetId, int itemId, Action? closeCallback)
    {
        (m_nItemId, m_closeCallback, m_itemGetCfg) = (itemId, closeCallback, Data.Find<ItemGetDefine>(itemGetId));
        if (m_itemGetCfg == null)
            return;

        ClientUtils.LoadSprite(m_img_icon_PolygonImage, m_itemGetCfg.icon);
        m_lbl_name_LanguageText.Set(m_itemGetCfg.l_nameID);
        m_lbl_desc_LanguageText.Set(m_itemGetCfg.l_desID);
    }

    public void ShowGotoUI()
    {
        switch (m_itemGetCfg?.openUi)
        {
            case ExchangeWindow:
                if (Data.Find<ItemDefine>(m_nItemId)?.data1 is [var heroId, ..] && Proxy<HeroProxy>().GetHeroByID(heroId) is { } hero)
                    FunctionJumpManager.OpenUi(ExchangeWindow, new ItemExchangeViewData(hero));
                break;
            case MerchantWindow:
                m_closeCallback?.Invoke();
                FunctionJumpManager.JumpToBuildingMenu((int)EnumCityBuildingType.CourierStation, MerchantMenu);
                break;
            case { } window:
                FunctionJumpManager.OpenUi(window, preCallback: m_closeCallback);
                break;
        }
    }

    protected override void BindEvent() => m_btn_go.OnClick(ShowGotoUI);
}
