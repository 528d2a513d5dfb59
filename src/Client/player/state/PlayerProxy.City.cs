using Protomsg;

namespace Client;

// The city's place on the map, and the player's level, which is that of the town hall.
public sealed partial class PlayerProxy
{
    private static readonly Dictionary<long, EnumEventTracking> s_levelEvents = new()
    {
        [5] = EnumEventTracking.reach_castlelv5,
        [10] = EnumEventTracking.reach_castlelv10,
        [13] = EnumEventTracking.reach_castlelv13,
        [15] = EnumEventTracking.reach_castlelv15,
        [19] = EnumEventTracking.reach_castlelv19,
        [22] = EnumEventTracking.reach_castlelv22,
    };

    /// <summary>In server units.</summary>
    public (int x, int y) CastlePos { get; set; }

    public long Level { get; set; }

    public long MyCityEntityId { get; set; }

    public long GetTownHall() => Level;

    /// <summary>The first position of a session also asks for the city's buildings.</summary>
    public void SetCastlePos(Vector2 pos)
    {
        ChangeCityPos((long)pos.X, (long)pos.Y);
        if (CastlePos == (0, 0))
            CoreUtils.logService.Error("下发主城位置为0或为空！！！");

        if (m_isFirstGetRoleInfo)
        {
            m_isFirstGetRoleInfo = false;
            Report(LoadingProcessEvent.RequestBuildingInfo);
            Send(new MsgCL2GSCityInfoRequest());
        }

        if (FindProxy<GuideProxy>() is { } guide && guide.IsChangeCityPos())
        {
            guide.SetCityPos(CastlePos);
            ChangeCityPos((long)guide.GetGuideCityPos().X, (long)guide.GetGuideCityPos().Y);
        }

        Notify(CmdConstant.ChangeRolePos);
    }

    public void ChangeCityPos(long x, long y) => CastlePos = ((int)x, (int)y);

    public void RecoverCityPos((int x, int y) pos) => CastlePos = pos;

    /// <summary>A level reached while the player was away counts as new: the server keeps the last that the client saw.</summary>
    public void SetPlayerLevel(long level)
    {
        var recorded = GetClientLocalData(ClientLocalDataType.CityLevel);
        var hasChanged = Level != 0 && Level != level;
        var hasChangedAway = !hasChanged && ParseInt(recorded) is { } seen && seen != level;

        if (hasChangedAway)
            Proxy<CityBuildingProxy>().AgeChange = Proxy<CityBuildingProxy>().NewAgeByLevel(level);
        if (hasChanged || hasChangedAway || recorded == null)
            OnPlayerLevelUp(level);
        Level = level;
    }

    public void OnPlayerLevelUp(long level)
    {
        SetClientLocalData(ClientLocalDataType.CityLevel, Digits(level));
        TrackMilestone(level);
        Track(EnumEventTracking.LevelAchieved, Digits(level));
    }

    internal static void TrackMilestone(long level)
    {
        if (s_levelEvents.TryGetValue(level, out var milestone))
            Track(milestone, Digits(level));
    }
}
