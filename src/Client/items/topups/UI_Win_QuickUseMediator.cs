namespace Client;

/// <summary>Shows what a quick use would consume. Its opener chooses the items, keeps them up to date and sends the request.</summary>
public sealed class UI_Win_QuickUseMediator(SceneObject go) : WindowMediator<UI_Win_QuickUseView>(go)
{
    private const int SpeedUpTitle = 300158, ResourceTitle = 300151, TimeLeftText = 192045, TimeSavedText = 192047;

    private Action? m_useAction;
    private Action? m_closeAction;

    /// <param name="data">A <see cref="QuickUseData"/> or a <see cref="QuickSupplyResData"/>.</param>
    /// <param name="use">Runs when the player agrees.</param>
    /// <param name="closed">Runs however the window closes, after <paramref name="use"/>.</param>
    public static void Ask(object data, Action use, Action? closed = null)
    {
        use = Tap.Current.Keep(use);
        UI.s_quickUseProps.Show(data, () =>
        {
            // A second tap on the opener's button raises the same window, which must not use the items twice.
            if (FindMediator<UI_Win_QuickUseMediator>() is { } window)
                (window.m_useAction, window.m_closeAction) = (use, closed);
        });
    }

    public void AddUseBtnClickEvent(Action action) => m_useAction += action;

    public void AddCloseWinClickEvent(Action action) => m_closeAction += action;

    /// <summary>Null keeps the text that the window was opened with.</summary>
    public void RefreshQuickAddSpeedTimeText(string? allTime, string? useTime)
    {
        if (view.data is not QuickUseData opened)
            return;

        view.m_lbl_Remaining_LanguageText.Set(TimeLeftText, allTime ?? opened.allTime);
        view.m_lbl_Available_LanguageText.Set(TimeSavedText, useTime ?? opened.useTime);
    }

    public void UpdateQuickUseAddSpeedItem(Dictionary<ItemDefine, int>? props)
    {
        if (props != null)
            ShowItems([.. props]);
    }

    public void UpdateQuickUseSupplyRes(QuickSupplyResData? plan)
    {
        if (plan == null)
            return;

        // A chest that serves several resources stands once, after the packs.
        ShowItems([
            .. plan.QuickUseResAnswer.Values.SelectMany(uses => uses)
                .AggregateBy(use => use.Key, 0, (sum, use) => sum + use.Value)
                .OrderBy(use => Proxy<BagProxy>().IsChest(use.Key)),
        ]);
        var gains = plan.QuickUseResAnswer.Keys.Select(currency => (Currency: currency, Amount: plan.GainOf(currency))).ToList();
        view.m_sv_list_item_02_ListView.Fill<UI_Model_QuickUse_Item_SubView>(gains.Count, (row, i) =>
        {
            ClientUtils.LoadSprite(row.m_img_curicon_PolygonImage, Proxy<CurrencyProxy>().GeticonIdByType(gains[i].Currency));
            row.m_lbl_curcount_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(gains[i].Amount);
        });
        view.m_lbl_notEnough_LanguageText.SetVisible(plan.IsEnough.ContainsValue(false));
    }

    public override void WinClose()
    {
        var closed = m_closeAction;
        (m_useAction, m_closeAction) = (null, null);
        closed?.Invoke();
    }

    protected override void BindUIData()
    {
        if (view.data == null)
            Log.Error("UI_Win_QuickUseMediator view.date is Null");

        var speedUps = view.data as QuickUseData;
        view.m_UI_Model_Window_TypeMid.setWindowTitle(Text(speedUps != null ? SpeedUpTitle : ResourceTitle));
        view.m_lbl_Remaining_LanguageText.SetVisible(speedUps != null);
        view.m_pl_item_02.SetVisible(speedUps == null);
        RefreshQuickAddSpeedTimeText(null, null);
        UpdateQuickUseAddSpeedItem(speedUps?.Props);
        UpdateQuickUseSupplyRes(view.data as QuickSupplyResData);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_use.OnOrder(Use);
        view.m_btn_cancel.OnClick(Close);
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
    }

    private void Use()
    {
        var use = m_useAction;
        m_useAction = null;
        use?.Invoke();
        Close();
    }

    private void ShowItems(List<KeyValuePair<ItemDefine, int>> uses) =>
        view.m_sv_list_item_01_ListView.Fill<UI_Model_QuickUse_Item_SubView>(uses.Count, (row, i) =>
        {
            row.m_UI_Model_Item.Refresh(uses[i].Key, uses[i].Value);
            row.m_lbl_name_LanguageText.text = ItemTips.NameOf(uses[i].Key);
        });
}
