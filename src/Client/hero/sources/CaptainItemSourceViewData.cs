namespace Client;

/// <summary>What an item is wanted for.</summary>
public enum EnumResourceFromType
{
    SkillLevel = 1,
    StarLevel,
    EquipForge,
    EquipBlueprint,
    NormalItem,
}

/// <summary>What the window of an item's sources is opened with.</summary>
public sealed class CaptainItemSourceViewData
{
    public EnumResourceFromType ResourceType;

    /// <summary>0 for no hero. For a skill, the item and its count follow from the hero.</summary>
    public int CaptainId;

    public int RequireItemId;
    public int NeedItemCount;
}
