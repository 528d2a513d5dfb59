/*
 * Plays one round on a battle, changing its fighters, bouts and tallies in place. Play ends
 * expired statuses, then lets the fighters act in list order, so an earlier blow already weakens
 * whoever acts later. Attack and Cast take the number of fallen from Blows; Fell and Heal pass it
 * to Share, which divides it among the stacks and books it in the bout's tally. Each random step
 * draws from the same seeded dice, so even the order of calls to Whole belongs to the result. An
 * instance serves one Play, as its results pile up in a field.
 */
namespace Server;

/// <summary>One second of a battle. It changes only the battle, and follows from nothing but it, the time and the tables.</summary>
internal sealed class Round(ITables tables, Battle battle, long now)
{
    public const int FullRage = 1000;

    private const uint PlainAttack = 1;
    private const double CounterShare = 0.5;
    private const int RoundsBetweenSamples = 3;

    /// <summary>
    /// Creating a Round already advances the battle's count, and with it the seed: each round rolls
    /// differently, yet can be replayed from the same state.
    /// </summary>
    private readonly Random _dice = new(battle.Seed + ++battle.Rounds);
    private readonly List<SkillResult> _results = [];

    /// <summary>The fighters on whom a status has begun or ended.</summary>
    public HashSet<long> Affected { get; } = [];

    /// <summary>Each fighter in turn strikes its target, or else the first who attacks it, and casts a skill if it can.</summary>
    public List<SkillResult> Play()
    {
        // The filter itself removes the statuses, from each fighter in turn; only those who lost
        // one are reported. A status whose end equals now is over.
        Affected.UnionWith(battle.Fighters.FindAll(fighter => fighter.Statuses.RemoveAll(status => status.EndTime <= now) > 0)
            .Select(each => each.Id));
        foreach (var fighter in battle.Fighters)
        {
            if (OpenBouts(fighter) is [var bout, ..])
                Attack(fighter, bout);

            // The bouts are looked up again because the blow or the counterblow may just have
            // felled one of the two.
            if (OpenBouts(fighter) is [_, ..] bouts && DueSkill(fighter) is { } place)
                Cast(fighter, place, bouts);
        }

        if (battle.Rounds % RoundsBetweenSamples == 0)
            battle.Fighters.ForEach(fighter => fighter.Samples.Add(new Sample(now, fighter.Strength)));

        return _results;
    }

    /// <summary>
    /// A following skill is due at once and needs no rage. Zero means that none is waiting, so
    /// place 0 comes up only by full rage.
    /// </summary>
    private static int? DueSkill(Fighter fighter) =>
        fighter.FollowingSkill > 0 ? fighter.FollowingSkill : fighter is { Rage: >= FullRage, Skills.Count: > 0 } ? 0 : null;

    private static SkillImpact Impact(Fighter fighter, long change) => new()
    {
        TarEntityId = (ulong)fighter.Id,
        TarTroopMod = int.CreateSaturating(change),
        TarRemainTroop = { fighter.Count(stack => stack.Alive).ToWire() },
        TarDead = fighter.Strength == 0,
    };

    /// <summary>
    /// Leaving out fighters without strength also keeps Blows from dividing by a strength of zero.
    /// </summary>
    private List<Bout> OpenBouts(Fighter fighter) =>
        fighter.Strength == 0 ? [] : battle.BoutsOf(fighter).FindAll(bout => Enemy(fighter, bout).Strength > 0);

    private Fighter Enemy(Fighter fighter, Bout bout) => battle[bout.Against(fighter.Id).Id];

