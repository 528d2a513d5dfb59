using System.Globalization;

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

    public string Key => $"{SubType}_{(int)Position}";

    public static EquipSlot Parse(string key)
    {
        var parts = Array.ConvertAll(key.Split('_'), part => int.Parse(part, CultureInfo.InvariantCulture));
        return new EquipSlot(parts[0], (EquipSubType)parts[1]);
    }
}

/// <summary>What all screens with equipment show alike.</summary>
public static class EquipLooks
{
    private const int LevelText = 182067, TalentTitleText = 182079, TalentEffectText = 182080, OnMarchText = 182047;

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

    public static string TalentTitle(HeroTalentTypeDefine talent) => Text(TalentTitleText, Text(talent.l_talentID));

    public static string TalentEffect(HeroTalentTypeDefine talent) => Text(TalentEffectText, Text(talent.l_talentID));

    /// <summary>Whether the hero is away, so that his equipment cannot change; the player is then told.</summary>
    public static bool RefusedOnMarch(long heroId)
    {
        var isAway = Proxy<TroopProxy>().IsWarByHero(heroId);
        if (isAway)
            Tip.CreateTip(OnMarchText).Show();
        return isAway;
    }

    /// <summary>Does something to a piece; if a hero wears it, only after a question that names him.</summary>
    public static void AskIfWorn(EquipItemInfo piece, int questionId, Action action)
    {
        if (Data.Find<HeroDefine>((int)piece.HeroID) is { } wearer)
            Alert.CreateAlert(Text(questionId, Text(wearer.l_nameID))).SetLeftButton().SetRightButton(action).Show();
        else
            action();
    }
}
