/*
 * Turns the tallies of ended bouts into battle reports. Battles.Settle calls Close for each ended
 * bout, which builds both sides once, stores a serialized report with each fighter that is no
 * monster, and raises deeds for fights between players. When a fighter has no bout left,
 * Battles.Release calls Send, which joins the stored reports with the strength samples into one
 * mail for each player. Close needs both fighters still in the battle and on the map, and Send has
 * to come before Leave makes the losses real.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using static Protomsg.BattleVictoryType;
using static Protomsg.BRTroopSampleType;

namespace Server;

/// <summary>Writes down each bout as it ends, and mails a fighter's bouts as one report when it leaves the battle.</summary>
internal static class BattleReports
{
    /// <summary>
    /// Settle lets the fallen fall before this, since loot and plunder are noted in the sides of
    /// the bout and are read from there.
    /// </summary>
    public static void Close(Turn turn, Battle battle, Bout bout)
    {
        var (attacker, defender) = (battle[bout.Attacker.Id], battle[bout.Defender.Id]);
        var (attacking, defending) = (SideOf(turn, attacker, bout.Attacker), SideOf(turn, defender, bout.Defender));
        // Each report shows its owner as Entity1 and the enemy as Entity2, whoever attacked.
        Write(attacker, Robbed(attacking, defending), defender, defending);
        Write(defender, Robbed(defending, attacking), attacker, attacking);

        void Write(Fighter own, BREntity ownSide, Fighter enemy, BREntity enemySide)
        {
            if (own.IsMonster)
                return;

            // Position is the defender's in both reports. The own strength is tested first, so if
            // both have fallen, both have lost; if both still stand, as after breaking off, it is
            // a draw.
            var report = new BattleReport
            {
                BattleLogId = (uint)own.Reports.Count + 1,
                Entity1 = ownSide,
                Entity2 = enemySide,
                Position = defending.Position,
                StartTime = bout.StartTime,
                EndTime = turn.Now,
                BattleType = bout.Type,
                Victor = own.Strength == 0 ? KBvtLose : enemy.Strength == 0 ? KBvtWin : KBvtDraw,
            };
            // As bytes the report is fixed at this moment, and the count of those stored numbers
            // the next one from 1.
            own.Reports.Add(report.ToByteArray());
            if (!enemy.IsMonster)
                RaiseDeeds(turn, own, report);
        }
    }

    public static void Send(Turn turn, Fighter fighter)
    {
        // Monsters have no reports, and neither has a fighter whose bouts were dropped because its
        // opponents were gone.
        if (fighter.Reports.Count == 0)
            return;

        var mail = new BattleMail { BattleReport = { fighter.Reports.Select(BattleReport.Parser.ParseFrom) } };
        // The end outweighs the single bouts: who won one and then fell has lost, while who won
        // one and broke off another has won.
        mail.Victor = fighter.Strength == 0 ? KBvtLose : mail.BattleReport.Any(report => report.Victor == KBvtWin) ? KBvtWin : KBvtDraw;
        // The first sample is there because Join adds one when the fighter enters.
        mail.TroopNumSample.Add(ToWire(fighter.Samples[0], KTroopSampleTypeBegin));
        // A sample of the current second is left out, since the end sample below stands for it.
        // With samples at 100, 101 and 102 and the time 102, the mail has begin 100, round 101 and
        // end 102.
        mail.TroopNumSample.Add(fighter.Samples.Skip(1).Where(sample => sample.Time < turn.Now)
            .Select(sample => ToWire(sample, KTroopSampleTypeRoundTime)));
        mail.TroopNumSample.Add(ToWire(new Sample(turn.Now, fighter.Strength), KTroopSampleTypeEnd));
        mail.TroopDelta.Add(fighter.Changes.Select(change => ToWire(turn, change)));
        // A player with several armies in the fighter gets one mail.
        foreach (var playerId in fighter.Armies.Select(army => army.PlayerId).Distinct())
            Post.Send(turn, turn.PlayerOf(playerId), MailType.KMailBattleReport, mail);
    }

    private static BRTroopSample ToWire(Sample sample, BRTroopSampleType type) =>
        new() { Time = sample.Time, RemainTroopNum = uint.CreateSaturating(sample.Strength), Type = type };

    /// <summary>
    /// A reason that is set decides the type. Otherwise the sign does, and a change of 0 counts as
    /// leaving.
    /// </summary>
    private static BRTroopDelta ToWire(Turn turn, StrengthChange change) => new()
    {
        Time = change.Time,
        TroopNumDelta = int.CreateSaturating(change.By),
        PlayerName = turn.PlayerOf(change.PlayerId).Name,
        Head = turn.PlayerOf(change.PlayerId).Head,
        Type = change.Reason != 0 ? change.Reason
            : change.By > 0 ? BRTroopDeltaType.KBrtroopDeltaTypeJoin : BRTroopDeltaType.KBrtroopDeltaTypeLeave,
    };

    /// <summary>Only fights between players count here. The armies of a side share its kills by their sizes.</summary>
    private static void RaiseDeeds(Turn turn, Fighter own, BattleReport report)
    {
        // Kills are the enemy's seriously wounded and dead of this bout. The slightly wounded do
        // not count, nor do troops whose type is above SoldierRules.Types.
        var kills = report.Entity2.Army.SelectMany(army => army.SeriousWoundTroops.Concat(army.DeadTroops)).ToAmounts()
            .Select(kind => (Row: turn.Tables.Get<TroopDefine>(kind.Id), kind.Count))
            .Where(kind => kind.Row.type <= SoldierRules.Types).ToList();
        // At least 1, so that a side without soldiers does not divide by zero.
        var total = Math.Max(1, report.Entity1.Army.Sum(SizeOf));
        foreach (var armies in report.Entity1.Army.GroupBy(army => turn.PlayerOf((long)army.PlayerId)))
        {
            // Once for each player and bout, however many armies the player has in it.
            turn.Raise(armies.Key, new Deed(DeedKind.Fought, Subject: (long)report.BattleType, Detail: (long)report.Victor));
            // Multiplied before the integer division, which rounds down: of 10 kills, a player
            // with 100 of 300 soldiers gets 10 * 100 / 300 = 3.
            foreach (var rank in kills.GroupBy(kind => kind.Row.rank))
                turn.Raise(armies.Key, new Deed(DeedKind.Killed, rank.Sum(kind => kind.Count) * armies.Sum(SizeOf) / total, rank.Key));
            foreach (var army in armies)
            {
                // Both heroes are credited with the army's full share; it is not halved between
                // them.
                foreach (var hero in new[] { army.Hero1, army.Hero2 })
                    Heroes.CountKills(turn, armies.Key, hero?.HeroId ?? 0, soldiers: kills.Sum(kind => kind.Count) * SizeOf(army) / total);
            }
        }

        static long SizeOf(BRArmyData army) => army.InitTroops.Sum(kind => kind.TroopUints);
    }

    /// <summary>The side as its own report shows it: with what the enemy has carried off.</summary>
    private static BREntity Robbed(BREntity own, BREntity enemy)
    {
        if (enemy.PlunderReward.Count == 0)
            return own;

        // The same object is the enemy's side in the other report. Added in place, the plunder
        // would show there too, and the second call of Robbed would hand the enemy its own plunder
        // back.
        var robbed = own.Clone();
        robbed.PlunderReward.Add(enemy.PlunderReward);
        return robbed;
    }

    private static BREntity SideOf(Turn turn, Fighter fighter, BoutSide side)
    {
        // The entity must still exist, which is why reports are closed before anybody leaves.
        var entity = turn.Find<Entity>(fighter.Id)!;
        var (type, record) = Combatant.Of(entity.Type)!.Identify(turn, entity);
        var leader = fighter.Armies[0];
        // The list keeps the order of fighter.Armies, because the keys of side.Plunder are indexes
        // into it.
        var armies = fighter.Armies.Select((_, number) => ArmyOf(turn, fighter, side, number)).ToList();
        // DamageScale is the losses of this bout per mille of the soldiers at its start: 50
        // slightly wounded, 30 seriously wounded and 20 dead of 400 give 250. Healed soldiers are
        // not subtracted.
        return new BREntity
        {
            Position = entity.PlaceAt(turn).ToWire(),
            Power = uint.CreateSaturating(armies.SelectMany(army => army.InitTroops).ToAmounts()
                .Sum(kind => kind.Count * turn.Tables.Get<TroopDefine>(kind.Id).power)),
            ExtraType = type,
            ExtraAny = Any.Pack(record),
            Hero1 = Taught(leader.Hero1, leader.Hero1Level),
            Hero2 = Taught(leader.Hero2, leader.Hero2Level),
            Army = { armies },
            Effect = new EffectData { Effect = { fighter.Bonuses.Select(bonus =>
                new EffectInfo { EffectId = (uint)bonus.Key, Value = bonus.Value }) } },
            KillReward = side.Loot.Values.Select(Goods.FromBytes).Aggregate(Goods.None, (sum, goods) => sum + goods).Merged().ToSet(),
            PlunderReward = { side.Plunder.Select(plunder => PlunderOf(armies[plunder.Key], Goods.FromBytes(plunder.Value))) },
            LeaderEntityId = (ulong)leader.EntityId,
            DamageScale = (uint)Math.Round(1000d * side.Tallies.Sum(tally => tally.Slight + tally.Serious + tally.Dead)
                / Math.Max(1, side.Tallies.Sum(tally => tally.Start))),
        };

        // In a report a hero's experience is what this battle has taught, and the level is the one that he has fought with.
        HeroInfo Taught(int heroId, int level)
        {
            var hero = HeroOf(turn, leader, heroId, level);
            (hero.HeroLv, hero.Exp) = ((uint)level, (ulong)side.Learned.GetValueOrDefault(heroId));
            return hero;
        }
    }

    /// <summary>
    /// A player's hero is read as it is now, and the given level is ignored. The level serves only
    /// where there is no player or the hero is not found; hero 0 then has no star, others one.
    /// </summary>
    public static HeroInfo HeroOf(Turn turn, Contingent army, int heroId, int level) =>
        (army.PlayerId == 0 ? null : Heroes.Find(turn, turn.PlayerOf(army.PlayerId), heroId)?.Read())
        ?? new HeroInfo { HeroId = (uint)heroId, HeroLv = (uint)level, Star = heroId == 0 ? 0 : 1u };

    private static BRArmyData ArmyOf(Turn turn, Fighter fighter, BoutSide side, int number)
    {
        var army = fighter.Armies[number];
        // Tallies go by a stack's index in the whole fighter, so the stacks are numbered before
        // they are filtered. The other way round, the second army would read the tallies of the
        // first.
        var stacks = fighter.Stacks.Index().Where(each => each.Item.Army == number)
            .Select(each => (Stack: each.Item, Tally: side.TallyOf(fighter, each.Index))).ToList();
        // CurrentTroops comes from the stacks and the rest from this bout's tallies, so they need
        // not add up: losses in a parallel bout lower only CurrentTroops.
        return new BRArmyData
        {
            Hero1 = new BRHeroSimple { HeroId = (uint)army.Hero1, HeroLevel = (uint)army.Hero1Level },
            Hero2 = new BRHeroSimple { HeroId = (uint)army.Hero2, HeroLevel = (uint)army.Hero2Level },
            InitTroops = { Count((_, tally) => tally.Start) },
            CurrentTroops = { Count((stack, _) => stack.Alive) },
            HealTroops = { Count((_, tally) => tally.Healed) },
            SlightWoundTroops = { Count((_, tally) => tally.Slight) },
            SeriousWoundTroops = { Count((_, tally) => tally.Serious) },
            DeadTroops = { Count((_, tally) => tally.Dead) },
            PlayerName = army.PlayerId == 0 ? "" : turn.PlayerOf(army.PlayerId).Name,
            PlayerId = (ulong)army.PlayerId,
            EntityId = (ulong)army.EntityId,
            IsInit = true,
            JoinId = (uint)number,
        };

        IEnumerable<TroopData> Count(Func<Stack, Tally, long> of) =>
            stacks.Select(each => new Amount(each.Stack.TroopId, of(each.Stack, each.Tally))).ToWire();
    }

    /// <summary>
    /// Only the Res part of the goods is shown; anything else in them is left out.
    /// </summary>
    private static BRResource PlunderOf(BRArmyData army, Goods goods) => new()
    {
        Hero1 = army.Hero1,
        Hero2 = army.Hero2,
        Resource = { goods.ToSet().Res },
        PlayerName = army.PlayerName,
        PlayerId = army.PlayerId,
        EntityId = army.EntityId,
    };
}