    private void Attack(Fighter fighter, Bout bout)
    {
        var enemy = Enemy(fighter, bout);
        // Counts all bouts that the enemy is in. A row of 10 percent makes the factor 1.1, no row
        // leaves it at 1, and the counterblow gets none of it.
        var pincer = 1 + ((tables.Find<PincerAttackDefine>(battle.Bouts.Count(each => each.Involves(enemy.Id)))?.percent ?? 0) / 100d);
        // Both are reckoned before anyone falls, so the counterblow has the strength the enemy had
        // before being struck.
        var (blow, counter) = (Blows.Felled(tables, fighter, enemy) * pincer, Blows.Felled(tables, enemy, fighter) * CounterShare);

        // However small the armies are, every blow counts: no fight goes on for ever.
        var impact = Impact(enemy, -Fell(enemy, fighter, bout, Math.Max(1, blow)));
        // An enemy felled by the blow does not strike back.
        var lost = enemy.Strength == 0 ? 0 : Fell(fighter, enemy, bout, counter);
        Enrage(fighter, tables.Config.attackGainsRage);
        Enrage(enemy, tables.Config.attackGainsRage / 2);
        Report(fighter, PlainAttack, [impact]).CounterattackTroopMod = int.CreateSaturating(-lost);
    }

    private void Cast(Fighter fighter, int place, List<Bout> bouts)
    {
        var skill = tables.Get<SkillsDefine>(fighter.Skills[place]);
        var heroId = place == 0 ? fighter.Armies[0].Hero1 : fighter.Armies[0].Hero2;
        // Only the skill in place 0 costs rage. With two skills, place 0 makes 1 the next and
        // place 1 leads back to 0, which ends the chain.
        fighter.Rage -= place == 0 ? Math.Min(fighter.Rage, skill.skill_cost) : 0;
        fighter.FollowingSkill = (place + 1) % fighter.Skills.Count;

        var healing = Blows.Healed(tables, fighter) * skill.recovery / 1000;
        List<SkillImpact> impacts = [];
        // A limit of zero still means one target.
        foreach (var bout in bouts.Take(Math.Max(1, skill.number_limit)))
        {
            var enemy = Enemy(fighter, bout);
            impacts.Add(Impact(enemy,
                -Fell(enemy, fighter, bout, Blows.Felled(tables, fighter, enemy, isSkill: true) * skill.damage_rate1 / 1000)));
            Afflict(enemy, skill.status_enemy, fighter, heroId);
        }

        // A healing goes into the tally of the first bout, however many enemies were struck.
        if (skill.recovery > 0)
            impacts.Add(Impact(fighter, Heal(fighter, bouts[0], healing)));

        // Comes last, so the caster's new status does not strengthen this same cast.
        Afflict(fighter, skill.status_self, fighter, heroId);
        Report(fighter, (uint)skill.id, impacts).Herocfgid = heroId;
    }

    private static void Enrage(Fighter fighter, int rage) => fighter.Rage = Math.Min(FullRage, fighter.Rage + rage);

    /// <summary>A status replaces any other level of itself. The newest comes first: a client reads no further than the new ones.</summary>
    private void Afflict(Fighter fighter, List<int> statusIds, Fighter caster, int heroId)
    {
        foreach (var row in statusIds.Select(tables.Get<SkillStatusDefine>))
        {
            // Ids that differ only in their last three digits are levels of one status: 12003
            // drives out 12001. Casting the same level again renews its time.
            fighter.Statuses.RemoveAll(status => status.StatusId / 1000 == row.id / 1000);
            fighter.Statuses.Insert(0, new SkillEffect(row.id, caster.Id, heroId, now + row.remain_time));
            Affected.Add(fighter.Id);
        }
    }

