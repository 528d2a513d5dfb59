using Protomsg;

namespace Client;

/// <summary>The rows of a garrison: an invitation to join, then its armies, and under an unfolded one its soldiers.</summary>
internal sealed class GarrisonRows(LandObjDataBase place)
{
    public const int JoinRow = 0, ArmyRow = 1, TroopsRow = 2;

    private const int HeadsInRow = 4;

    private readonly HashSet<ulong> m_unfolded = [];

    public List<AllianceBuildArmyLevel> Rows { get; private set; } = [];

    /// <summary>Of all armies, those on their way too.</summary>
    public long Soldiers { get; private set; }

    /// <summary>Whether the server has told who is there.</summary>
    public bool IsKnown => Proxy<TroopProxy>().GetReenforceInfo(place.objectId) != null;

    private static long OwnId => Proxy<PlayerProxy>().Rid;

    public void Update(long capacity, bool isUnderConstruction)
    {
        // The leader first, then by the order in which the armies were made.
        var armies = Proxy<AllianceProxy>().Garrison.GetBuildArmy(place.objectId)
            .OrderByDescending(row => Proxy<AllianceProxy>().Garrison.IsBuildArmsLeader((long)row.LevelMember!.EntityId))
            .ThenBy(row => row.LevelMember!.EntityId).ToList();
        Soldiers = armies.Sum(row => row.armyCount);
        var own = armies.Count(row => row.playerId == OwnId);
        var canJoin = CanJoin(capacity - Soldiers, own, isUnderConstruction);

        // Whom else an ally shelters is not for all to see.
        if (place is CastleLandObjData { isPlayerHave: false })
            armies.RemoveAll(row => row.playerId != OwnId);
        Rows = [.. canJoin ? [new AllianceBuildArmyLevel()] : Array.Empty<AllianceBuildArmyLevel>(), .. armies.SelectMany(Unfold)];
    }

    public void Toggle(AllianceBuildArmyLevel row)
    {
        if (!m_unfolded.Remove(row.LevelMember!.EntityId))
            m_unfolded.Add(row.LevelMember.EntityId);
    }

    /// <summary>The soldiers of all armies, one entry a kind.</summary>
    public List<Protomsg.TroopData> AllSoldiers() =>
    [
        .. Rows.Where(row => row.prefab_index == ArmyRow).SelectMany(row => row.LevelMember!.Army?.CurrentTroops ?? [])
            .GroupBy(troop => troop.TroopId)
            .Select(same => new Protomsg.TroopData { TroopId = same.Key, TroopUints = (uint)same.Sum(troop => troop.TroopUints) })
            .OrderByDescending(troop => troop.TroopUints),
    ];

    /// <summary>Cities, sites and resource centres take one army of each member.</summary>
    private bool CanJoin(long room, int own, bool isUnderConstruction)
    {
        var marches = Proxy<TroopProxy>().GetArmyCount();
        var hasMarch = marches < MarchRules.Slots(Data, (int)Proxy<PlayerProxy>().Level) || marches != own;
        var takesOne = place is CastleLandObjData || isUnderConstruction || place.Family == MapFamily.AllianceMine;
        return IsKnown && room > 0 && (place is CastleLandObjData || hasMarch) && !(takesOne && own > 0);
    }

    private IEnumerable<AllianceBuildArmyLevel> Unfold(AllianceBuildArmyLevel row)
    {
        row.isSelected = m_unfolded.Contains(row.LevelMember!.EntityId);
        yield return row;
        if (!row.isSelected)
            yield break;

        foreach (var some in (row.LevelMember.Army?.CurrentTroops ?? []).OrderByDescending(troop => troop.TroopUints).Chunk(HeadsInRow))
            yield return new AllianceBuildArmyLevel { prefab_index = TroopsRow, LevelMember = row.LevelMember, subItemData = [.. some] };
    }
}
