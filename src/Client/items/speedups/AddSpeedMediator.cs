/*
 * Runs the window that shortens one work in progress. InitData takes the work's times, BindUIData
 * fills the list and starts a tick each second, and queue notifications bring new times through
 * OnQueueChanged. Both the tick and a change of the bag's items plan the quick use anew from the
 * rows and the time left; the first row and the question window show that plan, and UsePlan sends
 * it as it then stands. Single uses, batches and purchases pass through UnlessWasted, which asks
 * before much time is lost. When less than a second is left, the tick closes the window.
 */
using Protomsg;
using static Client.AddSpeedView;

namespace Client;

/// <summary>
/// Shortens one running work with items, with gems, or with the VIP's free time. Opened with a <see cref="SpeedUpData"/>.
/// </summary>
public sealed class AddSpeedMediator(SceneObject go) : WindowMediator<AddSpeedView>(go)
{
    private const int FinishedText = 700023, WasteText = 300049, SavesText = 192042, NothingText = 800212, FreeInText = 800213;
    private const int FreeText = 800206;
    private const int MinutesWastedUnasked = 10;
    private const int GuideCheck = 10, FiveMinuteGuide = 1003, FiveMinuteItem = 201010013;

    private SpeedUpData m_speedData = null!;
    private List<SpeedUpItem> m_rows = [];

    /// <summary>The list, in which the quick use or the free finish is null and comes first.</summary>
    private List<SpeedUpItem?> m_shown = [];

    private List<(SpeedUpItem Row, int Count)> m_plan = [];
    /// <summary>
    /// In seconds. It stays 0 for work other than building, so the free finish can't come up there
    /// while time remains.
    /// </summary>
    private long m_vipFreeTime;
    private bool m_isFree;
    private bool m_isAsking;
    private bool m_isListShown;
    private int m_speedItemIndex = -1;

    /// <summary>The item that was last used singly, whose row offers a batch; 0 for none.</summary>
    private int m_batchItem;

    private long Remaining => m_speedData.finishTime - ServerNow;

    private long PlannedSeconds => m_plan.Sum(use => use.Row.Seconds * use.Count);

    /// <summary>
    /// Healing has no id here and gets 0, as does a work whose queue has gone.
    /// </summary>
    private long QueueId => m_speedData switch
    {
        { buildQueue: { } building } => (long)building.BuildingId,
        { trainQueue: { } training } => training.ArmyId,
        { researchQueue: { } research } => research.technologyType,
        _ => 0,
    };

    private ListView List => view.m_sv_list_ListView;

    /// <summary>The row at which the guide points; -1 until it has asked.</summary>
    public int GetSpeedItemIndex() => m_speedItemIndex;

    public override void WinClose()
    {
        Proxy<BagProxy>().TellsRewards(this, isOpen: false);
        // The question can't outlive this window, whose tick keeps its plan and times up to date.
        if (m_isAsking)
            UI.s_quickUseProps.Close();
    }

    protected override void Listen()
    {
        On(CmdConstant.CloseAddSpeed, Close);
        On(CmdConstant.ItemInfoChange, RefreshItemList);
        On(CmdConstant.UpdateCurrency, List.ForceRefresh);
        On(CmdConstant.FuncGuideFiveSpeed, PointAtFiveMinutes);
        On([CmdConstant.buildQueueChange, CmdConstant.armyQueueChange, CmdConstant.technologyQueueChange, CmdConstant.treatmentChange],
            OnQueueChanged);
    }

    protected override void InitData()
    {
        m_speedData = OpenData<SpeedUpData>();
        m_speedData.Init();
        Proxy<BagProxy>().TellsRewards(this, isOpen: true);
        if (m_speedData.type == EnumSpeedUpType.buiding)
            m_vipFreeTime = VipFreeBuildingGlobalMediator.VipFreeBuildTime;
    }

    protected override void BindUIData()
    {
        view.ShowPicture(m_speedData);
        view.m_img_stop_PolygonImage.SetVisible(m_speedData.cancelCallback != null);
        view.ShowProgress(Remaining, m_speedData.totalTime);
        // A work that is already over is shown as finished for a moment; neither the list nor the
        // tick is started.
        if (Remaining < 1)
        {
            Log.Error("已经完成了为什么还要打开加速界面");
            view.m_lbl_time_LanguageText.Set(FinishedText);
            After(0.02, Close);
            return;
        }

        RefreshItemList();
        Every(1, Tick);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_btn_stopOverSize_GameButton.OnClick(m_speedData.cancelCallback);
        List.onDragBegin = _ => OfferBatchOf(0);
    }

