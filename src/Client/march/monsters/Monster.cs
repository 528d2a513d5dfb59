namespace Client;

/// <summary>The fixed rows of a band of barbarians. They thin out from the front, and close up when the first is gone.</summary>
public sealed class Monster : ObjectPoolItemLogic
{
    private const int FirstSoldiers = 1;

    /// <summary>How far the two halves of a row step aside when it comes to the front.</summary>
    private const float ToLeft = -0.3f, ToRight = 0.65f;

    private readonly MonsterStrength m_strength = new();
    private float[]? m_initRowZ;
    private int m_curFirstRowIdx = FirstSoldiers;

    /// <summary>From front to back; the first is the heroes'.</summary>
    public MonsterConfig[] m_squareRows => field ??= [.. Object.GetAllInChildren<MonsterConfig>()];

    public MatrixRow? HeroRow => m_squareRows.FirstOrDefault()?.Get<MatrixRow>();

    private IEnumerable<MonsterConfig> Soldiers => m_squareRows.Skip(FirstSoldiers);

    /// <summary>The places of an arm that the band lacks stay empty. A text without any soldiers fills them all.</summary>
    public void InitFormationData(string des)
    {
        Reset();
        ParseFormationData(des);
        foreach (var (slot, hero) in m_squareRows[0].m_UnitDummys.Zip(m_strength.Heroes))
            (slot.unitType, slot.unitPrefab) = (hero, TroopConfig.GetInstance().ReadUnitPrefabPathByType(hero));

        int[] arms = [.. m_strength.Arms];
        foreach (var slot in Soldiers.SelectMany(row => row.m_UnitDummys))
            slot.IsLost = arms.Length > 0 && slot.unitType != 0 && !arms.Contains(slot.Category);
        foreach (var (number, slot) in m_squareRows[0].m_UnitDummys.Index())
            slot.IsLost = number >= Math.Max(1, m_strength.Heroes.Count);
    }

    public void SetFormationData(string des)
    {
        ParseFormationData(des);
        foreach (var arm in m_strength.Arms)
            DieUnitByCategory(arm, GetAllUnitNumByCategory(arm) - m_strength.Standing(arm, GetAllUnitTotalNumByCategory(arm)));
        CheckAndUpdateRowClear();
    }

    public void ParseFormationData(string des) => m_strength.Read(des);

    public int GetAllUnitTotalNumByCategory(int category) => Soldiers.Sum(row => row.UnitTotalNumByCategory(category));

    public int GetAllUnitNumByCategory(int category) => Soldiers.Sum(row => row.UnitNumByCategory(category));

    public void DieUnitByCategory(int category, int number)
    {
        foreach (var row in Soldiers)
            number -= row.DieUnits(category, number);
    }

    /// <summary>With no soldiers left, it is the heroes who step into their place.</summary>
    public void CheckAndUpdateRowClear()
    {
        if (m_squareRows.Length <= FirstSoldiers)
            return;

        var front = Math.Max(0, Array.FindIndex(m_squareRows, FirstSoldiers, row => row.AllUnitNum() > 0));
        if (front == m_curFirstRowIdx)
            return;

        m_curFirstRowIdx = front;
        var shift = m_squareRows[FirstSoldiers].Object.LocalPosition.Z - m_squareRows[front].Object.LocalPosition.Z;
        foreach (var row in m_squareRows[front..])
        {
            row.Get<MatrixRow>()!.ChangeUnitMoveState(TroopNode.MOVE_STATE.CHASE, isMoveAtk: false);
            row.Object.LocalPosition += new Vector3(0, 0, shift);
        }

        m_squareRows[front].Get<MatrixRow>()!.SetIsFirstRow(true);
        var slots = m_squareRows[front].m_UnitDummys;
        foreach (var (number, slot) in slots.Index())
            slot.Object.LocalPosition += new Vector3(2 * number < slots.Length ? ToLeft : ToRight, 0, 0);
    }

    protected override void OnAddObjectItemAction() => AddAction(ObjectPoolItemActionType.Spwan, Reset);

    private void Reset()
    {
        m_initRowZ ??= Array.ConvertAll(m_squareRows, row => row.Object.LocalPosition.Z);
        foreach (var (row, z) in m_squareRows.Zip(m_initRowZ))
            row.Object.LocalPosition = row.Object.LocalPosition with { Z = z };
        m_strength.Clear();
        m_curFirstRowIdx = FirstSoldiers;
    }
}
