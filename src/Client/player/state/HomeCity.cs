using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>The city's place on the map, and the player's level, which is that of the town hall.</summary>
internal sealed class HomeCity(PlayerProxy player)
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

    /// <summary>No position has come in this session yet.</summary>
    private bool m_isNewSession = true;

    /// <summary>In server units.</summary>
    public (int x, int y) Pos { get; set; }

    public long Level { get; set; }

    public static void TrackMilestone(long level)
    {
        if (s_levelEvents.TryGetValue(level, out var milestone))
            Track(milestone, level);
    }

    public void BeginSession() => m_isNewSession = true;

    /// <summary>The first position of a session also asks for the city's buildings.</summary>
    public void Place(Vector2 pos)
    {
        Pos = ((int)pos.X, (int)pos.Y);
        if (Pos == (0, 0))
            Log.Error("下发主城位置为0或为空！！！");

        if (m_isNewSession)
        {
            m_isNewSession = false;
            Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.RequestBuildingInfo);
            Send(new MsgCL2GSCityInfoRequest());
        }

        if (FindProxy<GuideProxy>() is { } guide && guide.IsChangeCityPos())
        {
            guide.SetCityPos(Pos);
            Pos = ((int)guide.GetGuideCityPos().X, (int)guide.GetGuideCityPos().Y);
        }

        Notify(CmdConstant.ChangeRolePos);
    }

    /// <summary>A level reached while the player was away counts as new: the server keeps the last that the client saw.</summary>
    public void Reach(long level)
    {
        var recorded = player.GetClientLocalData(ClientLocalDataType.CityLevel);
        var hasChanged = Level != 0 && Level != level;
        var hasChangedAway = !hasChanged && int.TryParse(recorded, CultureInfo.InvariantCulture, out var seen) && seen != level;

        if (hasChangedAway)
            Proxy<CityBuildingProxy>().AgeChange = Proxy<CityBuildingProxy>().NewAgeByLevel(level);
        if (hasChanged || hasChangedAway || recorded == null)
            Celebrate(level);
        Level = level;
    }

    public void Celebrate(long level)
    {
        player.SetClientLocalData(ClientLocalDataType.CityLevel, level.ToString(CultureInfo.InvariantCulture));
        TrackMilestone(level);
        Track(EnumEventTracking.LevelAchieved, level);
    }

    private static void Track(EnumEventTracking kind, long level) =>
        Notify(CmdConstant.EventTracking, new EventTrackingData(kind, level.ToString(CultureInfo.InvariantCulture)));
}
