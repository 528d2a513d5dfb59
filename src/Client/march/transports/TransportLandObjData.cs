using Protomsg;

namespace Client;

/// <summary>A caravan that takes resources to an ally's city and comes back. It has no army.</summary>
public sealed class TransportLandObjData : MovingLandObjData, IAllMarchDot, IEntityOwnerData, ITransportCommand, ITransportData
{
    /// <summary>Stands where a march has its hero, and chooses the caravan's formation.</summary>
    private const int CaravanLeader = 10;

    public readonly List<TransportResourceInfo> transportResourceInfo = [];
    public TransportCommandStatus transportCommandStatus;

    /// <summary>The player who gets the load.</summary>
    public long targetRid;
    public string targetName = "";

    public override RssType objectType => RssType.Transport;

    public override ENMU_FORMATION_STATE state => ENMU_FORMATION_STATE.MOVE;

    public override int MainHeroId => 0;

    /// <summary>It attacks nobody, so the city that it goes to must not take it for an enemy.</summary>
    public override long TargetId => 0;

    /// <summary>The owner's caravan slot.</summary>
    public int transportIndex
    {
        get;
        set => (field, mainHeroId, armyRadius) = (value, CaravanLeader, PosHelper.ServerUnitToClientUnit(Data.Config.transportRadius));
    }

    public Vector2 targetPos => movePath.Count > 0 ? movePath[^1] : Vector2.Zero;

    public override void Set(Protomsg.ArmyData data) => throw new NotSupportedException("A caravan has no army.");

    public void Set(TransportData data) => transportIndex = (int)data.TransportIndex;

    public void Set(TransportCommand data)
    {
        transportCommandStatus = data.CommandStatus;
        targetId = (long)data.TargetId;
        armyStatus = data.CommandStatus == TransportCommandStatus.KTransportCommandStatusMoving ? (long)ArmyStatus.SPACE_MARCH : 0;
        if (data.CommandPackage?.GuildPackage is not { ResourceSet.Count: > 0 } package)
            return;

        transportResourceInfo.Clear();
        foreach (var resource in package.ResourceSet)
            transportResourceInfo.Add(new TransportResourceInfo { resourceTypeId = (int)resource.SubType, load = (long)resource.Value });
        (playerRid, playerName) = ((long)package.FromPlayerId, package.FromPlayerName);
        (targetRid, targetName) = ((long)package.ToPlayerId, package.ToPlayerName);
        (guildAbbName, guildFullName) = (package.GuildShortName, package.GuildName);
    }
}
