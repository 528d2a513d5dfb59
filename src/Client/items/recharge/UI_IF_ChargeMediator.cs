/*
 * Shows one page of the mall at a time under a row of tabs. InitData picks the starting page and
 * preloads the templates; until they arrive, choices are ignored. Select then renews the list of
 * pages and settles on a listed one, and OnToggleChanged shows it, letting PageOf build it on
 * first use. The tabs are drawn from m_listed and m_current, so both must be up to date before a
 * red dot notification makes RefreshTabs run.
 */
using static Client.EnumRechargeListPageType;

namespace Client;

/// <summary>The mall: a tab for each page that the server lists. A page is made when it is first chosen, and then kept.</summary>
public sealed class UI_IF_ChargeMediator(SceneObject go) : WindowMediator<UI_IF_ChargeView>(go)
{
    /// <summary>
    /// GetItemIndex turns an unlisted type into index 0, so starting from this value opens the
    /// first listed page.
    /// </summary>
    private const int NoPage = -1;
    private const int PriceErrorText = 800191, SdkErrorText = 100125;

    /// <summary>
    /// Ties a page type to the template to preload and to the way its view is bound on a copy. A
    /// type without an entry here can still have a tab, but its content stays empty.
    /// </summary>
    private static readonly Dictionary<EnumRechargeListPageType, (string Template, Func<SceneObject, ChargePage> Bind)> s_pages = new()
    {
        [ChargeFirst] = (UI_Item_ChargeFirst_SubView.VIEW_NAME, page => page.ViewAs<UI_Item_ChargeFirst_SubView>()),
        [ChargeRiseRoad] = (UI_Item_ChargeRiseRoad_SubView.VIEW_NAME, page => page.ViewAs<UI_Item_ChargeRiseRoad_SubView>()),
        [ChargeSuperGift] = (UI_Item_ChargeSuperGift_SubView.VIEW_NAME, page => page.ViewAs<UI_Item_ChargeSuperGift_SubView>()),
        [ChargeDayCheap] = (UI_Item_ChargeDayCheap_SubView.VIEW_NAME, page => page.ViewAs<UI_Item_ChargeDayCheap_SubView>()),
        [ChargeCitySupply] = (UI_Item_ChargeCitySupply_SubView.VIEW_NAME, page => page.ViewAs<UI_Item_ChargeCitySupply_SubView>()),
        [ChargeGrowing] = (UI_Item_ChargeGrowing_SubView.VIEW_NAME, page => page.ViewAs<UI_Item_ChargeGrowing_SubView>()),
        [ChargeGemShop] = (UI_Item_ChargeGemShop_SubView.VIEW_NAME, page => page.ViewAs<UI_Item_ChargeGemShop_SubView>()),
    };

    private readonly Dictionary<int, ChargePage> m_made = [];
    private WindowPages m_pages = null!;
    /// <summary>
    /// Null until the preload is done; OnToggleChanged uses this to hold back.
    /// </summary>
    private Dictionary<string, SceneObject>? m_templates;
    private List<RechargeListDefine> m_listed = [];
    private int m_current = NoPage;
    /// <summary>
    /// True once the price alert has been shown for the current page; choosing another page resets
    /// it.
    /// </summary>
    private bool m_isShowPriceErrorTips;

    private static RechargeProxy Malls => Proxy<RechargeProxy>();

    /// <summary>0 for a page that is not listed.</summary>
    public int GetItemIndex(int page) => Math.Max(0, m_listed.FindIndex(row => row.type == page));

