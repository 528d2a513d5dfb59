namespace Tables;

/// <summary>What an item is good for.</summary>
public static class ItemRules
{
    private const int Chest = 2, SpeedUp = 3;
    private const int ChoiceSubType = 2;

    /// <summary>A chest of whose contents the player chooses one.</summary>
    public static bool IsChoiceChest(ItemDefine item) => item is { type: Chest, subType: ChoiceSubType };

    public static bool SpeedsUp(ItemDefine item, EnumSpeedUpType queue) =>
        item.type == SpeedUp && (item.subType == (int)EnumSpeedUpType.common || item.subType == (int)queue);
}
