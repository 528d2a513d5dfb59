using Protomsg;

namespace Client;

/// <summary>A map object as its labels and icons ask about it, whatever its class.</summary>
public sealed class LodPopDataContent(LandObjDataBase landObjData)
{
    public readonly LandObjDataBase landObjData = landObjData;

    /// <summary>The id that the object had at first, under which its element is kept.</summary>
    public readonly long cacheObjectId = landObjData.objectId;

    /// <summary>Where its labels were last placed; they are sorted by it.</summary>
    public float cacheZ;

    public long objectId => landObjData.objectId;

    public RssType objectType => landObjData.objectType;

    public long armyIndex => (landObjData as ArmyLandObjData)?.armyIndex ?? 0;

    public long armyRid => IsTroop ? TroopDataHelp.GetPlayerRid(landObjData) : 0;

    public long cityRid => (landObjData as CastleLandObjData)?.playerRid ?? 0;

    public long guildId => TroopDataHelp.GetGuildId(landObjData);

    public long status => IsTroop ? TroopDataHelp.GetArmyStatus(landObjData) : 0;

    public MapBuildingStatus guildBuildStatus => landObjData.GetMapBuildingStatus();

    public int strongHoldId => landObjData is HolyLandObjData ? landObjData.configId : 0;

    public long collectRid => (landObjData as RssCollectLandObjData)?.playerRid ?? 0;

    public bool isFight => landObjData is RssCollectLandObjData mine
        ? TroopHelp.GetArmyLandObjData(mine.collectArmyObjectId)?.isFight == true
        : landObjData is ArmedLandObjData { isFight: true };

    public int scoutsIndex => (landObjData as ScoutLandObjData)?.scoutsIndex ?? 0;

    public bool villageState => landObjData is VisitedLandObjData { villageState: true };

    public int cityLevel => Math.Max(0, landObjData.Level.Value);

    /// <summary>It gathers or is part of a garrison.</summary>
    public bool IsIndoors => (status & (long)(ArmyStatus.COLLECTING | ArmyStatus.GARRISONING)) != 0;

    private bool IsTroop => TroopDataHelp.IsTroopData(landObjData);

    public SceneObject? GetGo() => landObjData.gameobject.OrNull();

    /// <summary>A march's scene object is moved only while it is seen.</summary>
    public Vector3 GetPosValue()
    {
        var shown = GetGo();
        if (IsTroop && (shown == null || IsIndoors || !Common.IsInViewPort(null, shown.Position)))
            return PosHelper.UnitV2ToClientUnitV3(TroopDataHelp.GetMovePos(landObjData));
        return shown?.Position ?? landObjData.Pos.Value;
    }

    /// <summary>On screen, and not under fog.</summary>
    public bool IsLodVisable() => GetPosValue() is var place && TinyHudHelper.Levels.IsLodVisable(place.X, place.Z);
}
