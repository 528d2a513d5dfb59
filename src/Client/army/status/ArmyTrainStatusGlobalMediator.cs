/*
 * Keeps a bubble and an idle effect over each building that trains soldiers, and announces batches
 * that are finished or collected. Changes of buildings or of the train queue lead to
 * UpdateBuildingTrainStatus, which switches both; BuildingBubbles calls RefreshStatus back to draw
 * a bubble, at once or when it has loaded. A click on the bubble goes to OnClickGet, which sends
 * the request, and the reply arrives in ReceiveSoldierTip. m_cacheQueue remembers the last status
 * by building, so that QueueChange can tell a finish from a repeat.
 */
using Protomsg;

namespace Client;

/// <summary>Shows over each barracks whether it is idle, trains, or has soldiers to collect.</summary>
public sealed class ArmyTrainStatusGlobalMediator : GameMediator
{
    private const int DoneText = 192006, CollectedText = 192007, BatchText = 200030;

    private readonly BuildingBubbles<UIPopTrainOnBuildingView> m_huds;
    private readonly BuildingEffects m_idleEffects = new(RS.ArmyTrainFreeEffect);
    private readonly Dictionary<long, TrainWorkStatus> m_cacheQueue = [];
    /// <summary>
    /// One lock for each barracks, made at its first request and kept, so that collecting from one
    /// does not use another's lock.
    /// </summary>
    private readonly Dictionary<long, RequestLock> m_locks = [];

    /// <summary>
    /// Built here because a field initialiser cannot refer to the instance method RefreshStatus.
    /// </summary>
    public ArmyTrainStatusGlobalMediator() => m_huds = new(UIPopTrainOnBuildingView.VIEW_NAME, Vector2.Zero, RefreshStatus);

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    private static List<CityBuildingInfo> AllBarracks =>
        [.. City.CityBuildingInfoDic.Values.Where(building => SoldierRules.TypeTrainedIn((int)building.type) != 0)];

    /// <summary>Collects the batch that waits in a barracks.</summary>
    public void OnClickGet(long buildingIndex)
    {
        // A late click ends here: nothing is sent unless a batch still waits to be collected.
        if (Proxy<TrainProxy>().GetTrainInfo(buildingIndex) is not { WorkStatus: TrainWorkStatus.KTrainWorkStatusNoneDeal } work)
            return;

        m_locks.TryAdd(buildingIndex, new RequestLock());
        m_locks[buildingIndex].Send<MsgGS2CLDealArmyReply>(() => Proxy<TrainProxy>().DealArmy(work.ArmyId));
    }

    public override void OnRemove()
    {
        base.OnRemove();
        foreach (var held in m_locks.Values)
            held.Release();
    }

    protected override void Listen()
    {
        On(CmdConstant.CityBuildinginfoChange, OnBuildingsChanged);
        On([CmdConstant.CityBuildingLevelUP, CmdConstant.CityBuildingDone], UpdateAll);
        On(CmdConstant.armyQueueChange, QueueChange);
        On<MsgGS2CLDealArmyReply>(ReceiveSoldierTip);
        On<MsgGS2CLCancelTrainReply>(reply =>
        {
            if (reply.ErrorCode == 0)
                Notify(CmdConstant.ArmyTrainEnd, Proxy<TrainProxy>().GetBuildingIndexByArmyID((int)reply.ArmyId));
        });
    }

    private void OnBuildingsChanged()
    {
        UpdateAll();
        foreach (var barracks in AllBarracks)
            Proxy<PlayerProxy>().SetTrainQueueInfoFromBuildingInfo(barracks.buildingIndex, (int)barracks.type, barracks.buildingStatus);
    }

    private void UpdateAll() => AllBarracks.ForEach(barracks => UpdateBuildingTrainStatus(barracks.buildingIndex));

