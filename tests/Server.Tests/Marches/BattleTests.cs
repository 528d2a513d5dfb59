/*
 * Tests fights in two ways. Some build a Battle by hand, through Duel or the Muster methods, and
 * play Rounds on it until a side has fallen, which checks strength and losses without any
 * marching. The others send marches from the Lord's city, skip time until a battle begins or an
 * entity is gone, and then compare reports, stocks and the census of soldiers. The census runs
 * through them as a common rule: its sum shows that no soldier gets lost between march, hospital
 * and home.
 */
using static Protomsg.BattleVictoryType;
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

public sealed class BattleTests : MarchTest
{
    /// <summary>
    /// Barbarian is compared with the type of a row in Duel and also serves as the argument of
    /// Band; Poachers is the id of a row.
    /// </summary>
    private const int Barbarian = 1, Poachers = 3001;

    /// <summary>Barbarians of every level, forts, those whom players summon, and the enemies of the expedition.</summary>
    public static TheoryData<int> Bands => [.. new TableSet(ContentFolder.Find()).All<WorldBarbarianDefine>().Select(row => row.id)];

    /// <summary>
    /// Runs a turn at each read, so it shows the captain as he is at that moment.
    /// </summary>
    private HeroInfo CaptainNow => Server.Run(turn => Heroes.Find(turn, turn.PlayerOf(LordId), Captain)!.Read());

    [Theory]
    [MemberData(nameof(Bands))]
    public void The_march_window_tells_the_odds_as_they_are(int band)
    {
        var (row, config) = (Tables.Get<WorldBarbarianDefine>(band), Tables.Config);
        // The four thresholds are shares of the advised power in thousandths, which is why they
        // are divided by 1000 before Duel gets them.
        var (easy, good, even, hopeless) =
            (config.battleRecommend1, config.battleRecommend2, config.battleRecommend3, config.battleRecommend4);
        // Each entry gives a share of power and the range for what must be left of the march. At
        // the easy threshold 80 to 100 percent survive, at the hopeless one nobody. The even one
        // is tried 50 thousandths higher, where the march still has to win.
        foreach (var (share, least, most) in new[] { (easy, 0.8, 1), (good, 0.6, 0.8), (even + 50, 0.01, 0.7), (hopeless, 0, 0) })
        {
            var battle = Server.Run(turn => Duel(turn, row, share / 1000d));
            // The index of a battle is an entity id, not a position: Duel gives the march id 1 and
            // the band id 2.
            var sent = battle[1].Strength;
            // Ends as soon as either side has no strength left. The count of rounds stands in for
            // the time.
            while (battle.Fighters.TrueForAll(fighter => fighter.Strength > 0))
                new Round(Tables, battle, battle.Rounds).Play();

            Assert.InRange((double)battle[1].Strength / sent, least, most);
            if (share == easy)
                Assert.InRange(battle.Rounds, 10, 45);
        }
    }

    /// <summary>
    /// A bonus of 200 is in thousandths, so it makes a blow 1.2 times as strong where it applies
    /// and leaves the factor at 1 elsewhere. 507 counts against row 1005 but not for skills, 509
    /// against row 2001, and 901 is tried with a skill.
    /// </summary>
    [Theory]
    [InlineData(507, 1005, false, 1.2)]
    [InlineData(507, 1005, true, 1)]
    [InlineData(507, 2001, false, 1)]
    [InlineData(509, 1005, false, 1)]
    [InlineData(509, 2001, false, 1.2)]
    [InlineData(901, 2001, true, 1.2)]
    public void A_hunting_bonus_counts_against_its_own_prey(int bonus, int monster, bool isSkill, double factor)
    {
        var row = Tables.Get<WorldBarbarianDefine>(monster);
        var hunter = Server.Run(turn => Duel(turn, row, 1))[1];
        var prey = Server.Run(turn => new MonsterCombatant().Muster(turn, Barbarians.Add(turn, row, new MapPoint(100_000, 100_000))));
        // Measured before the bonus is set and with the same two fighters, so the bonus is the one
        // thing that differs.
        var plain = Blows.Felled(Tables, hunter, prey, isSkill);

        hunter.Bonuses[bonus] = 200;
        Assert.Equal(plain * factor, Blows.Felled(Tables, hunter, prey, isSkill), precision: 6);
    }

