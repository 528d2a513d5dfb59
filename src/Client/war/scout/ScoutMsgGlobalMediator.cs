/*
 * Turns server messages about scouts, villages and caves into changes of the map objects, and
 * tells the rest of the client through notifications. A command update is the longest path: it
 * copies the command into the scout, compares the outcome with the state before, and updates the
 * cave's visitor, the movement state and the figure on the map where they differ. Visits to
 * villages and caves meet in MarkVisited. Objects that are not on the map are passed over.
 */
using Protomsg;

namespace Client;

/// <summary>Hears what the scouts do, and which villages and caves the player has been to.</summary>
public sealed class ScoutMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(ScoutMsgGlobalMediator);

    private const int FogClearedText = 181147;

    /// <summary>The answer to the second of two quick taps.</summary>
    private const int VisitedAlready = 5058;

    protected override void Listen()
    {
        On<MsgGS2CLScoutReply>(OnMsgGS2CLScoutReply);
        On<MsgGS2CLScoutCommandUpdateNotice>(OnMsgGS2CLScoutCommandUpdateNotice);
        On<MsgCL2GSScoutClearFogDoneNotice>(OnScoutClearFogDoneNotice);
        On<MsgGS2CLVisitVillageReply>(OnMsgGS2CLVisitVillageReply);
        On<MsgGS2CLVisitCaveNotice>(OnMsgGS2CLVisitCaveNotice);
    }

    private static void OnMsgGS2CLScoutReply(MsgGS2CLScoutReply reply) => Proxy<ScoutProxy>().OnAnswered(reply.ErrorCode != 0);

    private static void OnScoutClearFogDoneNotice(MsgCL2GSScoutClearFogDoneNotice notice) => Tip.CreateTip(FogClearedText).Show();

    private static void OnMsgGS2CLScoutCommandUpdateNotice(MsgGS2CLScoutCommandUpdateNotice notice)
    {
        if (TroopHelp.GetScoutLandObjData((long)notice.EntityId) is { } scout && notice.Command != null)
            UpdateScoutCommand(notice, scout);
    }

    private static void UpdateScoutCommand(MsgGS2CLScoutCommandUpdateNotice notice, ScoutLandObjData scout)
    {
        var command = notice.Command;
        // Taken before scout.Set overwrites these fields, since the steps below act on the
        // difference between old and new.
        var (status, cave, wasHidden) = (scout.armyStatus, scout.IsInCave ? scout.targetId : 0, scout.IsInCave || scout.IsInScoutWorking);
        scout.Level.Value = (int)notice.Level;
        scout.Set(command);
        if (PosHelper.ServerUnitToClientUnit((float)notice.Speed) is var speed && speed != scout.moveSpeed)
        {
            scout.moveSpeed = speed;
            // The arrival depends on the speed, but there is none to work out without a path.
            if (scout.movePath.Count > 0)
                scout.RecalcArrival();
        }

        if (DebugLogSetting.ScoutMoveDebug)
        {
            CoreUtils.logService.Record("UpdateScoutCommand {0} TargetType:{1} CommandStatus:{2} \r\n armyStatus:{3} moveSpeed:{4}",
                scout.objectId, command.TargetType, command.CommandStatus, scout.armyStatus, scout.moveSpeed);
        }

        if (scout.isPlayerHave)
        {
            Proxy<ScoutProxy>().UpdateActiveScout(scout);
            Notify(CmdConstant.ScoutExplorerFogTileUpdate, scout);
            // On entering, the cave is the scout's new target; on leaving, it is the remembered
            // one, and the visitor becomes 0.
            if (scout.IsInCave != (cave != 0))
                SetVisitor(scout.IsInCave ? scout.targetId : cave, scout.IsInCave ? scout.objectId : 0);
        }

        if (scout.armyStatus != status)
            EntitySync.ChangeState(scout.objectId, scout.armyStatus);
        // Passing wasHidden works because this runs when the state has flipped: a scout that was
        // hidden must now be shown, and one that was not must go.
        if (wasHidden != (scout.IsInCave || scout.IsInScoutWorking))
            ShowFigure(scout, wasHidden);
    }

    private static void SetVisitor(long caveId, long scoutId)
    {
        if (TroopHelp.GetLandObjData(caveId) is not CaveLandObjData cave)
            return;

        // Set before the notification, so that its listeners already find the new visitor.
        cave.VisitingScoutId = scoutId;
        Notify(scoutId == 0 ? CmdConstant.MapRemoveVisitCaveHud : CmdConstant.MapCreateVisitCaveHud, caveId);
    }

    private static void ShowFigure(ScoutLandObjData scout, bool isShown)
    {
        if (isShown)
        {
            Notify(CmdConstant.LandObjAdd, new List<LandObjDataBase> { scout });
            return;
        }

        WorldMapLogicMgr.Instance.TroopMgr?.RemoveTroop(scout.objectId);
        (scout.LoadStatus, scout.gameobject) = (LandObjLoadStatus.None, null);
    }

    private static void OnMsgGS2CLVisitVillageReply(MsgGS2CLVisitVillageReply reply)
    {
        var id = (long)reply.EntityId;
        // Comes before the return below, which would otherwise leave a second tap's answer
        // unmarked. Other error codes are not marked as handled.
        reply.IsHandled = reply.ErrorCode == VisitedAlready;
        if (reply.ErrorCode != 0)
            return;

        Proxy<RssProxy>().UpdateMapVillage(id);
        if (MarkVisited(id) is not VillageLandObjData village)
            return;

        // Takes the first reward; without one the village keeps its reward fields as they were.
        if (reply.Reward?.Res is [var reward, ..])
            (village.rewardType, village.rewardSubType, village.rewardNum) =
                ((EnumRewardType)reward.ResType, (int)reward.SubType, (long)reward.Value);
        village.villageRewardDataDefine = Data.Find<VillageRewardDataDefine>((int)reply.RewardId);
        // Opened last, when the village already holds its state and reward.
        UI.s_Pop_WorldObjectVillageCave.Show(id);
    }

    private static void OnMsgGS2CLVisitCaveNotice(MsgGS2CLVisitCaveNotice notice)
    {
        Proxy<RssProxy>().UpdateMapCave((long)notice.EntityId);
        MarkVisited((long)notice.EntityId);
    }

    /// <summary>
    /// The notification and the HUD refresh go out for the id even if no such place is on the map;
    /// the result is then null.
    /// </summary>
    private static VisitedLandObjData? MarkVisited(long id)
    {
        var place = TroopHelp.GetLandObjData(id) as VisitedLandObjData;
        place?.villageState = true;
        Notify(CmdConstant.VillageCavesChange, id);
        Proxy<TinyHudProxy>().ForceRefreshTinyHudByData(id);
        return place;
    }
}