    /// <summary>Who falls is wounded or dead by the kind of enemy. Monsters and the crews of towers have no hospital.</summary>
    private long Fell(Fighter fighter, Fighter by, Bout bout, double soldiers)
    {
        var loss = tables.Get<BattleLossDefine>((int)by.Type);
        var (serious, dead) = fighter.IsGarrison
            ? (loss.cityReinforceSeriousInjuryProportion, loss.cityReinforceDeathProportion)
            : (loss.seriousInjuryProportion, loss.deathProportion);
        // A tower without crew alive shields nobody, and the losses fall on all stacks alike.
        var crew = fighter.Stacks.Find(stack => stack is { Posts: > 0, Alive: > 0 });
        if (crew == null)
            return Share(fighter, bout, soldiers, stack => stack.Alive, Take);

        // The tower shields the others, and fights alone once they have fallen.
        var (total, others) = (Math.Min(fighter.Strength, Whole(soldiers)), fighter.Strength - crew.Alive);
        var shielded = Whole(total * TowerRules.Protection(tables, crew.Alive, crew.Posts));
        // Of 100 fallen at a protection of 0.5, a crew of 30 takes 30 and not 50. If 60 fall and
        // the others number only 20, the crew must take at least 40.
        shielded = Math.Clamp(shielded, Math.Max(0, total - others), Math.Min(total, crew.Alive));
        // Both parts are whole numbers already, so Share does not round them again.
        return Share(fighter, bout, shielded, stack => stack == crew ? stack.Alive : 0, Take)
            + Share(fighter, bout, total - shielded, stack => stack == crew ? 0 : stack.Alive, Take);

        void Take(Stack stack, Tally tally, long fallen)
        {
            var isLost = fighter.IsMonster || tables.Get<TroopDefine>(stack.TroopId).type > SoldierRules.Types;
            // Of 10 fallen, at 200 dead and 500 serious in a thousand, 2 die, 5 are badly hurt and
            // 3 slightly. The Min on the next line keeps rounding up from wounding more than are
            // left.
            var killed = isLost ? fallen : Whole(fallen * dead / 1000d);
            var wounded = Math.Min(fallen - killed, Whole(fallen * serious / 1000d));
            var grazed = fallen - killed - wounded;
            (stack.Alive, stack.Dead, stack.Serious, stack.Slight) =
                (stack.Alive - fallen, stack.Dead + killed, stack.Serious + wounded, stack.Slight + grazed);
            (tally.Dead, tally.Serious, tally.Slight) = (tally.Dead + killed, tally.Serious + wounded, tally.Slight + grazed);
        }
    }

    /// <summary>
    /// Only the slightly wounded can return to the ranks, so healing stops when there are none
    /// left.
    /// </summary>
    private long Heal(Fighter fighter, Bout bout, double soldiers) =>
        Share(fighter, bout, soldiers, stack => stack.Slight, (stack, tally, healed) =>
            (stack.Alive, stack.Slight, tally.Healed) = (stack.Alive + healed, stack.Slight - healed, tally.Healed + healed));

    /// <summary>Divides so many soldiers among the stacks, by how many each has to give.</summary>
    private long Share(Fighter fighter, Bout bout, double soldiers, Func<Stack, long> has, Action<Stack, Tally, long> take)
    {
        var available = fighter.Stacks.Sum(has);
        var total = Math.Min(available, Whole(soldiers));
        var left = total;
        // Index comes before the filter, so a stack keeps its number in the whole list when its
        // tally is looked up.
        foreach (var (index, stack) in fighter.Stacks.Index().Where(each => has(each.Item) > 0))
        {
            var own = has(stack);
            // Dividing 10 among stacks of 60 and 40 gives 6, then the remaining 4. The lower bound
            // leaves no more than the later stacks can bear, so the parts add up to the total
            // despite the random rounding.
            var share = Math.Clamp(Whole((double)left * own / available), Math.Max(0, left - (available - own)), Math.Min(left, own));
            take(stack, bout.SideOf(fighter.Id).TallyOf(fighter, index), share);
            (left, available) = (left - share, available - own);
        }

        // May be less than was asked for, so callers report this number.
        return total;
    }

    /// <summary>Rounds up as often as the fraction says.</summary>
    private long Whole(double value) => (long)(value + _dice.NextDouble());

    private SkillResult Report(Fighter fighter, uint skillId, List<SkillImpact> impacts)
    {
        _results.Add(new SkillResult
        {
            SrcEntityId = (ulong)fighter.Id,
            SkillId = skillId,
            SrcRemainTroop = { fighter.Count(stack => stack.Alive).ToWire() },
            SrcDead = fighter.Strength == 0,
            RemainRage = fighter.Rage,
            SkillImpacts = { impacts },
        });
        // Handed back so that the caller can add the field that only its own kind of strike has.
        return _results[^1];
    }
}
