/*
 * Runs the window in which one barracks trains or promotes soldiers. OnRegister finds the building
 * and creates the roster, the rank heads and the side panels, which the binding and drawing code
 * relies on. A click on a head goes through ClickHead, which resets the count and redraws; notices
 * of changed state arrive through Listen and redraw by way of IfSetUp. Orders are computed from
 * the selected rank and the chosen count, and leave through Start when paid with resources or
 * through Buy when paid with gems. Whether the roster holds a batch decides between the order row
 * and the countdown.
 */
using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>The window of a barracks: its five ranks, and beside the chosen one the order, the running batch or a side panel.</summary>
public sealed class TrainArmyMediator(SceneObject go) : WindowMediator<TrainArmyView>(go)
{
    private const int BusyText = 192011, LockedText = 192012, UpgradingText = 192028, ExtraText = 192036, ExtraBatchesText = 192037;
    private const int ResearchSystem = 50012;

    /// <summary>
    /// All three stay null when OnRegister turns the building down, which is why IfSetUp and
    /// onMenuBackCallback allow for null.
    /// </summary>
    private BarracksRoster m_barracks = null!;
    private RankHeads m_ranks = null!;
    private TrainSidePanels m_panels = null!;

    private static TrainProxy Train => Proxy<TrainProxy>();

    private TroopDefine Selected => m_ranks.Selected;

    private int Count => view.m_UI_Model_TrainResCost.Count;

    /// <summary>
    /// Computed anew at each read, so price and time follow the slider, the selected rank and the
    /// speed bonus with no stored order to keep in step.
    /// </summary>
    private Order Training => TrainingRules.Train(Selected, Count, BarracksRoster.SpeedBonus);

    private ItemTrainUpView Promotion => view.m_UI_Item_TrainUp;

    /// <summary>
    /// An idle barracks is looked up as id 0; a null row is treated as having no batch to draw.
    /// </summary>
    private TroopDefine? BatchKind => Data.Find<TroopDefine>((int)(m_barracks.Batch?.ArmyId ?? 0));

    private long BatchPrice => Orders.GemsUntil(m_barracks.Batch?.EndTime ?? 0, EnumSpeedUpType.train);

    public override void OnRegister()
    {
        var city = Proxy<CityBuildingProxy>();
        // A jump carries a type of building in UIType; otherwise the window is opened with the
        // building's index.
        var building = view.data is FunctionJumpData jump
            ? city.GetBuildingInfoByType((EnumCityBuildingType)jump.OpenUiConfig.UIType)
            : city.GetBuildingInfoByindex(OpenData(0L));
        if (building == null || SoldierRules.TypeTrainedIn((int)building.type) == 0)
        {
            Log.Error(view.data == null ? "参数为空" : $"建筑类型异常:{building?.type}");
            // The base registration is skipped, so m_barracks stays null and IfSetUp ignores
            // notices until the window has closed.
            After(0, Close);
            return;
        }

        // These come before the base call because BindUIEvent takes m_panels.Close as a handler
        // and reads m_barracks.
        m_barracks = new BarracksRoster(building);
        (m_ranks, m_panels) = (new RankHeads(view, m_barracks), new TrainSidePanels(view, m_barracks));
        TrainProxy.OpenTrainViewType = (int)building.type;
        base.OnRegister();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        TrainProxy.OpenTrainViewType = 0;
    }

    public override bool onMenuBackCallback()
    {
        // Back first closes an open side panel and returns true; with none open, or none created,
        // it returns false.
        if (m_panels is not { IsOpen: true })
            return false;

        m_panels.Close();
        return true;
    }

    protected override void Listen()
    {
        On(CmdConstant.armyQueueChange, () => IfSetUp(TrainQueueChange));
        On([CmdConstant.InSoldierInfoChange, CmdConstant.technologyChange], () => IfSetUp(Refresh));
        On(CmdConstant.UpdateCurrency, () => IfSetUp(ResNumChangeNotice));
        // A new capacity moves the slider's maximum, so the current head is chosen again, which
        // also puts the count back to the maximum.
        On(CmdConstant.AddTroopsCapacityChange, () => IfSetUp(() => ClickHead(m_ranks.Index)));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Model_Window_Type2.setBackHandle(m_panels.Close);
        view.m_btn_detail_GameButton.OnClick(() => m_panels.ShowDetails(Selected));
        view.m_btn_up_GameButton.OnClick(() => m_panels.ShowPromotion(m_ranks.Index));
        m_ranks.Bind(ClickHead);
        BindOrders();
        BindBatch();
        InitRefresh();
    }

