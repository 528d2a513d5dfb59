/*
 * Lets an idle barracks train or promote soldiers, for resources or at once for gems, and leads
 * from a locked rank to its research. Training and Promotion.Order are worked out from the present
 * choice at each read. Orders for resources go through Start, which checks, sends and closes.
 * Those for gems go through Buy, which asks first, and their replies end in
 * ImmediatelyCompletedProcess.
 */
using Protomsg;

namespace Client;

// An idle barracks: training and promoting, for resources or at once, and the way to the research that unlocks a rank.
public sealed partial class TrainArmyMediator
{
    private const int BusyText = 192011, LockedText = 192012, UpgradingText = 192028, ExtraText = 192036, ExtraBatchesText = 192037;
    private const int ResearchSystem = 50012;

    private static TrainProxy Train => Proxy<TrainProxy>();

    private int Count => view.m_UI_Model_TrainResCost.Count;

    /// <summary>
    /// Built anew at each read, so it follows the chosen rank, the count and the speed bonus
    /// without being refreshed.
    /// </summary>
    private Order Training => TrainingRules.Train(Selected, Count, BarracksRoster.SpeedBonus);

    private ItemTrainUpView Promotion => view.m_UI_Item_TrainUp;

    private void BindOrders()
    {
        view.m_UI_Model_TrainResCost.Init(RefreshTrainRes);
        view.m_UI_btn_train.OnClick(OnTrain);
        view.m_UI_btn_complete.OnClick(OnComplete);
        view.m_UI_btn_go.OnClick(OnJumpToArmResearchView);
        Promotion.m_UI_btn_Uptrain.OnClick(OnArmyUp);
        Promotion.m_UI_btn_Upcomplete.OnClick(OnArmyUpComplete);
    }

    /// <summary>A new order begins with the largest batch.</summary>
    private void InitWaitTrainData()
    {
        view.m_UI_Model_TrainResCost.UpdateMinMax(1, m_barracks.Capacity);
        view.m_UI_Model_TrainResCost.SetInputVal(m_barracks.Capacity);
    }

    private void RefreshRight()
    {
        // Ranks unlock up to HighestUnlocked, so with 2 there the indexes 3 and 4 show the lock in
        // place of the order. HighestUnlocked is never below 0, so the first rank is never shown
        // as locked.
        var isLocked = m_selectIndex > m_barracks.HighestUnlocked;
        view.m_pl_order.SetVisible(!isLocked);
        view.m_pl_lock.SetVisible(isLocked);
        view.m_lbl_lock_LanguageText.Set(LockedText, Text(Selected.name));
        RefreshAddTroopsCapacity();
        ResNumChangeNotice();
    }

    private void RefreshAddTroopsCapacity()
    {
        view.m_pl_trainUp.SetVisible(BarracksRoster.ExtraCapacity >= 1);
        view.m_lbl_trainup_LanguageText.Set(ExtraText, BarracksRoster.ExtraCapacity);
        view.m_lbl_times_LanguageText.Set(ExtraBatchesText, Proxy<PlayerProxy>().ExternTrainPlies);
    }

    private void RefreshTrainRes()
    {
        // During the guide just the shown copy gets the configured time; OnTrain and OnComplete
        // read Training itself.
        var shown = GuideManager.Instance.IsGuideSoldierTrain ? Training with { Seconds = Data.Config.trainingFirstTime } : Training;
        shown.Show(EnumSpeedUpType.train, view.m_UI_Model_TrainResCost.m_UI_Model_ResCost, view.m_UI_btn_train, view.m_UI_btn_complete);
    }

    private void ResNumChangeNotice()
    {
        RefreshTrainRes();
        // The promotion is refreshed only while its panel is open: before its first ShowUpView it
        // has no kinds from which to build an order.
        if (m_sidePanel == Promotion)
            Promotion.RefreshUpRes();
    }

    private void OnTrain() => Start(Training, () => Train.TrainArmy(Selected.id, Count));

    private void OnArmyUp() => Start(Promotion.Order, () => Train.TrainRankUp(Selected.id, Promotion.Count));

    /// <summary>The window goes at once; the training's message handler shows a refusal.</summary>
    private void Start(Order order, Action send)
    {
        // Closing is tested first, so a second tap on a window that is going sends nothing. The
        // tests stop at the first that refuses, so a busy barracks is not checked for cost as
        // well.
        if (view.info?.IsClosing == true || RefusedWhileBusy() || Orders.RefusedForCost(order.Cost))
            return;

        TrainSounds.PlayTrainSound(m_barracks.SoldierType, isComplete: false);
        // Sent before Close, because the action reads the chosen rank and the counts from the
        // window as it runs.
        send();
        Close();
    }

    private bool RefusedWhileBusy()
    {
        // An upgrade is named before a running batch if both hold; null means that the barracks is
        // free.
        var reason = Proxy<CityBuildingProxy>().IsUpgrading(m_barracks.Index) ? Text(UpgradingText)
            : m_barracks.Batch != null ? Text(BusyText, TrainProxy.GetBuildingName((int)m_barracks.Building.type))
            : null;
        if (reason != null)
            Tip.CreateTip(reason).Show();
        return reason != null;
    }

    /// <summary>
    /// The request waits inside the action until GemSpending runs it. The outcome is handled with
    /// the kind and number from the reply, not with the choice in the window, which may differ by
    /// then.
    /// </summary>
    private void OnComplete() => Buy(Training.Gems(EnumSpeedUpType.train), () => Request<MsgGS2CLInstantTrainReply>(
        () => Train.TrainArmyImmediately(Selected.id, Count),
        reply => ImmediatelyCompletedProcess(reply.ErrorCode, reply.ArmyId, reply.ArmyCount)));

    private void OnArmyUpComplete() => Buy(Promotion.Order.Gems(EnumSpeedUpType.train), () => Request<MsgGS2CLInstantUpRankReply>(
        () =>
        {
            // Played when the request is made and not at the tap, so a purchase that is not
            // confirmed makes no sound.
            TrainSounds.PlayTrainSound(m_barracks.SoldierType, isComplete: false);
            Train.TrainRankUpImmediately(Selected.id, Promotion.Count);
        },
        reply => ImmediatelyCompletedProcess(reply.ErrorCode, reply.ArmyId, reply.ArmyCount)));

    private void Buy(long price, Action request)
    {
        // While IsWaiting holds, a tap on a purchase is dropped without a question.
        if (!IsWaiting)
            GemSpending.Ask(price, request);
    }

    private void OnJumpToArmResearchView()
    {
        // Without an academy the way leads to the building menu, with a guide to the academy. With
        // one, the research that unlocks the rank opens, unless the academy is refused or the
        // system is not open; in those two cases this window stays.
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
}