    private void OnQueueChanged()
    {
        var (player, work) = (Proxy<PlayerProxy>(), m_speedData);
        // The lookups by id still read QueueId from the old queue, as the field is replaced only
        // after the search.
        object? queue = work.type switch
        {
            EnumSpeedUpType.train => work.trainQueue = player.GetTrainQueue().Values.FirstOrDefault(other => other.ArmyId == QueueId),
            EnumSpeedUpType.research => work.researchQueue = player.GetResearchQueueInfo(),
            EnumSpeedUpType.heal => work.treatmentQueue = player.GetTreatmentQueue(),
            _ => work.buildQueue = QueueId == 0 ? null : player.GetBuildQueueByBuildingIndex(QueueId),
        };
        work.Init();
        // Init leaves the times alone when no queue is set, so a work that has vanished must be
        // ended here: finish time 0 makes Remaining negative, and Tick closes the window.
        if (queue == null)
            work.finishTime = 0;
        Tick();
    }

    private void Tick()
    {
        if (Remaining < 1)
        {
            Close();
            return;
        }

        view.ShowProgress(Remaining, m_speedData.totalTime);
        // The comparison binds tighter than the inequality: this asks whether the work has entered
        // or left the free time since the last fill. With 300 s free, the tick at 300 s left swaps
        // the quick use for the free finish, which takes another prefab and so a new fill.
        if (m_isFree != m_vipFreeTime >= Remaining)
        {
            RefreshItemList();
            return;
        }

        Plan();
        RefreshTimes();
    }

    /// <summary>With the time only the quick use and the size of a batch change.</summary>
    private void RefreshTimes()
    {
        if (!m_isFree && List.GetItemByIndex(0) is { go: { } first })
            FillQuickRow(first.ViewAs<UI_Item_QuickUse_SubView>());

        // The null row compares unequal even to a batch item of 0, so the row that is found holds
        // an item.
        var batch = m_shown.FindIndex(row => row?.Item.item_id == m_batchItem);
        if (batch >= 0 && List.GetItemByIndex(batch) is { go: { } row })
            FillBatch(row.ViewAs<UI_Item_StandardUseItemView>(), m_shown[batch]!);
    }

    private void RefreshItemList()
    {
        if (Remaining < 1)
            return;

        // The order matters: Plan reads the rows and the free flag, and the rows read the plan as
        // they are filled.
        m_rows = SpeedUpItem.For(m_speedData.type);
        m_isFree = m_vipFreeTime >= Remaining;
        Plan();
        var offer = m_isFree ? UI_Item_VipFreeUse_SubView.VIEW_NAME : UI_Item_QuickUse_SubView.VIEW_NAME;
        // One item can stand in the list twice, held and for sale, so its id alone would not tell
        // the rows apart. Row numbers refer to m_shown, as m_rows lacks the null row at the top.
        List.FillSteadily<SpeedUpItem?>([null, .. m_rows], row => ((row?.Item.item_id, row?.Owned > 0), null), shown =>
        {
            m_shown = shown;
            return new()
            {
                GetItemPrefabName = row => row.index == 0 ? offer : UI_Item_StandardUseItemView.VIEW_NAME,
                ItemEnter = FillRow,
            };
        });
    }

    /// <summary>Chooses the items of the quick use anew, also in its window.</summary>
    private void Plan()
    {
        // With 1000 s left and 300 s free, Choose rounds up to 1020 and may fill 720: of five
        // items of 300 s and one of 60 s it takes two and one, 660 s in all. An empty plan closes
        // the question below.
        var plan = m_isFree ? [] : SpeedUpItem.Choose(m_rows, Remaining, m_vipFreeTime);
        // Rows are records and compare by value, so rows that were merely built anew don't count
        // as a change.
        var hasChanged = !plan.SequenceEqual(m_plan);
        m_plan = plan;
        if (!m_isAsking || FindMediator<UI_Win_QuickUseMediator>() is not { } question)
            return;

        question.RefreshQuickAddSpeedTimeText(TimeToFormartStr(Remaining), TimeToFormartStr(PlannedSeconds));
        if (plan.Count == 0)
            UI.s_quickUseProps.Close();
        else if (hasChanged)
            question.UpdateQuickUseAddSpeedItem(PlannedItems());
    }

