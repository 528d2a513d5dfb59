using Protomsg;

namespace Client;

/// <summary>A row of a rally's details.</summary>
public sealed class ItemWarDetialData
{
    // The values of itemType, in the order of the list's templates.
    public const int ClosedSlotRow = 0;
    public const int OpenSlotRow = 1;
    public const int ArmyRow = 2;
    public const int ArmyTroopsRow = 3;
    public const int SummaryRow = 4;
    public const int SummaryTroopsRow = 5;

    // The values of datatype. The defenders of a target count as joined.
    public const int Joined = 1;
    public const int Reinforcing = 2;
    public const int Summary = 3;

    public GuildMarchInfo? rallyGuildMarchInfo;

    /// <summary>An army that reinforces the rally or defends its target.</summary>
    public ReenforceArmyData? reinforceDetail;

    /// <summary>An army that has joined the rally.</summary>
    public ReenforceArmyData? joinRallyDetail;

    public DetialType detialType;
    public RallyTroopType rallyTroopType;
    public int itemType;
    public int datatype;
    public bool isme;
    public bool isCaptain;
    public bool isSelected;
    public List<Protomsg.TroopData>? subItemData;
    public ENUM_FORMATION_CATEGORY soldierType;
    public List<Protomsg.TroopData>? soldierInfos;
}
