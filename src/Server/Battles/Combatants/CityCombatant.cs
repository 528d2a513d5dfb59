/*
 * Stands in for a castle throughout a battle. Muster builds a fighter from the soldiers at home,
 * the captains and the tower, and Hosts.Enrol then works on it before it is returned. While the
 * battle runs, the private Book squares the fighter with the owner's Troops rows, in both
 * directions; Reinforce calls it as soon as soldiers are trained or healed. Fall burns the wall
 * and hands out plunder, while Leave gives back the slightly wounded and books the rest. Army 0 is
 * the owner's own, and only its stacks without the tower are compared with the rows.
 */
using Google.Protobuf;
using static Protomsg.CurrencyType;

namespace Server;

/// <summary>A city defends itself with whoever is at home, its captains and its tower. Beaten, it burns and is plundered.</summary>
internal sealed class CityCombatant : Combatant
{
    /// <summary>Of the wall's durability, what a lost defence takes at once.</summary>
    private const int WallDamagePerMille = 100;

    public override bool Covers(EntityType type) => type == EntityType.KEntityTypeCastle;

    /// <summary>
    /// The first arm that matches decides, so a friend under a shield is refused as a friend. The
    /// level looked at last is the attacker's town hall, not the defender's.
    /// </summary>
    protected override ErrorCode? Forbids(Turn turn, Entity entity, Player attacker, bool isRally) => turn.PlayerOf(entity.OwnerId) switch
    {
        var owner when AreFriends(owner, attacker) => ErrorCode.KEcmapBattleToFriend,
        var owner when Statuses.HasShield(turn, owner) => ErrorCode.KEcmapCastleInPeaceShield,
        _ when Building.TownHallLevel(turn.Db, attacker.Id) < turn.Tables.Config.attackCityLevel => ErrorCode.KEccityLowCastleLevel,
        _ => null,
    };

    public override BattleType TypeOfAttack(Turn turn, Entity entity) => BattleType.KBattleTypeCastle;

    /// <summary>
    /// The lord's message is written to bytes and read back as another type, so its fields carry
    /// over only where both messages agree on number and wire type.
    /// </summary>
    public override (BRExtraType, IMessage) Identify(Turn turn, Entity entity) =>
        (BRExtraType.KBrextraTypeCastle, BRExtraCastle.Parser.ParseFrom(Lord(turn, entity).ToByteArray()));

    public override Fighter Muster(Turn turn, Entity entity)
    {
        var owner = turn.PlayerOf(entity.OwnerId);
        var garrison = Garrison.Of(turn, owner);
        // The tower's crew joins as one more kind of soldier, and kinds with a count of zero get
        // no stack at all.
        var fighter = Captains(turn, owner, garrison.MainHeroId, garrison.DeputyHeroId)
            .Muster(entity.Id, AtHome(turn, owner).Append(Garrison.Tower(turn, owner)).Where(kind => kind.Count > 0));
        fighter.IsGarrison = true;
        // The right side is evaluated only if a tower stack was found, so a city without one never
        // needs a tower row. Posts above zero is also how Round.Fell recognises the crew.
        fighter.Stacks.Find(stack => IsTower(turn, stack))?.Posts = Garrison.TowerRow(turn, owner)!.troops;
        return Hosts.Enrol(turn, fighter, entity);
    }

    /// <summary>Whom the besieged city trains or heals joins the defenders at once, so that the report can tell why.</summary>
    [OnDeed]
    public static void Reinforce(Turn turn, Player player, Deed deed)
    {
        var reason = deed.Kind switch
        {
            DeedKind.Trained => BRTroopDeltaType.KBrtroopDeltaTypeTrain,
            DeedKind.Healed => BRTroopDeltaType.KBrtroopDeltaTypeCure,
            _ => BRTroopDeltaType.KBrtroopDeltaTypeNone,
        };
        // Any other deed leaves the reason at zero and ends here, as does a city that is in no
        // battle.
        if (reason == 0 || Castles.Of(turn, player) is not { BattleId: not 0 } castle)
            return;

        // Book changes the fighter inside this stored battle, so the Save has to come after it.
        var stored = turn.Find<StoredBattle>(castle.BattleId)!;
        Book(turn, stored.Battle[castle.Id], reason);
        turn.Save(stored);
    }