    /// <summary>
    /// No item comes twice, which would throw here: its row for sale counts none as owned, so
    /// Choose passes it over.
    /// </summary>
    private Dictionary<ItemDefine, int> PlannedItems() => m_plan.ToDictionary(use => use.Row.Item, use => use.Count);

    private void FillRow(ListView.ListItem row)
    {
        // Told once, at the first row that is filled. From then on OfferBatchOf may redraw the
        // list.
        if (!m_isListShown)
            After(0, () => Notify(CmdConstant.FuncGuideCheck, GuideCheck));
        m_isListShown = true;
        if (m_shown[row.index] is { } item)
            FillItem(row.go!.ViewAs<UI_Item_StandardUseItemView>(), item);
        else if (m_isFree)
            FillFreeRow(row.go!.ViewAs<UI_Item_VipFreeUse_SubView>());
        else
            FillQuickRow(row.go!.ViewAs<UI_Item_QuickUse_SubView>());
    }

    private void FillFreeRow(UI_Item_VipFreeUse_SubView row)
    {
        row.SetIcon(Proxy<PlayerProxy>().GetCurVipInfo()?.icon);
        row.Offer(Text(FreeText, m_vipFreeTime / 60), FinishForFree);
    }

    private void FillQuickRow(UI_Item_QuickUse_SubView row)
    {
        var isUseful = m_plan.Count > 0;
        row.Offer(isUseful ? Text(SavesText, TimeToFormartStr(PlannedSeconds)) : Text(NothingText), isUseful ? AskForQuickUse : null);
        row.ShowWait(m_vipFreeTime > 0 ? Text(FreeInText, TimeToFormartStr(Remaining - m_vipFreeTime)) : null);
    }

    private void FillItem(UI_Item_StandardUseItemView row, SpeedUpItem item)
    {
        row.Show(item.Item, item.Content);
        if (item.Owned == 0)
        {
            row.OfferPurchase(UI_Item_StandardUseItemView.BuyAndUseText, item.Item.price_gem, OneMore(item.Item, () => Buy(item)));
            return;
        }

        // A single use names its own item as the next batch, so after a success this row offers
        // several at once.
        row.OfferUse(PieceByPiece(item.Item.item_id, () => Use(item, 1, nextBatch: item.Item.item_id), isUseful: () => Remaining > 0));
        FillBatch(row, item);
    }

    private void FillBatch(UI_Item_StandardUseItemView row, SpeedUpItem item)
    {
        // A batch stops where the free time begins: with 1000 s left, 300 s free and items of 60
        // s, 700 / 60 gives 11, or fewer if fewer are owned.
        var batch = item.BatchFor(Remaining - m_vipFreeTime);
        if (item.Item.item_id == m_batchItem && item.Owned > 1)
            row.OfferBatch(batch, InTurn((QueueId, item.Item, batch), () => UseBatch(item.Item, batch)));
    }

    private void OfferBatchOf(int itemId)
    {
        m_batchItem = itemId;
        if (m_isListShown)
            List.ForceRefresh();
    }

    private void Use(SpeedUpItem item, long count, int nextBatch) => UnlessWasted(item.Seconds * count, () => Request<MsgGS2CLItemUseReply>(
        () => Proxy<BagProxy>().UseItemWithParams(item.Item.item_id, count, item.Arguments(m_speedData.type, QueueId)),
        reply => OnSpedUp(reply.ErrorCode, nextBatch)));

    /// <summary>No more than is still useful after the orders before it.</summary>
    private void UseBatch(ItemDefine item, long most)
    {
        // The row is looked up again because m_rows can have been rebuilt since the tap; if none
        // is left, nothing is sent. A batch of 11 items of 60 s shrinks to 6 when only 400 s are
        // left before the free time.
        if (m_rows.Find(row => row.Item == item && row.Owned > 0) is { } row)
            Use(row, Math.Min(most, row.BatchFor(Remaining - m_vipFreeTime)), nextBatch: 0);
    }