    public override void WinFocus() => Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.OpenMall));

    public override void WinClose() => ShowResourceBar(true);

    protected override void Listen()
    {
        On(CmdConstant.UpdateCurrency, RefreshGems);
        On(CmdConstant.ChargeListToggleChanged, OnToggleChanged);
        // A jump may name a page that is not listed, so it goes through Select, while a tab's
        // choice is taken as it is.
        On(CmdConstant.JumpToChargeListByPageType, Select);
        // Selecting the current page again refreshes it from the new data, or moves to the first
        // page if it is no longer listed.
        On(CmdConstant.OnServerCallbackChangedRecharge, () => Select(m_current));
        On([CmdConstant.UpdateRechargeReddot, CmdConstant.UpdateFreeDailyBoxInfo], RefreshTabs);
        On(CmdConstant.GetPriceError, OnPriceError);
    }

    protected override void InitData()
    {
        view.vb.AwaitPage();
        // The sequence is lazy: each enumeration reads the pages made by then, though there are
        // none yet.
        m_pages = new(m_made.Values.Select(page => page.gameObject));
        // Set before the preload, because its callback reads this field. Whether the page is
        // listed is checked only in Select.
        m_current = view.data is FunctionJumpData jump ? jump.OpenUiConfig.UIType : OpenData(NoPage);
        string[] names = [.. s_pages.Values.Select(page => page.Template)];
        ClientUtils.PreLoadRes(view.gameObject, names, (Dictionary<string, SceneObject> loaded) =>
        {
            m_templates = loaded;
            Select(m_current);
        });
    }

    protected override void BindUIData()
    {
        view.m_btn_law_GameButton.SetVisible(ChargePage.IsJapanese);
        view.m_btn_Purchase_GameButton.SetVisible(ChargePage.IsJapanese);
        RefreshGems();
        // Draws no tabs while m_listed is still empty; the notification at the end of
        // OnToggleChanged draws them later.
        RefreshTabs();
        ShowResourceBar(false);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        view.m_btn_Purchase_GameButton.OnClick(() => UI.s_PurchaseDetail.Show());
        view.m_btn_law_GameButton.OnClick(() => TessivSDK.shareInstance().getAgreementSigning().requestAssignedAgreements(ShowFundsNotice));
        view.m_btn_Question_GameButton.OnClick(() => CustomerService.Open());
    }

    private static void ShowResourceBar(bool isShown) => UI.s_playerResUI.View?.gameObject.OrNull()?.SetActive(isShown);

    /// <summary>
    /// An error is shown as a toast with its code. If no agreement of the wanted type is assigned,
    /// nothing opens.
    /// </summary>
    private static void ShowFundsNotice(TessivException error, TessivAssignedAgreements assigned)
    {
        if (!error.isNone())
            TessivSDKUtils.shareInstance().ShowToast(Text(SdkErrorText, error.getCode()));
        else if (assigned.getAgreements()?.FirstOrDefault(each => each.type() == (int)TessivAgreementType.LiquidationOfFunds) is { } notice)
            HotfixUtil.OpenBrowser(notice.url(), notice.localizedName());
    }

    private static int RedDotsOf(int page) => (EnumRechargeListPageType)page switch
    {
        ChargeFirst => Malls.GetFirstChargeRedDotCount(),
        ChargeRiseRoad => Malls.GetRiseRoadReddotCount(),
        ChargeDayCheap => Malls.GetDayCheapReddotCount(),
        ChargeCitySupply => Malls.GetCitySupplyReddotCount(),
        ChargeGrowing => Malls.GetGrowingReddotCount(),
        _ => 0,
    };

    private void RefreshGems() => view.m_img_gem.SetRes(EnumCurrencyType.denar, Proxy<CurrencyProxy>().Gem);

    /// <summary>The first page stands in for one that is not listed.</summary>
    private void Select(int page)
    {
        // Renewed first, because GetItemIndex searches it. With types 3 and 5 listed, page 7 is
        // not found, gets index 0 and becomes 3. An empty list leaves the window as it was.
        m_listed = Malls.GetRechargeListItemCfgIds();
        if (m_listed.Count > 0)
            OnToggleChanged(m_listed[GetItemIndex(page)].type);
    }

    private void OnToggleChanged(int page)
    {
        if (m_templates == null)
            return;

        // Must come before m_current changes, or the comparison would always hold and the alert
        // would stay silent on later pages.
        m_isShowPriceErrorTips &= page == m_current;
        m_current = page;
        // Comes after m_current is set, since it may notify the tabs, which mark the chosen one by
        // that field.
        Malls.WatchChargePage(page);
        if (PageOf(page) is { } chosen)
        {
            chosen.SetVisible(true);
            // Runs on each choice, even of the page already shown, which is how server news
            // reaches a page that was kept.
            chosen.Show();
            m_pages.Show(chosen.gameObject, view.vb.OnPageShown);
        }
        else
        {
            // No page could be made, so the wait begun by AwaitPage is ended here directly instead
            // of through the callback given to m_pages.Show.
            view.vb.OnPageShown();
            foreach (var other in m_made.Values)
                other.SetVisible(false);
        }

        // WatchChargePage notifies only when a dot was dismissed, so this is needed to move the
        // tab highlight in the other cases.
        Notify(CmdConstant.UpdateRechargeReddot);
        Notify(CmdConstant.PageClick);
    }

    private ChargePage? PageOf(int type)
    {
        if (m_made.TryGetValue(type, out var page))
            return page;
        // The templates cannot be null here, as OnToggleChanged, the only caller, returns early
        // without them. A failed lookup is not stored, so the next choice tries again.
        if (!s_pages.TryGetValue((EnumRechargeListPageType)type, out var kind)
            || !m_templates!.TryGetValue(kind.Template, out var template))
            return null;

        m_made[type] = page = kind.Bind(template.Copy(view.m_pl_content.Object));
        page.GemCounter = view.m_img_gem.m_img_icon_PolygonImage.Object;
        return page;
    }

    private void RefreshTabs() => view.m_UI_Item_ChargeListItem.Repeat(m_listed.Count, (tab, i) =>
    {
        tab.Refresh(m_listed[i].type, RedDotsOf(m_listed[i].type));
        tab.SetChosen(m_listed[i].type == m_current);
    });

    /// <summary>
    /// StorePurchases.PriceOf raises this for each price it cannot get, so a page with several such
    /// prices would otherwise stack up alerts.
    /// </summary>
    private void OnPriceError()
    {
        if (!m_isShowPriceErrorTips)
            Alert.CreateAlert(PriceErrorText).SetRightButton().Show();
        m_isShowPriceErrorTips = true;
    }
}
