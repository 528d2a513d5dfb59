using Protomsg;

namespace Client;

/// <summary>The soldiers of one kind.</summary>
public sealed class SoldiersInfo
{
    public int id;

    /// <summary>The kind's rank; 0 like the type if its row is missing.</summary>
    public int level;

    public int type;
    public long num;

    public SoldiersInfo()
    {
    }

    public SoldiersInfo(ArmyInfo army) : this((int)army.ArmyId, 0) => UpdateInfo(army);

    public SoldiersInfo(int id, long num)
    {
        (this.id, this.num) = (id, num);
        if (Data.Find<TroopDefine>(id) is { } row)
            (type, level) = (row.type, row.rank);
    }

    /// <summary>Replaces what a map holds. Of two entries of one kind the later counts.</summary>
    public static void Fill(Dictionary<int, SoldiersInfo> soldiers, IEnumerable<ArmyInfo> armies)
    {
        soldiers.Clear();
        foreach (var army in armies)
            soldiers[(int)army.ArmyId] = new SoldiersInfo(army);
    }

    public void UpdateInfo(ArmyInfo army)
    {
        num = (long)army.Count;
        if (num < 0)
            Log.Error($"服务器下发兵力异常： {army}");
    }
}

/// <summary>A row of soldiers to choose from in a march window.</summary>
public sealed class SoldiersData
{
    public int Id;
    public TroopDefine? ArmysCfg;
    public int Number;
}

/// <summary>A cell of the troops' overview.</summary>
public sealed record SoldierData(int ID, long num, int level);

public static class SoldierTrainStatus
{
    public const int None = 0, Training = 1, Finished = 2;
}
