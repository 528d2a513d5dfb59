/*
 * Draws the merchant's window from StoreProxy, and again whenever his goods or the player's
 * currency change. Both refresh buttons lead to Store.Restock, and the new goods come back through
 * OnMysteryStoreRefresh. When the countdown ends or the store reports him gone, a farewell opens;
 * from then on m_farewell stops the redrawing, and the alert's only way on is to close the window.
 */
namespace Client;

/// <summary>The merchant's shelves, the time that he stays, and his restocking.</summary>
public sealed class UI_Win_MysteryStoreMediator(SceneObject go) : WindowMediator<UI_Win_MysteryStoreView>(go)
{
    private const int TimeLeftText = 787003, RefreshesText = 787004, GoneText = 787010, ConfirmText = 192009;

    private Alert? m_farewell;

    /// <summary>The offers on the shelves.</summary>
    private List<int> m_offers = [];

    private static StoreProxy Store => Proxy<StoreProxy>();

    /// <summary>
    /// Takes the farewell down with the window, whichever way that was closed.
    /// </summary>
    public override void WinClose() => m_farewell?.DestroySelf();

    protected override void Listen()
    {
        On([CmdConstant.OnMysteryStoreRefresh, CmdConstant.UpdateCurrency], RefreshUI);
        On(CmdConstant.OnMysteryStoreClose, OnMysteryStoreClose);
    }

    protected override void BindUIData() => RefreshUI();

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_Free.OnOrder(OnClickRefresh);
        view.m_btn_refresh.OnOrder(OnClickRefresh);
    }

    private void RefreshUI()
    {
        if (m_farewell != null)
            return;

        // The countdown wants a point in time, so the seconds left are added to the present: 90
        // left at 1000 end at 1090.
        Countdown(view.m_lbl_lastTime_LanguageText, ServerNow + Store.GetLeaveTime_MysteryStore(), OnMysteryStoreClose,
            left => Text(TimeLeftText, ClientUtils.FormatTimeTroop((int)left)));
        OnRefreshViewInfo();
        ShowGoods(Store.GetMysteryStoreGoodses() ?? []);
    }

    private void ShowGoods(List<ClassifiedStoreItemByGroupData> shelves)
    {
        var (before, list) = (m_offers, view.m_sv_list_ListView);
        m_offers = [.. shelves.SelectMany(shelf => shelf.items).Select(goods => goods.ID)];
        // Compares the offers in their order. A purchase or a change of currency leaves them the
        // same and the list stays where it is; other goods send it back to the top.
        var areNew = !m_offers.SequenceEqual(before);
        list.Fill<UI_LC_MysteryStore_SubView, ClassifiedStoreItemByGroupData>(
            shelves, (row, shelf) => row.OnRefreshItem(shelf.GetItems()), rewind: areNew);
    }

    private void OnRefreshViewInfo()
    {
        if (m_farewell != null)
            return;

        var (isFree, price, most) =
            (Store.HasFreeRefreshCount_MysteryStore(), Store.GetCurRefreshCost_MysteryStore(), Store.GetMaxRefreshCount_MysteryStore());
        view.m_btn_Free.SetVisible(isFree);
        view.m_btn_refresh.SetVisible(!isFree);
        // The paid button stays visible when the visit's refreshes are used up, but cannot be
        // pressed.
        view.m_btn_refresh.Enable(Store.HasCostDiamondRefreshCount_MysteryStore());
        view.m_btn_refresh.ShowGems(price);
        // With 5 refreshes allowed and 2 made, this shows 3 of 5.
        view.m_lbl_times_LanguageText.Set(RefreshesText, most - Store.GetCurRefreshCount_MysteryStore(), most);
    }

    private void OnClickRefresh()
    {
        // The free refresh and the paid ones share one counter, so the same limit is tested for
        // both buttons.
        if (!Store.CheckIsOpen_MysteryStore() || !Store.HasCostDiamondRefreshCount_MysteryStore())
            return;

        Store.Restock();
        view.m_sv_list_ListView.JumpTo(0);
    }

    /// <summary>
    /// The countdown and the notification can both arrive here; the second finds the alert already
    /// set and opens no other.
    /// </summary>
    private void OnMysteryStoreClose() =>
        m_farewell ??= Alert.CreateAlert(GoneText).SetLeftButton(Close, Text(ConfirmText)).SetBackAction(Close).Show();
}
