/*
 * Receives the server's replies and notices about city buildings and passes their data to the
 * city, the player or the alliance, or notifies the windows that wait for them. Where a message
 * carries an error code, 0 means success. Placed settles the answer to a new building or road, and
 * Undone the answer to a move or removal. After a refusal Undone requests the whole city, whose
 * reply comes back through OnCityInfo and overwrites what was shown too early.
 */
using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>Hands the server's messages about buildings to the model, and undoes what was shown in advance of a refusal.</summary>
public sealed class BuildingMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(BuildingMsgGlobalMediator);

    private const int LevelReachedText = 180502;
    private const int BuilderHiredText = 180523;

    protected override void Listen()
    {
        On<MsgGS2CLCityInfoReply>(OnCityInfo);
        On<MsgGS2CLCityBuildQueueNotice>(notice => Proxy<PlayerProxy>().SetBuildingQueueInfo(notice.Queue));
        On<MsgGS2CLCityBuildingUpdateNotice>(notice => City.UpdateCityBuildInfo([notice.Data]));
        On<MsgGS2CLCityUpgradeBuidlingReply>(OnUpgradeStarted);
        On<MsgGS2CLCityInstantUpgrageBuildingReply>(OnUpgradedAtOnce);
        On<MsgGS2CLCityMoveRoadReply>(OnRoadsMoved);
        On<MsgGS2CLCityAddRoadReply>(OnRoadLaid);
        On<MsgGS2CLCityRemoveRoadReply>(reply => Undone(reply.ErrorCode));
        // A refusal makes MoveAnswered drop all pending moves, not just this one. Otherwise a
        // building with an unanswered move would keep the player's position when the requested
        // city arrives.
        On<MsgGS2CLCityMoveBuildingReply>(reply => City.News.MoveAnswered(reply.BuildingId, isRefused: Undone(reply.ErrorCode)));
        On<MsgGS2CLCityRemoveBuildingReply>(reply => Undone(reply.ErrorCode));
        On<MsgGS2CLCityBuyBuildQueueTimeReply>(OnBuilderHired);
        On<MsgGS2CLCityWallNotice>(notice => City.SetCityWallData(notice));
        On<MsgGS2CLCityWallHeroNotice>(notice => Proxy<PlayerProxy>().SetCityWallHero(notice));
        On<MsgGS2CLCityCancelBuildingReply>(OnCancelled);
        On<MsgGS2CLCityCreateBuildingReply>(reply => Placed(reply.ErrorCode));
    }

    private static void OnCityInfo(MsgGS2CLCityInfoReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        City.UpdateCityBuildInfo(reply);
        Proxy<BuildingResourcesProxy>().RequestCollectInfos();
        Proxy<PlayerProxy>().SetTrainQueueInfoAfterGetBuildingInfo();
    }

    /// <summary>The windows wait for the notification either way; it has a body only on success.</summary>
    private static void OnUpgradeStarted(MsgGS2CLCityUpgradeBuidlingReply reply)
    {
        long? index = reply.ErrorCode == 0 ? reply.BuildingId : null;
        if (index != null)
            AudioManager.Instance.Play3DSound(AudioEvent.BuildingStart, City.GetBuildObjByID(reply.BuildingId));
        Notify(CmdConstant.CityBuildingBeginUpdate, index);
    }

    /// <inheritdoc cref="OnUpgradeStarted"/>
    private static void OnUpgradedAtOnce(MsgGS2CLCityInstantUpgrageBuildingReply reply)
    {
        long? index = reply.ErrorCode == 0 ? reply.BuildingId : null;
        // The tip needs both the building's record and its config row. If either is missing only
        // the tip is left out; the notification below still carries the id.
        if (index != null && City.GetBuildingInfoByindex(reply.BuildingId) is { } building && City.GetBuildConfig(building.type) is { } row)
            Tip.CreateTip(Text(LevelReachedText, building.level, Text(row.l_nameId))).Show();
        Notify(CmdConstant.CityBuildingUpdateImmediately, index);
    }

    private static void OnRoadsMoved(MsgGS2CLCityMoveRoadReply reply)
    {
        // The two lists pair up by position: the road found at the first old cell goes to the
        // first new one, and so on.
        if (!Undone(reply.ErrorCode))
            City.UpdateRoadInfo(reply.News, reply.Olds);
    }

    private static void OnRoadLaid(MsgGS2CLCityAddRoadReply reply)
    {
        // Placed has sent CreateBuildingReply in either case. CreateRoadSuccess follows only for
        // accepted roads, and only after their cells have been handed to the city.
        if (!Placed(reply.ErrorCode))
            return;

        City.UpdateRoadInfo(reply.Coords);
        Notify(CmdConstant.CreateRoadSuccess);
    }

    private static void OnBuilderHired(MsgGS2CLCityBuyBuildQueueTimeReply reply)
    {
        if (reply.ErrorCode == 0)
            Tip.CreateTip(BuilderHiredText).Show();
    }

    private static void OnCancelled(MsgGS2CLCityCancelBuildingReply reply)
    {
        // A cancelled building no longer needs the alliance's help. After a refusal it is shown
        // again if its record still exists, because a site at level 0 was hidden when the request
        // was sent.
        if (reply.ErrorCode == 0)
            Proxy<AllianceProxy>().Helps.OnBuildingRemove(reply.BuildingId);
        else if (City.GetBuildingInfoByindex(reply.BuildingId) != null)
            City.ShowBuildAfterRemovedFail(reply.BuildingId);
    }

    /// <summary>Ends the wait for a new building or road; true if it was accepted.</summary>
    private static bool Placed(int errorCode)
    {
        // Unconfirmed buildings go back to level 0 before the notification, so that its listeners
        // already find them in the player's hand.
        if (errorCode != 0)
            City.News.ResumePlacing();
        Notify(CmdConstant.CreateBuildingReply);
        return errorCode == 0;
    }

    /// <summary>Moves and removals are shown before they are answered. After a refusal the server's own city puts them back.</summary>
    private static bool Undone(int errorCode)
    {
        if (errorCode != 0)
            Send(new MsgCL2GSCityInfoRequest());
        return errorCode != 0;
    }
}