    private void Buy(SpeedUpItem item)
    {
        // Gems are checked first, so that nobody is asked about waste for a purchase he can't pay.
        // The price becomes null once the work is over, which ends the purchase even after the
        // question.
        if (!Proxy<CurrencyProxy>().ShortOfDenar(item.Item.price_gem))
            UnlessWasted(item.Seconds, () => GemSpending.Ask(() => Remaining > 0 ? item.Item.price_gem : null, Pay));

        void Pay() => Request<MsgGS2CLItemBuyAndUseReply>(
            () => Proxy<BagProxy>().BuyAndUseItemWithParams(item.Item.item_id, 1, item.Arguments(m_speedData.type, QueueId)),
            reply => OnSpedUp(reply.ErrorCode));
    }

    private void UnlessWasted(long seconds, Action use)
    {
        // Whole minutes lost: 3600 s used on 3000 s lose 10, which passes unasked, while on 2940 s
        // they lose 11 and the player is asked. An item shorter than the time left gives zero or
        // less.
        var minutes = (seconds - Remaining) / 60;
        if (minutes > MinutesWastedUnasked)
            WaryQuestion.Ask(Text(WasteText, ClientUtils.FormatComma(minutes)), UseIfRunning);
        else
            UseIfRunning();

        void UseIfRunning()
        {
            // Checked only now, as the work can have ended while the question was open.
            if (Remaining > 0)
                use();
            else if (Tap.Current.IsAnswer)
                RequestLock.TellOfDropped();
        }
    }

    /// <summary>
    /// A failure leaves the batch offer as it was. A success that names no next batch, as after a
    /// purchase or a quick use, takes it away.
    /// </summary>
    private void OnSpedUp(int errorCode, int nextBatch = 0)
    {
        if (errorCode != 0)
            return;

        AudioManager.Instance.PlaySound(AudioEvent.GetVipNumber);
        OfferBatchOf(nextBatch);
    }

    private void AskForQuickUse()
    {
        // Set before the question opens, because Plan updates or closes that window only while
        // this is true.
        m_isAsking = true;
        var plan =
            new QuickUseData { Props = PlannedItems(), allTime = TimeToFormartStr(Remaining), useTime = TimeToFormartStr(PlannedSeconds) };
        // UsePlan isn't handed this plan but reads m_plan when the request is built, so that what
        // has been dropped from the plan meanwhile isn't sent.
        UI_Win_QuickUseMediator.Ask(plan, InTurn((m_speedData.type, QueueId), UsePlan), () => m_isAsking = false);
    }

    // The plan leaves the free time over, which can be taken only after the items have brought the work into it.
    private void UsePlan() => Request<MsgGS2CLItemMultiUseReply>(
        () => Proxy<BagProxy>().QuickUseMultiProps(
            m_plan.Select(use => use.Row.Entry(use.Count)), (int)m_speedData.type, QueueId, MultiItemUseType.KMultiItemUseTypeSpeed),
        reply =>
        {
            OnSpedUp(reply.ErrorCode);
            // This holds only if the new finish time has come in before the reply. Otherwise the
            // tick that follows the queue's change offers the free finish as a row.
            if (reply.ErrorCode == 0 && Remaining > 0 && m_vipFreeTime >= Remaining)
                FinishForFree();
        });

    /// <summary>
    /// The type can be fixed, as only building work gets a free time in InitData.
    /// </summary>
    private void FinishForFree() =>
        Request<MsgGS2CLVipFreeAccelerateReply>(() => Proxy<CityBuildingProxy>().VipFreeAddSpeed(QueueId, VipFreeAccelerateType.Building));

    private void PointAtFiveMinutes()
    {
        // Without that item in the list the guide isn't told, and the index keeps its value. The
        // index counts the null row, and is set before the notification so that it can be read
        // from there.
        if (m_shown.FindIndex(row => row?.Item.item_id == FiveMinuteItem) is not (>= 0 and var found))
            return;

        m_speedItemIndex = found;
        List.MovePanelToItemIndex(m_speedItemIndex);
        Notify(CmdConstant.FuncGuideId, FiveMinuteGuide);
    }
}
