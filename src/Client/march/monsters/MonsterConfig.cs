namespace Client;

/// <summary>The places of one row of a monster: each <see cref="UnitDummyConfig"/> below its object.</summary>
public class MonsterConfig : Component
{
    /// <summary>0 is the heroes' row.</summary>
    public int m_rowNum;

    public int RowNum => m_rowNum;

    public UnitDummyConfig[] m_UnitDummys => field ??= [.. Object.GetAllInChildren<UnitDummyConfig>()];

    private IEnumerable<UnitDummyConfig> Counted => m_UnitDummys.Where(slot => slot.unitType != 0);

    public int UnitTotalNumByCategory(int category) => Counted.Count(slot => slot.Category == category);

    public int UnitNumByCategory(int category) => Counted.Count(slot => slot.Category == category && !slot.IsLost);

    public int AllUnitNum() => Counted.Count(slot => !slot.IsLost);

    /// <returns>How many have fallen: the first ones, and no more than there were.</returns>
    public int DieUnits(int category, int number)
    {
        UnitDummyConfig[] falling = [.. m_UnitDummys.Where(slot => slot.Category == category && !slot.IsLost).Take(number)];
        Array.ForEach(falling, static slot => slot.Die());
        return falling.Length;
    }

    /// <summary>Leaves the places empty, and where the template has them.</summary>
    public void DestroyUnits()
    {
        foreach (var slot in m_UnitDummys)
        {
            slot.DestroyDoubles();
            slot.unitDummy.DestroyUnit();
            slot.unitDummy.ResumeInitPos();
        }
    }
}
