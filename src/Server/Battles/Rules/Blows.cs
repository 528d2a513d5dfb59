using static Protomsg.PlayerExtendAttribute;

namespace Server;

/// <summary>How many soldiers a blow fells. The formula is explained in docs/battles.md.</summary>
internal static class Blows
{
    private const double Pace = 0.058;

    /// <summary>In a large army not everybody gets to strike, so a greater battle lasts longer.</summary>
    private const double Crowding = 0.15;

    private const int Arms = SoldierRules.Types;

    /// <param name="tables">The soldiers' and statuses' rows.</param>
    /// <param name="striker">Has soldiers left.</param>
    /// <param name="struck">Likewise.</param>
    /// <param name="isSkill">The bonus on skills counts.</param>
    public static double Felled(ITables tables, Fighter striker, Fighter struck, bool isSkill = false)
    {
        var toughness = Mean(tables, struck, troop => (double)troop.defense * troop.hp
            * Factor(tables, struck, OfArm(KExtendBattleAttrTroopDefenceInfantry, troop),
                IfGarrison(struck, KExtendBattleAttrGarrisionDefenceIncreaseAll))
            * Factor(tables, struck, OfArm(KExtendBattleAttrTroopHpInfantry, troop)));
        var damage = Factor(tables, striker, KExtendBattleAttrArmyDamageIncrease,
            isSkill ? KExtendBattleAttrArmySkillDamageIncrease : OfPlainBlows(struck),
            struck.IsMonster ? KExtendBattleAttrToBarbariansIncrease : KExtendAttrNone,
            struck.Type == EntityType.KEntityTypeCastle ? KExtendBattleAttrAttackCityDamageIncrease : KExtendAttrNone);

        return Force(tables, striker, struck) * damage / toughness
            * AtLeastATenth(1 - Sum(tables, struck, KExtendBattleAttrArmyDamageDecrease));
    }

    /// <summary>How many soldiers a skill that heals gives back to its own troop, whose armour does not keep them from it.</summary>
    public static double Healed(ITables tables, Fighter healer) =>
        Force(tables, healer, healer) / Mean(tables, healer, troop => (double)troop.defense * troop.hp)
        * Factor(tables, healer, KExtendBattleAttrArmyDamageIncrease, KExtendBattleAttrArmySkillDamageIncrease);

    private static double Force(ITables tables, Fighter striker, Fighter struck)
    {
        var attack = Mean(tables, striker, troop => troop.attack * Countering(tables, troop, struck)
            * Factor(tables, striker, OfArm(KExtendBattleAttrTroopAttackInfantry, troop),
                IfGarrison(striker, KExtendBattleAttrGarrisionAttackIncreaseAll),
                striker.IsOnOwnLand ? KExtendGuildAttrTerrAttackIncrease : KExtendAttrNone));

        // The same for both sides, so that veterans fight no longer than recruits.
        var rank = Math.Sqrt(Mean(tables, striker, troop => troop.hp) * Mean(tables, struck, troop => troop.hp));
        return Pace * Math.Pow(striker.Strength, 1 - Crowding) * attack * rank;
    }

    private static double Mean(ITables tables, Fighter fighter, Func<TroopDefine, double> value)
    {
        var sum = 0d;
        foreach (var stack in fighter.Stacks)
            sum += stack.Alive * value(tables.Get<TroopDefine>(stack.TroopId));

        return sum / fighter.Strength;
    }

    /// <summary>Each arm does more against one other, by the share that this one has in the enemy.</summary>
    private static double Countering(ITables tables, TroopDefine troop, Fighter struck) =>
        1 + Amount.ParseAll(tables.Find<TroopSkillDefine>(troop.type)?.restraintCofig)
            .Sum(edge => Mean(tables, struck, enemy => enemy.type == edge.Id ? edge.Count / 1000d : 0));

    private static PlayerExtendAttribute OfPlainBlows(Fighter struck) => !struck.IsMonster ? KExtendAttrNone
        : struck.NeedsRally ? KExtendBattleAttrToBarbariansVillageNormalAtkDamageIncrease
        : KExtendBattleAttrToBarbariansNormalAtkDamageIncrease;

    private static PlayerExtendAttribute OfArm(PlayerExtendAttribute ofInfantry, TroopDefine troop) =>
        troop.type <= Arms ? ofInfantry + (troop.type - 1) : KExtendAttrNone;

    private static PlayerExtendAttribute IfGarrison(Fighter fighter, PlayerExtendAttribute bonus) =>
        fighter.IsGarrison ? bonus : KExtendAttrNone;

    private static double Factor(ITables tables, Fighter fighter, params ReadOnlySpan<PlayerExtendAttribute> bonuses) =>
        AtLeastATenth(1 + Sum(tables, fighter, bonuses));

    private static double AtLeastATenth(double factor) => Math.Max(0.1, factor);

    private static double Sum(ITables tables, Fighter fighter, params ReadOnlySpan<PlayerExtendAttribute> bonuses)
    {
        var sum = 0L;
        foreach (int bonus in bonuses)
        {
            sum += fighter.Bonuses.GetValueOrDefault(bonus);
            foreach (var status in fighter.Statuses)
                sum += AttributeRules.Sum(AttributeRules.OfSkillStatus(tables, status.StatusId), bonus);
        }

        return sum / 1000d;
    }
}