    /// <summary>A batch that is finished when it is first heard of is not announced.</summary>
    private void QueueChange()
    {
        // Works on a copy, so a handler of the notices sent below may change the queue.
        foreach (var (index, work) in Proxy<PlayerProxy>().GetTrainQueue().ToList())
        {
            // An index not seen before gets the current status as its former one, so the two are
            // equal and no tip appears. A change from training to KTrainWorkStatusNoneDeal differs
            // once; the next notice finds them equal again.
            var before = m_cacheQueue.GetValueOrDefault(index, work.WorkStatus);
            m_cacheQueue[index] = work.WorkStatus;
            if (work.WorkStatus == TrainWorkStatus.KTrainWorkStatusNoneDeal && before != work.WorkStatus)
                FinishedTipShow(index, work);
            UpdateBuildingTrainStatus(index);
        }
    }

    private static void FinishedTipShow(long index, TrainWorkInfo work)
    {
        Notify(CmdConstant.ArmyTrainEnd, index);
        if (Data.Find<TroopDefine>((int)work.ArmyId) is { } kind)
            Tip.CreateTip(DoneText, ClientUtils.FormatComma(work.Count), Text(kind.name)).Show();
    }

    private void UpdateBuildingTrainStatus(long index)
    {
        var (status, isUpgrading) = (City.GetTrainStatus(index), City.IsUpgrading(index));
        // An idle barracks has effect and bubble, an idle one under upgrade has neither, and one
        // that trains or waits to be collected has only the bubble, upgrade or not.
        m_idleEffects.Set(index, status == SoldierTrainStatus.None && !isUpgrading);
        m_huds.Set(index, status != SoldierTrainStatus.None || !isUpgrading);
    }

    private void RefreshStatus(UIPopTrainOnBuildingView bubble, long index)
    {
        var status = City.GetTrainStatus(index);
        bubble.m_pl_none.SetVisible(status == SoldierTrainStatus.None);
        bubble.m_pl_train.SetVisible(status == SoldierTrainStatus.Training);
        bubble.m_pl_get.SetVisible(status == SoldierTrainStatus.Finished);
        bubble.m_btn_get_GameButton.OnClick(() => OnClickGet(index));
        // Without a batch the panel chosen above is all there is to draw.
        if (Proxy<TrainProxy>().GetTrainInfo(index) is not { } work || Data.Find<TroopDefine>((int)work.ArmyId) is not { } kind)
            return;

        ClientUtils.LoadSprite(bubble.m_img_soldier_icon_PolygonImage, SoldierProxy.GetArmyHeadIcon(kind));
        if (status != SoldierTrainStatus.Training)
            return;

        // Sent at each redraw of a training bubble, not just at the start, so listeners must bear
        // repeats.
        Notify(CmdConstant.ArmyTrainStart, index);
        ClientUtils.LoadSprite(bubble.m_img_icon_PolygonImage, SoldierProxy.GetArmyHeadIcon(kind));
        bubble.m_lbl_desc_LanguageText.Set(BatchText, Text(kind.name), ClientUtils.FormatComma(work.Count));

        // Only the server's notice finishes a batch; until it comes the bar stays full.
        CityHudCountDownManager.Instance.AddQueue(
            bubble.m_lbl_desc_LanguageText, bubble.m_lbl_time_LanguageText, bubble.m_pb_rogressBar_GameSlider, EnumQueueType.Training,
            index, work.FirstEndTime, work.EndTime, work.StartTime, ended: null);
    }

    private void ReceiveSoldierTip(MsgGS2CLDealArmyReply reply)
    {
        if (reply.ErrorCode != 0 || Data.Find<TroopDefine>((int)reply.ArmyId) is not { } kind)
            return;

        TrainSounds.PlayTrainSound(kind.type, isComplete: true);
        Tip.CreateTip(CollectedText, Text(kind.name), ClientUtils.FormatComma(reply.ArmyCount)).Show();
        // ViewOf is null without a loaded bubble; sound and tip have come by then, and only the
        // flight is left out.
        if (m_huds.ViewOf(Proxy<TrainProxy>().GetBuildingIndexByArmyID(kind.id)) is { } bubble)
            Orders.FlyToPower(bubble.m_img_soldier_icon_PolygonImage);
    }
}
