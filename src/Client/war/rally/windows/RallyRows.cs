/*
 * Expands the rows of a rally's details for display: each selected row stays and is followed by
 * new rows that carry its soldiers. The mark of selection is not copied to these, and folding
 * works by calling Unfold again on the original rows.
 */
using Protomsg;
using static Client.ItemWarDetialData;

namespace Client;

/// <summary>Adds the soldiers below the unfolded rows of a rally's details.</summary>
public static class RallyRows
{
    public const int HeadsInRow = 4;

    public static List<ItemWarDetialData> Unfold(IReadOnlyList<ItemWarDetialData> rows) =>
        [.. rows.SelectMany(row => row.isSelected ? Below(row).Prepend(row) : [row])];

    /// <summary>
    /// An attack keeps joined and reinforcing armies in different fields, a defence uses
    /// reinforceDetail alone. The result is null for rows without an army, such as slots.
    /// </summary>
    public static ReenforceArmyData? ArmyOf(ItemWarDetialData row) =>
        row.detialType == DetialType.rallyedDetail || row.datatype != Joined ? row.reinforceDetail : row.joinRallyDetail;

    /// <summary>
    /// An army with nine entries of troops gives rows of 4, 4 and 1, while a summary gives one row
    /// for each type present.
    /// </summary>
    private static IEnumerable<ItemWarDetialData> Below(ItemWarDetialData row) => row.itemType == SummaryRow
        ? RallySoldiers.ByType(row.rallyGuildMarchInfo?.ReenforceInfo.Reenforces ?? []).Select(type => Copy(row, SummaryTroopsRow, [.. type], type.Key))
        : (ArmyOf(row)?.Army?.CurrentTroops ?? []).Chunk(HeadsInRow).Select(troops => Copy(row, ArmyTroopsRow, [.. troops]));

    private static ItemWarDetialData Copy(
        ItemWarDetialData owner, int itemType, List<Protomsg.TroopData> soldiers, EnumSoldierType type = default) => new()
    {
        rallyGuildMarchInfo = owner.rallyGuildMarchInfo,
        joinRallyDetail = owner.joinRallyDetail,
        reinforceDetail = owner.reinforceDetail,
        datatype = owner.datatype,
        detialType = owner.detialType,
        itemType = itemType,
        soldierType = (ENUM_FORMATION_CATEGORY)type,
        soldierInfos = soldiers,
    };
}