    private void InitRefresh()
    {
        ClientUtils.LoadSprite(view.m_img_army_type_icon_PolygonImage, RS.ArmyTypeIcon[m_barracks.SoldierType - 1]);
        ClientUtils.LoadSprite(
            view.m_img_place_PolygonImage, SoldierProxy.OfOwnCivilisation($"army_stage[soldiers_{m_barracks.SoldierType}]"));
        // Needed even with no panel open: it sets the window's title and shows the order side.
        m_panels.Close();
        // Ranks count from 1 and heads from 0, so a running batch of rank 3 opens head 2. Without
        // a batch the subtraction gives null and the highest unlocked head is taken.
        ClickHead(BatchKind?.rank - 1 ?? m_barracks.HighestUnlocked);
    }

    private void IfSetUp(Action refresh)
    {
        if (m_barracks != null)
            Redraw(refresh);
    }

    private void ClickHead(int index)
    {
        // The index is set first because Selected depends on it, and setting the count prices an
        // order for Selected.
        m_ranks.Index = index;
        InitWaitTrainData();
        Refresh();
    }

    /// <summary>A batch that was cancelled or bought leaves the barracks idle, with a new order to give.</summary>
    private void TrainQueueChange()
    {
        // The countdown panel still shows the state of the last Refresh, so a visible panel
        // without a batch means that the batch has just gone. The test must precede Refresh, which
        // hides the panel. Otherwise the count the player has chosen is left alone.
        if (view.m_pl_time_cost.Object.Active && m_barracks.Batch == null)
            InitWaitTrainData();
        Refresh();
    }

    private void Refresh()
    {
        m_ranks.Refresh();
        view.m_pl_res_cost.SetVisible(m_barracks.Batch == null);
        view.m_pl_time_cost.SetVisible(m_barracks.Batch != null);
        RefreshRight();
        RefreshTrainingContent();
    }

    private void BindOrders()
    {
        // The sub-view stores the new count before it calls RefreshTrainRes, so Count is already
        // current there.
        view.m_UI_Model_TrainResCost.Init(RefreshTrainRes);
        view.m_UI_btn_train.OnOrder(OnTrain);
        view.m_UI_btn_complete.OnOrder(OnComplete);
        view.m_UI_btn_go.OnClick(OnJumpToArmResearchView);
        Promotion.m_UI_btn_Uptrain.OnOrder(OnArmyUp);
        Promotion.m_UI_btn_Upcomplete.OnOrder(OnArmyUpComplete);
        OneOf(
            [
                view.m_UI_btn_train.gameObject, view.m_UI_btn_complete.gameObject, view.m_UI_btn_complete_speedUp.gameObject,
                Promotion.m_UI_btn_Uptrain.gameObject, Promotion.m_UI_btn_Upcomplete.gameObject,
            ],
            m_barracks.Index);
    }

    /// <summary>A new order begins with the largest batch.</summary>
    private void InitWaitTrainData()
    {
        // The range goes first because the new value may lie above the old maximum, for example
        // when the capacity grows from 200 to 300.
        view.m_UI_Model_TrainResCost.UpdateMinMax(1, m_barracks.Capacity);
        view.m_UI_Model_TrainResCost.SetInputVal(m_barracks.Capacity);
    }

    private void RefreshRight()
    {
        // HighestUnlocked is an index like that of the heads: if it is 2, heads 0 to 2 take orders
        // and the later ones show the lock.
        var isLocked = m_ranks.Index > m_barracks.HighestUnlocked;
        view.m_pl_order.SetVisible(!isLocked);
        view.m_pl_lock.SetVisible(isLocked);
        view.m_lbl_lock_LanguageText.Set(LockedText, Text(Selected.name));
        RefreshAddTroopsCapacity();
        ResNumChangeNotice();
    }