    [Fact]
    public void The_watch_tower_takes_a_tenth_of_the_blows_and_falls_last()
    {
        Gm(Lord, "build 8 11");
        var battle = Server.Run(turn =>
        {
            var city = new CityCombatant().Muster(turn, Castles.Of(turn, turn.PlayerOf(LordId)));
            // The band has to be strong enough to bring the whole city down, or the loops below
            // would not end.
            var band = MonsterCombatant.Muster(turn, 2, Tables.Get<WorldBarbarianDefine>(Barbarians.Bands + 25).monster_id);
            (band.Id, band.Type, band.TargetId) = (2, EntityType.KEntityTypeBarbarians, city.Id);
            // The fight is put together by hand, so ids, types and the target are set here before
            // the bout refers to them.
            city.Type = EntityType.KEntityTypeCastle;
            return new Battle { Fighters = [band, city], Bouts = [new Bout { Attacker = BoutSide.Of(band), Defender = BoutSide.Of(city) }] };
        });
        // This is a position in the list, where the city comes second, and not an entity id as in
        // battle[1].
        var city = battle.Fighters[1];
        var (crew, before) = (city.Stacks.Find(stack => stack.Posts > 0)!, city.Strength);

        new Round(Tables, battle, 1).Play();
        // For a loss of 507 the tenth is 50 in whole numbers, and the crew may have lost 48 to 52:
        // two either way allow for rounding.
        Assert.InRange(crew.Dead, ((before - city.Strength) / 10) - 2, ((before - city.Strength) / 10) + 2);

        // Runs until the city has no more strength than its crew, which means that the other
        // stacks are gone. The crew must still be alive then, and the second loop shows that it
        // can fall too.
        while (city.Strength > crew.Alive)
            new Round(Tables, battle, battle.Rounds).Play();
        Assert.True(crew.Alive > 0);
        while (city.Strength > 0)
            new Round(Tables, battle, battle.Rounds).Play();
    }

    [Fact]
    public void A_beaten_band_leaves_loot_experience_wounded_and_a_report_that_agrees_with_the_hospital()
    {
        Gm(Lord, "beaten 4");

        // Of the 810 for the band, the captain can take 400 before he needs another star.
        Server.Run(turn => Heroes.AddExperience(turn, turn.PlayerOf(LordId), Captain, 7_500));
        // The food is read before the attack, as the base for the loot.
        var (band, food) = (Band(5), PlayerOf(LordId).Food);
        var march = Attack(band, count: 2000);
        SkipUntil(() => Find(band) == null);

        var report = Assert.Single(Assert.Single(Reports(LordId)).BattleReport);
        var serious = report.Entity1.Army[0].SeriousWoundTroops.Sum(kind => kind.TroopUints);
        Assert.Equal(KBvtWin, report.Victor);
        // At most a tenth of the 2000 who marched may be seriously wounded, and at least one must
        // be, or the hospital would go untested.
        Assert.InRange(serious, 1, 200);
        // Compared before the march is home, so the loot has to be in the stock by the time the
        // band is gone.
        Assert.Equal(food + (long)report.Entity1.KillReward.Res.Single(good => good is { ResType: 1, SubType: 3 }).Value,
            PlayerOf(LordId).Food);
        Assert.Equal(5, Lord.Notice<MsgGS2CLMonsterDataNotice>().MonsterLv);
        // The report names the 400 that the captain could take, while his total counts the whole
        // 810: 7,500 + 810 = 8,310. A band counts as an NPC kill and not as an army.
        Assert.Equal((400ul, 8_310ul, 1ul, 0ul), (report.Entity1.Hero1.Exp, CaptainNow.ExpAll, CaptainNow.Kill.KillNpc, CaptainNow.Kill.KillArmy));

        SkipUntil(() => Find(march) == null);
        // The third number is the hospital: those whom the report calls seriously wounded are
        // there, and the rest are at home.
        Assert.Equal([Soldiers - serious, 0, serious, 0], Census(LordId));
    }

