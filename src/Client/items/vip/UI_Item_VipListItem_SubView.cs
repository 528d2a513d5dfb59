/*
 * Fills the page of one VIP level, which may be the player's own, a lower or a higher one. SetInfo
 * lists the benefits, then ShowFreeBox and ShowChest compare the level with the player's to choose
 * between button and label. The buttons only send notices; the claim and the purchase are handled
 * by whoever listens.
 */
namespace Client;

/// <summary>The page of a VIP level: its benefits, its daily box and its chest.</summary>
public partial class UI_Item_VipListItem_SubView
{
    private const int BenefitsText = 800022, RewardsText = 800021, DailyAtText = 800023;
    private const int ChestText = 800187, HeroChestText = 800189, RequiresText = 800143, SoldOutText = 787009;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    public void SetInfo(VipDefine level)
    {
        m_lbl_titleBuff_LanguageText.Set(BenefitsText, level.level);
        m_lbl_titleBufftwo_LanguageText.Set(RewardsText, level.level);
        // Rows without a text id are left out, and do not count as benefits when the empty label
        // is decided.
        var benefits = Data.All<VipAttDefine>().Where(row => row.levelGroup == level.level && row.l_attID != 0).ToList();
        m_sv_listBuff_ListView.Fill<UI_Item_VipBuffListItem_SubView, VipAttDefine>(benefits, (line, row) => line.Show(row), rewind: true);
        m_lbl_noBuff_LanguageText.SetVisible(benefits.Count == 0);
        ShowFreeBox(level);
        ShowChest(level);
    }

    private void ShowFreeBox(VipDefine level)
    {
        var isOwn = level.level == Player.VipLevel;
        // Only the page of the player's current level can offer the daily box, and only until it
        // is received.
        var isDue = isOwn && !Player.IsReceivedVipReceivePrivilegeBox();
        m_UI_Item_FreeBoxElement.SetBoxInfo(level.freeBox);
        m_btn_get.SetVisible(isDue);
        m_btn_get.m_btn_languageButton_GameButton.OnClick(() => Notify(CmdConstant.VipClaimFreeBox, level.level));
        m_lbl_time_LanguageText.SetVisible(!isDue && level.freeBox != 0);
        // Stops any countdown from an earlier call, which could otherwise write over the fixed
        // text set below.
        m_lbl_time_LanguageText.StopCountdown();
        if (isOwn)
            m_lbl_time_LanguageText.CountDownTo(ServerNow + ServerTimeModule.Instance.GetDistanceUTCNextDayTime());
        else
            m_lbl_time_LanguageText.Set(DailyAtText, level.level);
    }

    private void ShowChest(VipDefine level)
    {
        // A chest without a known hero shows the plain box picture and title instead of the hero's
        // model and name.
        var hero = Data.Find<HeroDefine>(level.specialboxhero);
        m_UI_Item_SpecialBoxElement.SetBoxInfo(level.specialBox);
        m_img_specialBox_PolygonImage.SetVisible(hero == null);
        m_spin_hero_SkeletonGraphic.SetVisible(hero != null);
        if (hero != null)
            ClientUtils.LoadSkeleton(m_spin_hero_SkeletonGraphic, hero.heroModel);
        m_lbl_titlespeical_LanguageText.text = hero != null ? Text(HeroChestText, Text(hero.l_nameID)) : Text(ChestText, level.level);

        // At VIP 3, the page of level 5 is locked and states the level required. The page of level
        // 2 shows the price, or the sold-out text once its chest is bought.
        var isLocked = Player.VipLevel < level.level;
        var isOnSale = !isLocked && !Player.IsVipSpecialBoxBought(level.level);
        m_lbl_soldOut_LanguageText.SetVisible(!isOnSale);
        m_lbl_soldOut_LanguageText.Set(isLocked ? RequiresText : SoldOutText, level.level);
        m_btn_buy.SetVisible(isOnSale);
        m_btn_buy.m_lbl_text_LanguageText.text = isOnSale ? Proxy<RechargeProxy>().GetPriceString(level.price) : "";
        // Sends the price entry, whereas the free box sends the level.
        m_btn_buy.m_btn_languageButton_GameButton.OnClick(() => Notify(CmdConstant.VipBuySpecialBox, level.price));
    }
}
