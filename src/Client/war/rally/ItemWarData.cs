using Protomsg;

namespace Client;

public enum DetialType
{
    /// <summary>A rally of the alliance.</summary>
    rallyDetail = 1,

    /// <summary>A rally against it.</summary>
    rallyedDetail,
}

public enum RallyTroopType
{
    ready = 1,
    wait,
    March,
    battle,
}

/// <summary>A row of the alliance's list of wars.</summary>
public sealed class ItemWarData(GuildMarchInfo rally)
{
    public readonly DetialType detialType = rally.IsDefense ? DetialType.rallyedDetail : DetialType.rallyDetail;
    public readonly GuildMarchInfo rallyDetailEntity = rally;
    public readonly long rallyRid = (long)rally.PlayerId;

    /// <summary>What is painted at the foot of its window: the alliance's host, or the wall that it holds.</summary>
    public string Scene => rallyDetailEntity.IsDefense ? "war_scene[watch]" : "war_scene[host]";

    /// <summary>The player leads it, or his city is its target.</summary>
    public bool Isme;

    /// <summary>The player has an army in it, or in the city that it attacks.</summary>
    public bool Involveme;

    /// <summary>The state that the row showed last.</summary>
    public RallyTroopType rallyTroopType;
}