    [Fact]
    public void A_fight_cut_by_a_restart_ends_the_same()
    {
        Gm(Lord, "beaten 9");
        var band = Band(6);
        Attack(band, count: 2000);
        SkipUntil(() => Find(band)!.BattleId != 0);
        Skip(5);
        var battle = Server.Run(turn => Battles.Of(turn, turn.Find<Entity>(band)!)!);
        // Plays the fight to its end here, one round for each second from the present time, to
        // learn how many soldiers should survive it.
        for (var now = Server.Run(turn => turn.Now); battle[band].Strength > 0;)
            new Round(Tables, battle, ++now).Play();

        // Long enough for the fight to end while the server is down, so the rounds have to be made
        // up for after the start.
        Restart(downSeconds: 500);

        var army = Reports(LordId).Single().BattleReport[0].Entity1.Army[0];
        Assert.Equal(battle.Fighters.Single(fighter => !fighter.IsMonster).Strength, army.CurrentTroops.Single().TroopUints);
        Assert.Equal(Soldiers, Census(LordId).Sum());
    }

    [Fact]
    public void A_routed_march_takes_no_orders_and_the_band_recovers()
    {
        Gm(Lord, "beaten 9");
        var band = Band(10);
        // A hundred soldiers are far too few here, and the order to stay must not keep a beaten
        // march in the field.
        var march = Attack(band, count: 100, stays: true);
        SkipUntil(() => Find(march)!.Errand == KMarchCommandTargetForceMoveBack);

        Assert.Equal(ErrorCode.KEcmapMarchForceMoveBack, Command(1, Order(KMarchCommandTargetStation)));
        Assert.Equal((KBvtLose, 0), (Reports(LordId).Single().Victor, Find(band)!.BattleId));
        SkipUntil(() => Find(march) == null);
        Assert.Equal(Soldiers, Census(LordId).Sum());
    }

    [Fact]
    public void Several_marches_surround_their_target_and_those_told_to_stay_do()
    {
        Gm(Lord, "beaten 9");
        var band = Band(6);
        long[] marches = [Attack(band, stays: true), Attack(band, hero: 1002, stays: true), Attack(band, hero: 1003)];
        // Two points, start and end: each march goes straight to a place of its own beside the
        // band.
        Assert.All(marches, id => Assert.Equal(2, Find(id)!.Points.Length));
        SkipUntil(() => marches.All(id => Find(id)!.BattleId != 0));

        var places = Array.ConvertAll(marches, id => Find(id)!.Place);
        // Checks all three pairs, so that no two marches stand on the same spot.
        Assert.All([places[0].DistanceTo(places[1]), places[0].DistanceTo(places[2]), places[1].DistanceTo(places[2])], apart =>
            Assert.True(apart > 2000));
        // The marches share one battle, with a bout for each of them.
        Assert.Equal(3, Server.Run(turn => Battles.Of(turn, turn.Find<Entity>(band)!)!.Bouts.Count));

        // The third march was not told to stay and goes home, while the first two must be where
        // they fought.
        SkipUntil(() => Find(marches[2]) == null);
        Assert.Equal(places[..2], marches[..2].Select(id => Find(id)!.Place));
        Assert.Equal(3, Reports(LordId).Count(mail => mail.Victor == KBvtWin));
    }

    [Fact]
    public void Who_is_to_stay_camps_also_where_others_have_beaten_his_target()
    {
        var band = Band(1, x: 40);
        var (guard, hunter) = (Attack(band, stays: true), Attack(band, hero: 1002));
        var end = Find(guard)!.Points[^1];
        // Takes the band off the map without a fight, as if others had beaten it while both
        // marches are still on their way.
        Server.Run(turn =>
        {
            Wilds.Remove(turn, turn.Find<Entity>(band)!);
            return band;
        });

        SkipUntil(() => Find(hunter) == null && Find(guard)!.Path == null);
        // The guard camps at the end of the path it had been given, although nothing is left there
        // to fight.
        Assert.Equal((KMarchCommandTargetStation, end), (Find(guard)!.Errand, Find(guard)!.Place));
    }