    public override void Book(Turn turn, Fighter fighter) => Book(turn, fighter, reason: 0);

    /// <summary>Soldiers leave the city and come home while it is attacked, so its own count stays the true one.</summary>
    private static void Book(Turn turn, Fighter fighter, BRTroopDeltaType reason)
    {
        var owner = turn.PlayerOf(fighter.Armies[0].PlayerId);
        // Captains who have left are dealt with before the soldiers are counted.
        Relieve(turn, fighter, owner);
        var atHome = AtHome(turn, owner).ToDictionary(kind => kind.Id, kind => kind.Count);
        // A kind that is at home but not yet in the fight gets an empty stack, so that the loop
        // below counts all of it as newly come.
        fighter.Stacks.AddRange(atHome.Keys.Except(Own(turn, fighter).Select(stack => stack.TroopId))
            .Select(id => new Stack { TroopId = id }).ToList());
        Hosts.Enrol(turn, fighter, Castles.Of(turn, owner));
        var come = 0L;
        foreach (var stack in Own(turn, fighter))
        {
            // With 100 booked, 80 alive and 30 newly trained, the row says 130: 30 have come,
            // Alive and Booked become 110, and the row is changed by -20. The fallen are thus
            // taken from the row once, and newcomers are added to the fighter once.
            var present = atHome.GetValueOrDefault(stack.TroopId);
            come += present - stack.Booked;
            stack.Booked = stack.Alive += present - stack.Booked;
            if (stack.Alive != present)
                Troops.Change(turn, owner, stack.TroopId, stack.Alive - present);
        }

        // Only arrivals and departures are noted here; soldiers felled in the fight do not enter
        // this sum.
        if (come != 0)
            fighter.Changes.Add(new StrengthChange(turn.Now, owner.Id, come, reason));
    }

    public override void Fall(Turn turn, Entity entity, IReadOnlyList<Victor> victors)
    {
        var owner = turn.PlayerOf(entity.OwnerId);
        // Reckoned from the limit, not from what still stands: a limit of 5000 loses 500.
        Walls.Burn(turn, owner, Walls.DurabilityLimit(turn, owner) * WallDamagePerMille / 1000);
        foreach (var victor in victors)
        {
            foreach (var (number, army) in victor.Fighter.Armies.Index())
            {
                var march = turn.Find<March>(army.EntityId)!;
                // What an army can carry depends on its soldiers alive or slightly wounded. Its
                // plunder leaves the purse before the next army's is reckoned, so the order of the
                // victors matters.
                var plunder = Plunder(turn, owner, march.FreeLoad(turn, victor.Fighter.Count(stack => stack.Alive + stack.Slight, number)));
                foreach (var good in plunder.Entries)
                    Purse.Take(turn, owner, (CurrencyType)good.Id, good.Count);

                march.Load.BattleRes.Add(plunder.ToSet().Res);
                turn.Save(march);
                victor.Side.Plunder[number] = plunder.ToBytes();
                Raiders.Resent(turn, owner, turn.PlayerOf(march.PlayerId));
            }
        }
    }

    public override void Leave(Turn turn, Entity entity, Fighter fighter)
    {
        var owner = turn.PlayerOf(entity.OwnerId);
        // Only the slightly wounded of the owner's own troops are granted back; the tower and
        // other armies are left out.
        turn.Grant(owner, new Goods(Own(turn, fighter).Select(stack => new Good(GoodKind.Soldiers, stack.TroopId, stack.Slight))));
        Casualties.Book(turn, fighter, 0);
        Hosts.Release(turn, fighter, entity);
        // The tower is damaged by the number of its dead, and not touched if there are none.
        if (fighter.Stacks.Where(stack => IsTower(turn, stack)).Sum(stack => stack.Dead) is > 0 and var crew)
            Garrison.DamageTower(turn, owner, crew);
    }

