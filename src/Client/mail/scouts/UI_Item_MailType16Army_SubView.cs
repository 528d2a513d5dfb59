using Protomsg;

namespace Client;

/// <summary>One army in a scout's report: its strength, who leads it, and its soldiers.</summary>
public partial class UI_Item_MailType16Army_SubView
{
    private const int NoneText = 570029, UnknownText = 550125, RoughlyText = 550126;

    /// <param name="army">Null for none.</param>
    /// <param name="level">How much of it is known.</param>
    /// <param name="showsSkills">The scout has come near enough to know its heroes.</param>
    public void RefreshTroops(ScoutArmyData? army, ArmySumShowLevel level, bool showsSkills)
    {
        RefreshHeroes(army, showsSkills, rallyLeader: null);
        Refresh(army, level, hidesEmptiness: false);
    }

    /// <param name="army">Null for none.</param>
    /// <param name="level">How much of it is known.</param>
    /// <param name="showsSkills">The scout has come near enough to know its heroes.</param>
    /// <param name="leader">Whose rally it is.</param>
    public void RefreshMass(ScoutArmyData? army, ArmySumShowLevel level, bool showsSkills, EntityOwnerData leader)
    {
        RefreshHeroes(army, showsSkills, leader);
        Refresh(army, level, hidesEmptiness: false);
    }

    /// <summary>Of reinforcements the report names no heroes, and as long as nothing is known, not even whether there are any.</summary>
    public void RefreshReinforce(ScoutArmyData? army, ArmySumShowLevel level)
    {
        m_pl_heroes.SetVisible(false);
        m_lbl_none_hero_LanguageText.SetVisible(false);
        Refresh(army, level, hidesEmptiness: level == ArmySumShowLevel.Level1);
    }

    private static List<Protomsg.TroopData> SoldierDataSort(IEnumerable<Protomsg.TroopData> troops) =>
    [
        .. troops.Where(each => each.TroopId != 0 && !TroopCount.TroopIsTower(each.TroopId))
            .Select(each => (Troops: each, Kind: Data.Find<TroopDefine>((int)each.TroopId)))
            .OrderByDescending(each => each.Kind?.rank).ThenBy(each => each.Kind?.type).ThenByDescending(each => each.Kind?.id)
            .ThenBy(each => each.Troops.TroopId).Select(each => each.Troops),
    ];

    private void RefreshHeroes(ScoutArmyData? army, bool showsSkills, EntityOwnerData? rallyLeader)
    {
        HeroInfo?[] heroes = army?.Hero1 is { HeroId: > 0 } ? [army.Hero1, army.Hero2] : [];
        var shown = heroes.OfType<HeroInfo>().Where(hero => hero.HeroId > 0).ToList();
        m_UI_Item_MailHero.Repeat(shown.Count, (row, i) => row.Refresh(shown[i], showsSkills, rallyLeader));
        m_pl_heroes.SetVisible(shown.Count > 0);
        m_lbl_none_hero_LanguageText.SetVisible(shown.Count == 0 && rallyLeader == null);
    }

    private void Refresh(ScoutArmyData? army, ArmySumShowLevel level, bool hidesEmptiness)
    {
        var soldiers = SoldierDataSort(army?.Troops ?? []);
        var count = soldiers.Sum(each => (long)each.TroopUints);
        m_pl_title.m_lbl_num_LanguageText.text = level switch
        {
            _ when count == 0 => Text(hidesEmptiness ? UnknownText : NoneText),
            ArmySumShowLevel.Level1 => Text(UnknownText),
            ArmySumShowLevel.Level4 => ClientUtils.FormatComma(count),
            _ => Text(RoughlyText, ClientUtils.FormatComma(ScoutRules.Estimate(count))),
        };
        m_lbl_none_troops_LanguageText.SetVisible(count == 0 && !hidesEmptiness);
        m_pl_soldiers.SetVisible(count > 0 && level >= ArmySumShowLevel.Level3);
        m_UI_Item_SoldierHead.Repeat(soldiers.Count, (cell, i) =>
        {
            cell.Refresh((int)soldiers[i].TroopId, (long)soldiers[i].TroopUints);
            cell.HeadBtnAddOnClick((int)soldiers[i].TroopId);
        });
    }
}
