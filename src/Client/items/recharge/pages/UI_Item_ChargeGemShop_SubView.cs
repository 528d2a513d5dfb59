namespace Client;

/// <summary>Gems, three offers to a row.</summary>
public partial class UI_Item_ChargeGemShop_SubView
{
    private const int Columns = 3;

    private static IReadOnlyList<RechargeGemMallDefine> Offers => Data.All<RechargeGemMallDefine>();

    public override void Show() => m_sv_list_ListView.FillGrid(
        Offers.Count, Columns, (UI_Item_ChargeGemShopList_SubView row) => row.Offers, (offer, i) => offer.Refresh(Offers[i]));

    protected override void BindEvent()
    {
        m_btn_service_GameButton.OnClick(() => CustomerService.Open());
        OnBought(CmdConstant.UpdateGemShopInfo, id =>
        {
            var index = Offers.ToList().FindIndex(row => row.id == id);
            if (index >= 0
                && RowAt<UI_Item_ChargeGemShopList_SubView>(m_sv_list_ListView, index / Columns)?.Offers[index % Columns] is { } offer)
                FlyGems(offer.TotalGems, offer.m_img_icon_PolygonImage.Object.Position);
        });
    }
}

/// <summary>A row of offers.</summary>
public partial class UI_Item_ChargeGemShopList_SubView
{
    public UI_Item_ChargeGemShopItem_SubView[] Offers =>
        [m_UI_Item_ChargeTypeDiamondItem0, m_UI_Item_ChargeTypeDiamondItem1, m_UI_Item_ChargeTypeDiamondItem2];
}

/// <summary>An amount of gems with its bonus and its price.</summary>
public partial class UI_Item_ChargeGemShopItem_SubView
{
    private const int FirstBonusText = 800055, BonusText = 800111;

    /// <summary>What the next purchase gives, as it was last shown.</summary>
    public long TotalGems { get; private set; }

    public void Refresh(RechargeGemMallDefine row)
    {
        var isFirst = Proxy<RechargeProxy>().IsFirstAdd((int)EnumRechargeListPageType.ChargeGemShop, row.id);
        var bonus = isFirst ? row.firstPresenter : row.presenter;
        TotalGems = (long)row.denarNum + bonus;
        m_lbl_name_LanguageText.Set(row.l_nameID);
        m_lbl_count_LanguageText.text = ClientUtils.FormatComma(row.denarNum);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, row.gemIcon);
        m_lbl_addName_LanguageText.Set(isFirst ? FirstBonusText : BonusText);
        m_lbl_add_LanguageText.text = $"+{ClientUtils.FormatComma(bonus)}";
        m_lbl_price_LanguageText.text = Proxy<RechargeProxy>().GetPriceString(row.price);
        m_btn_btn_GameButton.OnClick(() => Proxy<RechargeProxy>().Buy(row.price));
    }
}
