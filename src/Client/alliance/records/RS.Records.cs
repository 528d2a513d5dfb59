// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using Protomsg;

namespace Client;

// How the states of buildings in records are shown.
public static partial class RS
{
    public static Color GetGuildBuildStateColor(MapObjectInfoEntity building) => GetBuildingStatusColor(StatusOf(building));

    public static string GetGuildBuildState(SprotoType.GuildBuildInfo info) =>
        GetBuildingStatusText(info.isBattle ? MapBuildingStatus.KMapBuildingStatusBattle : (MapBuildingStatus)info.status);

    public static string GetGuildBuildState(MapObjectInfoEntity building) => GetBuildingStatusText(StatusOf(building));

    private static MapBuildingStatus StatusOf(MapObjectInfoEntity building) =>
        TroopHelp.GetTroopState(building.status) == ENMU_FORMATION_STATE.FIGHT
            ? MapBuildingStatus.KMapBuildingStatusBattle
            : (MapBuildingStatus)building.guildBuildStatus;
}

public partial class UI_Model_GuildFlag_SubView
{
    public void setData(SprotoType.GuildInfo? guild) => setData(guild?.signs);

    public void setData(GuildInfoEntity? guild) => setData(guild?.signs);
}
