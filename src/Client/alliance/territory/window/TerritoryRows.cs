using Protomsg;
using static Protomsg.MapBuildingStatus;

namespace Client;

/// <summary>The rows of the territory window: each group's head, and below those that are unfolded their buildings.</summary>
public static class TerritoryRows
{
    public const int Slots = 5;
    public const int FortressGroup = 0;
    public const int CentreGroup = 1;
    public const int FlagGroup = 2;
    public const int PointGroup = 3;

    // The values of prefab_index, in the order of the list's templates.
    public const int HeadRow = 0;
    public const int YieldRow = 1;
    public const int BuildingRow = 2;

    public static List<AllianceBuildTypeTag> Of(IEnumerable<AllianceBuildTypeTag> heads) =>
        [.. heads.SelectMany(head => head.isSelected ? BelowHead(head).Prepend(head) : [head])];

    /// <summary>What needs help comes first, and among equals what ends or was founded first.</summary>
    public static List<AllianceBuildInfo> Sort(IEnumerable<AllianceBuildInfo> flags) =>
    [
        .. flags.OrderBy(flag => RankOf(flag.data))
            .ThenBy(flag => flag.data.BuildEndTime == 0)
            .ThenBy(flag => flag.data.BuildEndTime)
            .ThenBy(flag => flag.data.ConstructTime)
            .ThenBy(flag => flag.id),
    ];

    private static IEnumerable<AllianceBuildTypeTag> BelowHead(AllianceBuildTypeTag head)
    {
        if (head.buildType != FlagGroup)
            return [NewRow(head, 0, head.buildType == PointGroup ? YieldRow : BuildingRow, [.. head.LockList])];

        // The first slot of all is for a new flag.
        var flags = Sort(head.TagFlagData.Values);
        return Enumerable.Range(0, (flags.Count / Slots) + 1).Select(line =>
        {
            var row = NewRow(head, line, BuildingRow, line == 0 ? [.. head.LockList.Take(1)] : null);
            row.subFlagData = [.. flags.Skip((line * Slots) - 1).Take(line == 0 ? Slots - 1 : Slots)];
            return row;
        });
    }

    private static AllianceBuildTypeTag NewRow(AllianceBuildTypeTag head, int line, int kind, List<AllianceBuildingTypeDefine>? types) => new()
    {
        buildType = head.buildType,
        prefab_index = kind,
        subItemRow = line,
        LockList = head.LockList,
        subItemsData = types,
    };

    private static int RankOf(GuildBuildingListData flag) => flag.BuildingStatus switch
    {
        KMapBuildingStatusBuild => 1,
        KMapBuildingStatusBattle => 2,
        KMapBuildingStatusBurn => 3,
        KMapBuildingStatusRepair => 4,
        _ => flag.Active == MapBuildingActive.KMapBuildingActiveNot ? 5 : 6,
    };
}