    [Fact]
    public void A_march_that_walks_away_is_chased_and_is_safe_at_home()
    {
        var (rival, rivalId) = Settle(2);
        var home = Find(PlayerOf(rivalId).CastleEntityId)!.Place;
        // The prey stands 14,000 from its own city on the line towards the attacker, so it has
        // some way to flee when called back.
        var prey = Send(Order(KMarchCommandTargetPosition, place: home.Moved(14_000, home.AngleTo(City))), count: 3000, by: rival);
        var hunter = Attack(prey, count: 3000);
        rival.Ping();
        Assert.Equal((ulong)prey, rival.Notice<MsgGS2CLMapAddAlarmNotice>().Datas.TargetEntityId);
        SkipUntil(() => Find(hunter)!.BattleId != 0);

        rival.Ask<MsgGS2CLMarchCommandReply>(
            new MsgCL2GSMarchCommandRequest { MarchIndex = 1, Command = Order(KMarchCommandTargetMoveBack) });
        SkipUntil(() => Find(prey) == null);

        // Reaching home ends the fight without a winner.
        Assert.Equal(KBvtDraw, Assert.Single(Reports(rivalId)).Victor);
        // The fight began about 14,000 out, so a hunter this close to the city must have followed
        // his prey.
        Assert.InRange(Find(hunter)!.Place.DistanceTo(home), 0, 10_000);
        SkipUntil(() => Find(hunter) == null);
        Assert.Equal((Soldiers, Soldiers), (Census(LordId).Sum(), Census(rivalId).Sum()));
    }

    [Fact]
    public void A_beaten_city_burns_and_is_plundered_and_no_soldier_is_lost_count_of()
    {
        var (rival, rivalId) = Settle(2);
        rival.Ask<MsgGS2CLRemovePeaceShieldReply>(new MsgCL2GSRemovePeaceShieldRequest());
        Gm(rival, "give food 500000");
        Gm(Lord, "troops 10105 3000");
        // The sum of both stocks is taken, because plunder may move food but must neither create
        // nor destroy it.
        var (city, food) = (PlayerOf(rivalId).CastleEntityId, PlayerOf(LordId).Food + PlayerOf(rivalId).Food);
        var request = NewMarch(Order(KMarchCommandTargetBattle, city), 3000);
        request.Army.CurrentTroops[0].TroopId = 10105;
        var march = (long)Lord.Ask<MsgGS2CLCreateMarchReply>(request).March.EntityId;
        // Setting out against another city has cost the attacker his own shield.
        Assert.False(Server.Run(turn => Statuses.HasShield(turn, turn.PlayerOf(LordId))));

        SkipUntil(() => Find(city)!.BattleId != 0);
        Skip(1);
        // The archers arrive in the middle of the fight. The report must show them as a change of
        // 500, and the census must count them afterwards.
        Gm(rival, $"troops {Archers} 500");
        SkipUntil(() => Find(march) == null);

        var mail = Reports(rivalId).Single();
        var plunder = mail.BattleReport[0].Entity2.PlunderReward.Single().Resource.Single(good => good.SubType == 3).Value;
        Assert.Equal((KBvtLose, 500), (mail.Victor, mail.TroopDelta.Single().TroopNumDelta));
        Assert.InRange(plunder, 10_000ul, 36_000ul);
        Assert.Equal(food, PlayerOf(LordId).Food + PlayerOf(rivalId).Food);
        Assert.True(Server.Run(turn => Walls.Of(turn, turn.PlayerOf(rivalId)).BurnEndTime > turn.Now));
        Assert.Equal((Soldiers + 3000, Soldiers + 500), (Census(LordId).Sum(), Census(rivalId).Sum()));
        Assert.True(Server.Run(turn => Records.Of(turn, turn.PlayerOf(LordId)) is { Victories: 1, Kills: > 500 }));
        Assert.NotEqual(0ul, CaptainNow.Kill.KillArmy);
    }

    [Fact]
    public void A_summoned_monster_pays_by_mail_and_only_three_can_be_out()
    {
        Gm(Lord, "give 502120001 4");
        var replies = Enumerable.Range(0, 4)
            .Select(_ => Lord.Ask<MsgGS2CLSummonMonsterItemReply>(new MsgCL2GSSummonMonsterItemRequest { Id = 502120001 })).ToList();
        // There were four items for four attempts, so the last refusal comes from the limit of
        // three monsters and not from an empty bag.
        Assert.Equal([0, 0, 0, 5406], replies.Select(reply => reply.ErrorCode));

        var monster = (long)replies[0].EntityId;
        Attack(monster, count: 3000);
        SkipUntil(() => Find(monster) == null);

        var mail = Lord.Notices.OfType<MsgGS2CLMailNewNotice>()
            .Single(notice => notice.Mail.MailType == (uint)MailType.KMailKillSummon).Mail;
        // He fought alone, so the whole damage is his, and the goods are marked as already paid.
        Assert.Equal((100u, true), (mail.Content.Unpack<SummonContent>().PlayerRewards.Single().DamagePercent, mail.Ress.IsGet));
        // One monster has fallen and made room. The item is still there, so the refused attempt
        // did not use it up.
        Assert.Equal(0, Lord.Ask<MsgGS2CLSummonMonsterItemReply>(new MsgCL2GSSummonMonsterItemRequest { Id = 502120001 }).ErrorCode);
    }

