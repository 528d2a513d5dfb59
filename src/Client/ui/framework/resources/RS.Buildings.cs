/*
 * Turns the status of an alliance building into a colour and a localized text. Both lookups accept
 * a status they do not know: the colour falls back to black, and the text to an empty string,
 * because the cast to uint also sends negative values past the end of the table.
 */
using Protomsg;

namespace Client;

// How the states of alliance buildings are shown.
public static partial class RS
{
    /// <summary>Text ids by <see cref="MapBuildingStatus"/>.</summary>
    public static readonly int[] s_MapBuildingStatusText = [732064, 732093, 732060, 732061, 732062, 732063];

    public static Color GetBuildingStatusColor(MapBuildingStatus status) => status switch
    {
        MapBuildingStatus.KMapBuildingStatusNone => SharedColor(ColorEnumType.Gray),
        MapBuildingStatus.KMapBuildingStatusBuild or MapBuildingStatus.KMapBuildingStatusNormal => SharedColor(ColorEnumType.Blue),
        MapBuildingStatus.KMapBuildingStatusBurn or MapBuildingStatus.KMapBuildingStatusBattle => SharedColor(ColorEnumType.Red),
        MapBuildingStatus.KMapBuildingStatusRepair => SharedColor(ColorEnumType.Green),
        _ => Color.Black,
    };

    /// <summary>Empty for a state that this client does not know.</summary>
    public static string GetBuildingStatusText(MapBuildingStatus status) =>
        (uint)status < s_MapBuildingStatusText.Length ? Text(s_MapBuildingStatusText[(int)status]) : "";

    public static string GetGuildBuildState(GuildBuildingListData data)
    {
        // Normal covers both working and idle buildings; only together with KMapBuildingActiveNot
        // does it get the text of None. GetBuildingStatusColor does not look at Active, so Normal
        // stays blue there.
        var isIdle = data.BuildingStatus == MapBuildingStatus.KMapBuildingStatusNormal
            && data.Active == MapBuildingActive.KMapBuildingActiveNot;
        return GetBuildingStatusText(isIdle ? MapBuildingStatus.KMapBuildingStatusNone : data.BuildingStatus);
    }
}