    private void RefreshAddTroopsCapacity()
    {
        view.m_pl_trainUp.SetVisible(BarracksRoster.ExtraCapacity >= 1);
        view.m_lbl_trainup_LanguageText.Set(ExtraText, ClientUtils.FormatComma(BarracksRoster.ExtraCapacity));
        view.m_lbl_times_LanguageText.Set(ExtraBatchesText, Proxy<PlayerProxy>().ExternTrainPlies);
    }

    private void RefreshTrainRes()
    {
        // The guided training displays a time from the configuration. Only this copy carries it;
        // OnTrain reads Training again.
        var shown = GuideManager.Instance.IsGuideSoldierTrain ? Training with { Seconds = Data.Config.trainingFirstTime } : Training;
        shown.Show(EnumSpeedUpType.train, view.m_UI_Model_TrainResCost.m_UI_Model_ResCost, view.m_UI_btn_train, view.m_UI_btn_complete);
    }

    private void ResNumChangeNotice()
    {
        RefreshTrainRes();
        // The promotion has its own price, which needs redrawing only while its panel is open.
        if (m_panels.IsPromoting)
            Promotion.RefreshUpRes();
    }

    private void OnTrain() => Start<MsgGS2CLTrainReply>(Training, () => Train.TrainArmy(Selected.id, Count));

    private void OnArmyUp() => Start<MsgGS2CLUpRankReply>(Promotion.Order, () => Train.TrainRankUp(Selected.id, Promotion.Count));

    private void Start<TReply>(Order order, Action send) where TReply : IMessage, IReply
    {
        // The tests stop at the first that refuses: a click while waiting or closing raises no
        // busy tip, and a busy barracks is reported before the cost is looked at.
        if (IsWaiting || view.info?.IsClosing == true || RefusedWhileBusy() || Orders.RefusedForCost(order.Cost))
            return;

        TrainSounds.PlayTrainSound(m_barracks.SoldierType, isComplete: false);
        RequestAndClose<TReply>(send);
    }

    private bool RefusedWhileBusy()
    {
        // An upgrade outranks a running batch as the reason; null means that the barracks is free.
        var reason = Proxy<CityBuildingProxy>().IsUpgrading(m_barracks.Index) ? Text(UpgradingText)
            : m_barracks.Batch != null ? Text(BusyText, TrainProxy.GetBuildingName((int)m_barracks.Building.type))
            : null;
        if (reason != null)
            Tip.CreateTip(reason).Show();
        return reason != null;
    }

    private void OnComplete()
    {
        // Kind and count are copied so that the price and the request speak of the same order,
        // even if the selection changes in between.
        var (kind, count) = (Selected, Count);
        Buy(() => TrainingRules.Train(kind, count, BarracksRoster.SpeedBonus), () => Request<MsgGS2CLInstantTrainReply>(
            () => Train.TrainArmyImmediately(kind.id, count),
            reply => ImmediatelyCompletedProcess(reply.ErrorCode, reply.ArmyId, reply.ArmyCount)));
    }

    private void OnArmyUpComplete()
    {
        var (kind, count) = (Selected, Promotion.Count);
        // The count is fixed here as well, while the panel works out the price for it whenever the
        // function is called.
        Buy(() => Promotion.OrderOf(count), () => Request<MsgGS2CLInstantUpRankReply>(
            () =>
            {
                TrainSounds.PlayTrainSound(m_barracks.SoldierType, isComplete: false);
                Train.TrainRankUpImmediately(kind.id, count);
            },
            reply => ImmediatelyCompletedProcess(reply.ErrorCode, reply.ArmyId, reply.ArmyCount)));
    }

    private void Buy(Func<Order> order, Action request)
    {
        // The price is handed over as a function, not a number, so it can be worked out again from
        // the current state.
        if (!IsWaiting)
            GemSpending.Ask(() => order().Gems(EnumSpeedUpType.train), request);
    }

