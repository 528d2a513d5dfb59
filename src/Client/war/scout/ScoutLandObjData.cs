using Protomsg;
using static Protomsg.ScoutCommandTarget;

namespace Client;

/// <summary>A scout on the way to fog, an object or a cave, or back. It has no army.</summary>
public sealed class ScoutLandObjData : MovingLandObjData, IEntityOwnerData, IEntityScoutData, IScoutCommand
{
    /// <summary>The owner's scout slot, from 1.</summary>
    public int scoutsIndex;
    public int FogTileIndex;

    /// <summary>Of the command's present phase, in server seconds.</summary>
    public long StatusStartTime, StatusEndTime;
    public bool IsInCave, IsInScoutWorking;

    public override RssType objectType => RssType.Scouts;

    /// <summary>The field holds the slot, which is no hero.</summary>
    public override int MainHeroId => 0;

    public override void Set(Protomsg.ArmyData data) => throw new NotSupportedException("A scout has no army.");

    public void Set(EntityScoutData data)
    {
        mainHeroId = scoutsIndex = (int)data.ScoutIndex;
        armyRadius = TroopHelp.GetStaticRssRadius(RssType.Scouts);
    }

    public void Set(ScoutCommand data)
    {
        armyStatus = (long)ScoutProxy.ConverScoutStatus(data.TargetType, data.CommandStatus);
        targetId = (long)data.TargetId;
        FogTileIndex = (int)data.FogIndex;
        (StatusStartTime, StatusEndTime) = (data.StatusStartTime, data.StatusEndTime);
        var isWorking = data.CommandStatus == ScoutCommandStatus.KScoutCommandStatusWorking;
        IsInCave = isWorking && data.TargetType == KScoutCommandTargetVisitCave;
        IsInScoutWorking = isWorking && data.TargetType == KScoutCommandTargetDoScout;
    }
}
