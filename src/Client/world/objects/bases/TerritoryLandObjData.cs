namespace Client;

/// <summary>A garrisoned place that claims land for an alliance: its buildings, the temples and the passes.</summary>
public abstract class TerritoryLandObjData : ArmedLandObjData, IAllMarchDot, IAttackTargetData, IBattleStatusData, IEntityOwnerData,
    ISkillStatusData
{
    /// <summary>The cells that it claims, as the server numbers them.</summary>
    public readonly List<Vector2> territoryPositions = [];

    /// <summary>Its territory must be drawn anew; the view sync clears this once it has said so.</summary>
    public bool TerritoryUpdate { get; set; } = true;

    public override int guildIcon
    {
        set
        {
            TerritoryUpdate |= value != guildIcon;
            base.guildIcon = value;
        }
    }

    /// <summary>The four bytes of the flag, from the highest.</summary>
    public List<int> guildFlagSigns => FlagIcon.Unpack((uint)guildIcon);

    /// <summary>That of the flag's cloth; white without one.</summary>
    public Color TerritoryColor => AllianceSigns.ColorOf(guildFlagSigns[1]);
}
