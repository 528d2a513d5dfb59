using Protomsg;

namespace Client;

/// <summary>The rows of the player's reinforcements: one for each army, with its soldiers below it while it is unfolded.</summary>
public sealed class ReinforcementRows
{
    public const int ArmyRow = 0;
    public const int TroopsRow = 1;

    private readonly HashSet<ulong> m_unfolded = [];

    /// <summary>Every army has its own row, also a second one of the same player.</summary>
    public List<ReinforceDetailItemData> Of(IEnumerable<ReenforceArmyData> armies) => [.. armies.SelectMany(RowsOf)];

    public void Toggle(ReinforceDetailItemData row)
    {
        var id = row.reinforceData!.EntityId;
        if (!m_unfolded.Remove(id))
            m_unfolded.Add(id);
    }

    private static IEnumerable<Protomsg.TroopData> Sorted(ReenforceArmyData army) => (army.Army?.CurrentTroops ?? [])
        .Select(troop => (Troop: troop, Kind: Data.Find<TroopDefine>((int)troop.TroopId)))
        .OrderByDescending(each => each.Kind?.rank).ThenBy(each => each.Kind?.type).ThenByDescending(each => each.Troop.TroopId)
        .Select(each => each.Troop);

    private IEnumerable<ReinforceDetailItemData> RowsOf(ReenforceArmyData army)
    {
        var isUnfolded = m_unfolded.Contains(army.EntityId);
        yield return new()
        {
            prefab_index = ArmyRow,
            isSelected = isUnfolded,
            reinforceData = army,
            armyCount = RallyTroopsProxy.GetReinforceArmyCount(army),
            arrived = army.EstimateArrivedTime <= ServerNow,
        };
        if (!isUnfolded)
            yield break;

        foreach (var troops in Sorted(army).Chunk(RallyRows.HeadsInRow))
            yield return new() { prefab_index = TroopsRow, reinforceData = army, soldierInfos = [.. troops] };
    }
}
