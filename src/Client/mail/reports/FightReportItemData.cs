namespace Client;

/// <summary>One row of a battle report.</summary>
public sealed class FightReportItemData
{
    /// <summary>From 1: title, resources, drops, own summary, chart, an enemy's bar, a battle's panel.</summary>
    public int ItemType;

    /// <summary>Of a battle's panel, once it has been measured.</summary>
    public float ItemHeight;
}

/// <summary>What the tip on a marker of the report's chart shows, and where.</summary>
public sealed class FightReportReinforceTipData
{
    public List<TroopDelta> DataList = [];
    public Vector3 WorldPos;
}