    [Fact]
    public void Who_is_beaten_before_a_summoned_monster_falls_has_a_part_in_its_loot_all_the_same()
    {
        var (rival, rivalId) = Settle(2);
        var monster = Server.Run(turn => Barbarians.Add(turn, Tables.Get<WorldBarbarianDefine>(Poachers), Near(12, 0)).Id);
        // The Lord's larger march waits near the monster, so that it can step in once the rival's
        // small one is fighting.
        Send(Order(KMarchCommandTargetPosition, place: Near(8, 0)), count: 900);
        var first = Send(Order(KMarchCommandTargetBattle, monster), count: 150, by: rival);
        SkipUntil(() => Find(monster)!.BattleId != 0);
        Command(1, Order(KMarchCommandTargetBattle, monster));
        SkipUntil(() => Find(first)!.BattleId == 0);
        // The rival is out of the fight while the monster still stands, which is the case that
        // this test is about.
        Assert.NotNull(Find(monster));
        SkipUntil(() => Find(monster) == null);

        var shares = Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf(rivalId))).Single(mail => mail.Type == MailType.KMailKillSummon)
            .Read().Content.Unpack<SummonContent>().PlayerRewards;
        // The Lord, who did the greater part, comes first. Whole percentages still have to add up
        // to 100.
        Assert.Equal([(ulong)LordId, (ulong)rivalId], shares.Select(share => share.PlayerId));
        Assert.Equal(100, shares.Sum(share => share.DamagePercent));
        Assert.InRange(shares[1].DamagePercent, 5u, 45u);
    }

    [Fact]
    public void An_army_with_soldiers_whom_a_later_version_has_dropped_fights_on_and_comes_home()
    {
        const int Dropped = 10109;
        var band = Band(Barbarian);
        var march = Attack(band);
        SkipUntil(() => Find(band)!.BattleId != 0);
        Server.Run(turn =>
        {
            // The kind of soldier is written in two places, the march and the battle, and both
            // have to change or they would disagree.
            var (army, battle) = (turn.Find<March>(march)!, turn.Find<StoredBattle>(turn.Find<Entity>(band)!.BattleId)!);
            army.Army.InitTroops[0].TroopId = army.Army.CurrentTroops[0].TroopId = Dropped;
            battle.Battle[march].Stacks[0].TroopId = Dropped;
            turn.Save(battle);
            return turn.Save(army);
        });
        // The restart makes the server load the changed rows, as a later version would.
        Restart();

        // The old connection belongs to the server before the restart, and the helpers go through
        // Lord.
        Lord = Enter(1);
        SkipUntil(() => Find(march) == null);
        Assert.Null(Find(band));
        Assert.Equal(Soldiers, Census(LordId).Sum());
    }

    /// <summary>Three arms of the rank that a player has at that level, under a new hero.</summary>
    private Battle Duel(Turn turn, WorldBarbarianDefine row, double share)
    {
        // Barbarian levels 1 to 6 give rank 1, 7 to 13 rank 2, and level 25 gives 1 + 3 = 4. Other
        // bands name their rank themselves.
        var rank = row.type == Barbarian ? 1 + (row.level / 7) : row.armLevel;
        var kinds = Enumerable.Range(1, 3).Select(type => Tables.Get<TroopDefine>(SoldierRules.StandardId(type, rank)));
        // Each arm gets a third of the wanted power: with 9,000 advised, a share of 1 and a power
        // of 3 for each soldier, that is 1,000 of them. Fractions are cut off.
        var own = new Leaders(turn, turn.PlayerOf(LordId), 1002, 0)
            .Muster(1, kinds.Select(kind => new Amount(kind.id, (long)(row.powerAdvise * share / 3 / kind.power))));
        var band = MonsterCombatant.Muster(turn, 2, row.monster_id);
        (own.Id, own.Type, own.TargetId, band.Id, band.Type) = (1, EntityType.KEntityTypeMarch, 2, 2, EntityType.KEntityTypeBarbarians);
        return new Battle { Fighters = [own, band], Bouts = [new Bout { Attacker = BoutSide.Of(own), Defender = BoutSide.Of(band) }] };
    }
}
