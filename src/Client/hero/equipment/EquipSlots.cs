namespace Client;

/// <summary>The places of a hero's eight slots.</summary>
public enum EquipSubType
{
    Head = 1,
    BreastPlate,
    Weapon,
    Gloves,
    Pants,
    accessories1,
    accessories2,
    shoes,
}

/// <summary>One of a hero's slots: its place, and the sub-type of the items that fit. Two slots can take the same sub-type.</summary>
public readonly record struct EquipSlot(int SubType, EquipSubType Position)
{
    public static IEnumerable<EquipSlot> All =>
        Data.Config.heroEquipType.Zip(Enum.GetValues<EquipSubType>(), (subType, position) => new EquipSlot(subType, position));
}

/// <summary>What all screens with equipment show alike.</summary>
public static class EquipLooks
{
    private const int LevelText = 182067;

    private static readonly Color[] s_qualities =
    [
        Color.FromBytes(136, 136, 136), Color.FromBytes(42, 145, 10), Color.FromBytes(104, 126, 237), Color.FromBytes(126, 84, 218),
        Color.FromBytes(185, 134, 17),
    ];

    public static Color ColorOf(int quality) => quality >= 1 && quality <= s_qualities.Length ? s_qualities[quality - 1] : Color.White;

    public static string Requirement(EquipDefine equipment) => Text(LevelText, equipment.useLevel);

    public static bool CanWear(HeroProxy.Hero hero, EquipDefine equipment) => hero.level >= equipment.useLevel;

    /// <summary>Whether the talent that an item was forged with is one of the hero's trees.</summary>
    public static bool Suits(HeroDefine hero, int talentId) => hero.talent.Contains(talentId);
}