    private void OnJumpToArmResearchView()
    {
        // Without an academy the player is led to the build menu with a guide to it. With one, the
        // research window opens at the science that unlocks the selected rank, unless the academy
        // is being built on or research is not open yet.
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.Academy) is not { } academy)
        {
            var guide = new GOScrptGuide(EnumTaskType.TechnologyResearch, (int)EnumCityBuildingType.Academy);
            FunctionJumpManager.MoveAndEnterCityToBuild(() => UI.s_buildCity.Show(guide));
            Close();
        }
        else if (!ResearchMainMediator.RefusedWhileBuilding(academy) && SystemOpen.IsSystemOpen(ResearchSystem))
        {
            UI.s_ResearchMain.Show(Data.Get<ScienceDefine>(Selected.class_unlock).id);
            Close();
        }
    }

    private void BindBatch()
    {
        view.m_UI_btn_speedUp.OnClick(OnSpeedUp);
        view.m_UI_btn_complete_speedUp.OnOrder(BuyBatch);
        view.m_UI_Model_ArmyTrainHead.AddClickListener(_ => OnCancelTrain());
        view.m_UI_Model_ArmyTrainHead.AddCancelListener(_ => OnCancelTrain());
    }

    private void RefreshTrainingContent()
    {
        // With no batch, or one of an unknown kind, the slider must leave the countdown manager,
        // which would otherwise keep it in its queue.
        if (m_barracks.Batch is not { } batch || BatchKind is not { } kind)
        {
            CityHudCountDownManager.Instance.RemoveUiQueue(view.m_pb_time_GameSlider);
            return;
        }

        view.m_lbl_time_cost_desc_LanguageText.text = ClientUtils.FormatComma(batch.Count);
        view.m_lbl_batch_name_LanguageText.Set(kind.name);
        view.m_UI_Model_ArmyTrainHead.SetHead(SoldierProxy.GetArmyHeadIcon(kind));
        // Called once directly so that the price is there at once; the same method is then passed
        // to the countdown to keep it current.
        OnImmediatelyComplete();
        CityHudCountDownManager.Instance.AddUiQueue(
            null, view.m_lbl_countdown_LanguageText, view.m_pb_time_GameSlider, EnumQueueType.Training, m_barracks.Index,
            batch.FirstEndTime, batch.EndTime, batch.StartTime, OnImmediatelyComplete, EndCallback);
        // Measured by the server's time, and an end equal to now counts as finished.
        if (batch.EndTime <= ServerNow)
            After(0.02, CollectBatch);
    }

    /// <summary>Who asks for soldiers while trained ones wait gets those, and can give the next order.</summary>
    private void CollectBatch()
    {
        Global<ArmyTrainStatusGlobalMediator>().OnClickGet(m_barracks.Index);
        Close();
    }

    /// <summary>The price of the rest falls with each second.</summary>
    private void OnImmediatelyComplete() => view.m_UI_btn_complete_speedUp.ShowGems(BatchPrice);

    private void EndCallback(long buildingIndex) => After(0.1, Close);

    private void OnSpeedUp() => WorkplaceSpeedUp.Open(m_barracks.Building);

    private void BuyBatch()
    {
        // The id and count are taken now because the batch may have left the player's state by the
        // time the reply reports success.
        if (IsWaiting || m_barracks.Batch is not { ArmyId: var id, Count: var count })
            return;

        // The price becomes null if the batch ends or is cancelled while the player is being
        // asked.
        GemSpending.Ask(() => m_barracks.Batch == null ? null : BatchPrice, () => Request<MsgGS2CLInstantSpeedUpReply>(
            () => Train.TrainSpeedUpImmediately(id), reply => ImmediatelyCompletedProcess(reply.ErrorCode, id, count)));
    }

    private void OnCancelTrain()
    {
        if (m_barracks.Batch is { } batch)
            WorkplaceSpeedUp.AskToCancel(batch);
    }

    private void ImmediatelyCompletedProcess(int errorCode, uint soldierId, ulong count)
    {
        const int ReadyText = 192007;
        // A refused request or an unknown kind ends here, with no sound, tip or notice, and leaves
        // an open side panel as it is.
        if (errorCode != 0 || Data.Find<TroopDefine>((int)soldierId) is not { } kind)
            return;

        Notify(CmdConstant.ArmyTrainEnd, m_barracks.Index);
        TrainSounds.PlayTrainSound(kind.type, isComplete: true);
        Tip.CreateTip(ReadyText, Text(kind.name), ClientUtils.FormatComma(count)).Show();
        m_panels.Close();
        Orders.OnPowerUpShow(kind.id, view.m_UI_btn_complete);
    }
}
