/*
 * Shows one timed pack with its rewards, price and remaining time, and sells it. The pack arrives
 * as the window's open data in InitData, and everything else reads it from there. Three things
 * close the window: the close button, news that this very pack has changed, and the end of its
 * time. Closing then tells GlobalLimitTimePackageMediator that the way is free for the next pack.
 */
namespace Client;

/// <summary>A timed pack. The window goes when the pack is bought or its time is up.</summary>
public sealed class UI_Win_GiftLimitedTimeMediator(SceneObject go) : WindowMediator<UI_Win_GiftLimitedTimeView>(go)
{
    private const int EndedText = 800123, TimeLeftText = 800084, FirstHeroText = 550435;

    private LimitTimePackageInfo m_packageInfo = null!;

    /// <summary>
    /// Looked up anew at each use. Without a row the window still counts down and closes, but its
    /// texts stay unfilled and the buy button does nothing.
    /// </summary>
    private RechargeLimitTimeBagDefine? Row => Data.Find<RechargeLimitTimeBagDefine>(m_packageInfo.PackageId);

    /// <summary>However it closes, or no later pack would pop up.</summary>
    public override void WinClose() => Notify(CmdConstant.LimitTimePackageState, false);

    protected override void Listen()
    {
        On(CmdConstant.UpdateCurrency, RefreshGem);
        // The message carries a package id; one for another pack, or without an id, leaves this
        // window open.
        On(CmdConstant.LimitTimePackageChange, bought =>
        {
            if (bought == m_packageInfo.PackageId)
                Close();
        });
    }

    protected override void InitData() => m_packageInfo = OpenData<LimitTimePackageInfo>();

    protected override void BindUIData()
    {
        RefreshGem();
        // Close runs when the countdown reaches the end time, so an expired pack does not stay on
        // screen.
        Countdown(view.m_lbl_time_LanguageText, m_packageInfo.EndTime, Close,
            left => Text(TimeLeftText, UI_Item_MainIFEventBtn_SubView.FormatTime(left)));
        if (Row is { } row)
            Refresh(row);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_btn_buy.OnClick(OnBuyClickEvent);
        view.m_btn_hero_GameButton.OnClick(() =>
            HelpTip.CreateTip(Text(FirstHeroText), view.m_UI_Model_CaptainHead.gameObject).SetStyle(HelpTipData.Style.arrowDown).Show());
    }

    private void Refresh(RechargeLimitTimeBagDefine row)
    {
        ClientUtils.LoadSprite(view.m_img_picture_PolygonImage, row.background);
        view.m_lbl_title_LanguageText.Set(row.l_nameID);
        view.m_lbl_desc_LanguageText.Set(row.l_desID, ClientUtils.FormatComma(row.desData1), ClientUtils.FormatComma(row.desData2));
        // A colour that can't be parsed leaves both outlines as they are in the window.
        if (Color.TryParse(row.stroke_color, out var stroke))
            view.m_lbl_title_Outline.EffectColor = view.m_lbl_desc_Outline.EffectColor = stroke;
        view.m_btn_buy.m_lbl_text_LanguageText.text = Proxy<RechargeProxy>().GetPriceString(row.price);

        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(row.item_package) ?? [];
        view.m_UI_Model_Item.Repeat(rewards.Count, (cell, i) => cell.RefreshByGroup(rewards[i], RewardSource.Counted));
        view.m_pl_firstcharge.SetVisible(!Proxy<RechargeProxy>().IsFirstRechargeDone());
        // Without a hero for the first purchase the captain's head stays untouched. This returns
        // early, so anything that must be shown in every case belongs above it.
        if (Data.Find<HeroDefine>(Data.Get<RechargeFirstDefine>(OfferRules.FirstPurchase).hero_show) is not { } hero)
            return;

        view.m_UI_Model_CaptainHead.SetIcon(hero.heroIcon);
        view.m_UI_Model_CaptainHead.SetRare(hero.hero_quality);
    }

    private void RefreshGem() => view.m_UI_Model_Resources.SetRes(EnumCurrencyType.denar, Proxy<CurrencyProxy>().Gem);

    private void OnBuyClickEvent()
    {
        // Checked again at the click, as the countdown may not have closed the window yet. The end
        // itself counts as over: with an end time of 1000, a click at 999 buys and one at 1000
        // only shows the tip and closes.
        if (ServerNow >= m_packageInfo.EndTime)
        {
            Tip.CreateTip(EndedText).Show();
            Close();
        }
        else if (Row is { } row)
        {
            Proxy<RechargeProxy>().Buy(row.price);
        }
    }
}