    /// <summary>What the storehouse protects.</summary>
    public static Cost SafeStock(Turn turn, Player owner)
    {
        // A level without a row falls back to a row of default values instead of failing.
        var row = turn.Tables.Find<BuildingStorageDefine>(Building.LevelOf(turn, owner, EnumCityBuildingType.Storage)) ?? new BuildingStorageDefine();
        var bonus = 1 + Attributes.Value(turn, owner, (int)PlayerExtendAttribute.KExtendAttrkIncRateResourceProtectNum);
        return new Cost(row.foodCnt, row.woodCnt, row.stoneCnt, row.goldCnt).Each(count => (long)(count * bonus));
    }

    /// <summary>What lies beyond the storehouse's protection; the same share of each resource if not all of it can be carried.</summary>
    public static Goods Plunder(Turn turn, Player owner, long load)
    {
        var safe = SafeStock(turn, owner);
        var open = new[] { (KCurrencyTypeFood, safe.Food), (KCurrencyTypeWood, safe.Wood), (KCurrencyTypeStone, safe.Stone),
            (KCurrencyTypeGold, safe.Gold) }
            .Select(each => new Good(GoodKind.Currency, (int)each.Item1, Math.Max(0, owner.AmountOf(each.Item1) - each.Item2))).ToList();
        // With 600 food and 400 wood open, each of weight 1, a load of 500 gives a share of 0.5,
        // hence 300 and 200. The floor of 1 avoids a division by zero when nothing lies open, and
        // the cast below rounds down, so the load is not exceeded.
        var share = Math.Min(1,
            load / Math.Max(1d, open.Sum(good => (double)good.Count * March.WeightOf(turn.Tables, (CurrencyType)good.Id))));
        return new Goods(open.Select(good => good with { Count = (long)(good.Count * share) }));
    }

    /// <summary>
    /// The slightly wounded come back after the battle. They count meanwhile, or being attacked would then raise the power.
    /// </summary>
    [Power]
    public static long PowerOfWounded(Turn turn, Player player) => Castles.Of(turn, player) is { BattleId: not 0 } castle
        ? Own(turn, Battles.Of(turn, castle)![castle.Id]).Sum(stack => stack.Slight * turn.Tables.Get<TroopDefine>(stack.TroopId).power)
        : 0;

    /// <summary>Those of the two who are not out with a march.</summary>
    private static Leaders Captains(Turn turn, Player owner, int main, int deputy)
    {
        // If the main hero is out, the deputy moves up to captain and the second place stays
        // empty, as hero 0.
        var present = new[] { main, deputy }.Except(Marches.HeroesOut(turn, owner)).ToList();
        return new Leaders(turn, owner, present.ElementAtOrDefault(0), present.ElementAtOrDefault(1));
    }

    /// <summary>A captain who marches out of the besieged city leads no more in it.</summary>
    private static void Relieve(Turn turn, Fighter fighter, Player owner)
    {
        var (main, deputy) = (fighter.Armies[0].Hero1, fighter.Armies[0].Hero2);
        if (!Marches.HeroesOut(turn, owner).Any(hero => hero == main || hero == deputy))
            return;

        // Mustered without soldiers, only to get the new leaders' army, skills and bonuses; the
        // fighter keeps its stacks. FollowingSkill is a place in the old list of skills, so it
        // goes back to 0.
        var rest = Captains(turn, owner, main, deputy).Muster(fighter.Id, []);
        (fighter.Armies[0], fighter.Skills, fighter.Bonuses, fighter.FollowingSkill) = (rest.Armies[0], rest.Skills, rest.Bonuses, 0);
    }

    private static IEnumerable<Amount> AtHome(Turn turn, Player owner) =>
        turn.RowsOf<Troops>(owner).Select(row => new Amount(row.TroopId, row.Count));

    private static bool IsTower(Turn turn, Stack stack) => turn.Tables.Get<TroopDefine>(stack.TroopId).type > SoldierRules.Types;

    /// <summary>
    /// The list is new but the stacks in it are the fighter's, so changing one changes the fighter.
    /// </summary>
    private static List<Stack> Own(Turn turn, Fighter fighter) => fighter.Stacks.FindAll(stack => stack.Army == 0 && !IsTower(turn, stack));
}
