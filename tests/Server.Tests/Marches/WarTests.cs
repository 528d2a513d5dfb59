/*
 * Plays out wars between alliances on a test server: rallies, sieges, alliance buildings,
 * gathering, passes, spying and caravans. The constructor settles the same parties for each test,
 * a lord and an ally in OAK and an enemy in FOE. A test sends requests as one of these callers,
 * moves the clock with Skip or SkipUntil, and then compares replies, notices, mails and stored
 * rows. Some states are set up directly, through Gm commands or inside a turn of Server.Run. The
 * steps hang on the clock, so a changed Skip shifts everything after it.
 */
using static Protomsg.ErrorCode;
using static Protomsg.MapBuildingStatus;
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

public sealed class WarTests : MarchTest
{
    /// <summary>
    /// These ids serve twice: as ConfigId in a construction request and as the key of a row of
    /// AllianceBuildingTypeDefine.
    /// </summary>
    private const int Fortress = 1, Flag = 3, FoodCentre = 8;

    /// <summary>
    /// The ally is player 2 and the enemy player 3, so Enter(2) in a test logs the ally in again
    /// and shows what he is told at login.
    /// </summary>
    private readonly Caller _ally, _enemy;
    private readonly long _allyId, _enemyId;

    public WarTests()
    {
        ((_ally, _allyId), (_enemy, _enemyId)) = (Settle(2), Settle(3));
        // The lord and his ally share OAK, but the ally lacks the lord's rights there: he may not
        // pull down a fortress. The enemy's 3000 extra soldiers have to be added wherever his men
        // are counted.
        Gm(Lord, "alliance OAK", "build 16 5", "build 17 5", "build 19 3", "depot 1000000");
        Gm(_ally, "alliance OAK", "build 16 5", "build 19 1");
        Gm(_enemy, "alliance FOE", "troops 10105 3000");
    }

    [Fact]
    public void A_rally_waits_for_latecomers_beats_a_fort_across_a_restart_and_shares_the_outcome()
    {
        // These 3000 come on top of the soldiers that each city starts with, hence Soldiers + 3000
        // in the count at the end.
        Gm(Lord, "troops 10105 3000");
        var fort = Fort();
        // A single army may not attack a fort. The same target is accepted as a rally in the next
        // step.
        Assert.Equal(KEcmapMarchInvalidTarget, Lord.CodeOf(NewMarch(Order(KMarchCommandTargetBattle, fort))));
        var rally = Rally(fort, troop: 10105);
        // The ally sets out 110 seconds after the call and is still on his way 15 seconds later,
        // when the gathering is over. The rally must then wait for his arrival instead of leaving
        // without him.
        Skip(110);
        Send(Order(KMarchCommandTargetJoinMarch, rally), count: 2000, by: _ally);
        // Another hero makes this a second army, so the refusal is about joining the same rally
        // twice and not about a hero who is already out.
        Assert.Equal(KEcmapReenforceRepeat, _ally.CodeOf(NewMarch(Order(KMarchCommandTargetJoinMarch, rally), hero: 1002)));
        Skip(15);
        Assert.Equal(GuildMarchStatus.KGuildMarchStatusWaitArrival, Lord.Notices.OfType<MsgGS2CLUpdateGuildMarchNotice>().Last()
            .Data.BaseData.Status);
        SkipUntil(() => Find(fort)!.BattleId != 0);
        // Once the fight has begun, a member can't pull his army out of the rally. MarchIndex 1 is
        // the ally's only march.
        Assert.Equal(KEcreenforceCanNotQuit,
            _ally.CodeOf(new MsgCL2GSMarchCommandRequest { MarchIndex = 1, Command = Order(KMarchCommandTargetMoveBack) }));
        Assert.Contains(_ally.Notices.OfType<MsgGS2CLEntityMovePathNotice>(), path => path.EntityId == (ulong)rally);
        Assert.Equal((ulong)rally, Assert.Single(Enter(2).Notice<MsgGS2CLGetGuildMarchListReply>().Datas).EntityId);

        // The server goes down in the middle of the fight. The 600 seconds must be made up for at
        // the start, since the checks below expect the fort beaten and everybody home without a
        // further Skip.
        Restart(downSeconds: 600);

        Assert.Empty(Logged);
        Assert.Equal([null, null], [Find(fort), Find(rally)]);
        Assert.All([LordId, _allyId], id => Assert.Equal(2, Reports(id).Single().BattleReport[0].Entity1.Army.Count));
        // The sums show that nobody got lost between battle, march and city. The ally has no extra
        // soldiers, so his sum is plain Soldiers although 2000 of them went along.
        Assert.Equal([Soldiers + 3000, 0, Soldiers, 0],
            [Census(LordId).Sum(), Census(LordId)[1], Census(_allyId).Sum(), Census(_allyId)[1]]);
        Assert.Single(Enter(2).Notice<MsgGS2CLGuildGiftInfoNotice>().Gift);
    }

    [Theory]
    [InlineData("alone")]
    [InlineData("called off")]
    [InlineData("target gone")]
    [InlineData("leader leaves")]
    public void A_rally_that_comes_to_nothing_sends_everybody_home_with_their_points(string cause)
    {
        var points = PlayerOf(LordId).ActionPoints;
        var fort = Fort();
        // A rally with wait 14 can still be called off after 3599 seconds in the next test. With
        // "target gone" the 320 seconds here are far too short to wait that out, so the loss of
        // the fort itself must send the army home.
        var rally = Rally(fort, wait: cause == "target gone" ? 14u : 11);
        if (cause != "alone")
            Send(Order(KMarchCommandTargetJoinMarch, rally), by: _ally);

        Skip(20);
        // For "alone" none of these branches runs: the rally fails just because nobody has joined
        // when its time is up.
        if (cause == "called off")
            Assert.Equal(default, Lord.CodeOf(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = (ulong)rally }));
        else if (cause == "target gone")
            Server.Run(turn => { Wilds.Remove(turn, turn.Find<Entity>(fort)!); return 0; });
        else if (cause == "leader leaves")
            Gm(Lord, "alliance leave");

        Skip(300);
        Assert.Empty(Logged);
        Assert.Null(Find(rally));
        // Without a fight all soldiers stand in the first place of the census again, and the other
        // places are empty.
        Assert.All([LordId, _allyId], id => Assert.Equal([Soldiers, 0, 0, 0], Census(id)));
        // Points may grow back while the armies are out, so there can be more than before but
        // never fewer.
        Assert.True(PlayerOf(LordId).ActionPoints >= points);
    }

    /// <summary>In an hour 120 points grow, as many as the rally costs, but not beyond 2000.</summary>
    [Theory]
    [InlineData(1000, 0, 1120)]
    [InlineData(1990, 0, 2000)]
    [InlineData(2050, 0, 2050)]
    [InlineData(2500, 0, 2500)]
    [InlineData(2000, -200, 1800)]
    [InlineData(2000, 500, 2500)]
    public void A_rally_that_is_called_off_leaves_the_points_that_there_would_be_without_it(long before, long meanwhile, long after)
    {
        // The command adds to what is there, so the difference is given to arrive at exactly the
        // wanted number.
        Gm(Lord, $"give ap {before - PlayerOf(LordId).ActionPoints}");
        var rally = Rally(Fort(), wait: 14);
        // With the 9 seconds below this makes 3599, a second short of the hour, so the last point
        // may not have grown yet. That is why the check allows one point less.
        Skip(3590);
        Gm(Lord, $"give ap {meanwhile}", "time +9");

        // Simply giving 120 back would be wrong. From 1990 the rally leaves 1870, the hour brings
        // 1990, and 120 more would make 2110, while without the rally growth would have stopped at
        // 2000. From 2050 it leaves 1930, which grows to 2000, and only 50 are due.
        Assert.Equal(default, Lord.CodeOf(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = (ulong)rally }));
        Assert.InRange(PlayerOf(LordId).ActionPoints, after - 1, after);
    }

    [Theory]
    [InlineData(2000)]
    [InlineData(2100)]
    public void Two_armies_that_come_home_together_bring_as_many_points_as_they_took(long points)
    {
        // At 2000 or more nothing would have grown without the armies, so the points at the end
        // must equal those at the start exactly, without a margin.
        Gm(Lord, $"give ap {points - PlayerOf(LordId).ActionPoints}", $"troops {Infantry} 1000");
        // The ally leads a rally himself here and gets the building that the constructor gives
        // only to the lord.
        Gm(_ally, "build 17 5");
        long[] forts = [Fort(), Fort(x: 20)];
        var own = Rally(forts[0], wait: 14);
        var allys = _ally.Ask<MsgGS2CLCreateGuildMarchReply>(new MsgCL2GSCreateGuildMarchRequest { WaitTimeIndex = 14,
            Command = Order(KMarchCommandTargetBattle, forts[1]), ArmyData = NewMarch(new()).Army }).GuildMarchEntityId;
        // The lord now has two armies out, the one that leads his own rally and this one in the
        // ally's, so one lord is paid back twice.
        Send(Order(KMarchCommandTargetJoinMarch, (long)allys), hero: 1002);
        // 3000 seconds let about 100 points grow back. Both refunds have to take account of this
        // growth, but it may be counted only once: otherwise the lord ends above or below his
        // start.
        Skip(3000);

        Assert.Equal(default, Lord.CodeOf(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = (ulong)own }));
        Assert.Equal(default, _ally.CodeOf(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = allys }));
        Assert.Equal(points, PlayerOf(LordId).ActionPoints);
    }

    /// <summary>
    /// Three armies pay, fight and turn back in any order, while points grow back. If others fight, a few of those may stay as well.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Armies_that_turn_back_leave_the_points_that_there_would_be_without_them(bool othersFight) => Server.Run(turn =>
    {
        // The fixed seed gives the same 300 games in each run, so a failure can be repeated.
        var (lord, dice) = (turn.PlayerOf(LordId), new Random(1));
        for (var game = 0; game < 300; game++)
        {
            // The history keeps growth and payments in the order in which they happened. The order
            // matters because growth is cut off at the limit, which depends on the points at that
            // moment.
            var (start, armies, history) = (dice.Next(1700, 2001), new List<March>(), new List<(March? Payer, long Grown, long Paid)>());
            (lord.ActionPoints, lord.ActionPointsTime) = (start, turn.Now);
            for (var step = 0; step < 12; step++)
            {
                // An id from 1 to 3 picks one of three slots. If it is empty an army sets out
                // whatever the deed is; only for an army that is already out does the deed count.
                var (deed, id, points) = (dice.Next(5), dice.Next(1, 4), dice.Next(1, 121));
                if (armies.Find(army => army.Id == id) is not { } same)
                {
                    ActionPoints.Spend(turn, lord, points);
                    armies.Add(turn.Save(new March { Id = id, PlayerId = LordId, Slot = id, RefundablePoints = points }));
                    history.Add((armies[^1], 0, points));
                }
                else if (deed == 0 && othersFight)
                {
                    // The points of an army that has fought are spent for good. Its payment
                    // therefore stays in the history, unlike that of an army that turns back.
                    ActionPoints.Keep(turn, same);
                    armies.Remove(same);
                    turn.Drop(same);
                }
                else if (deed == 1)
                {
                    TurnBack(same);
                }
                else
                {
                    // No time passes in this loop, so growth is made by dating the last update
                    // back. vitalityRecoveryTime is the time for one point in milliseconds: 10
                    // points set the clock back by ten times that, in seconds.
                    lord.ActionPointsTime = turn.Now - (points * Tables.Config.vitalityRecoveryTime / 1000);
                    ActionPoints.CatchUp(turn, lord);
                    history.Add((null, points, 0));
                }
            }

            // TurnBack removes from armies, and a list must not change while ForEach goes through
            // it, so this walks over a copy.
            armies.ToList().ForEach(TurnBack);
            // Replays what is left in the history as if the armies that came back had never left.
            // Growth fills up to the limit at most: with a limit of 2000, 1950 points and 80 grown
            // add 50, and points above the limit add nothing.
            var without = history.Aggregate((long)start, (points, each) =>
                points + Math.Clamp(Defaults.vitalitylimit - points, 0, each.Grown) - each.Paid);
            // If all armies turned back the result must match exactly. After a fight by others,
            // more may be left than the replay says, but not more than the limit.
            Assert.InRange(lord.ActionPoints, without, othersFight ? Defaults.vitalitylimit : without);

            void TurnBack(March army)
            {
                // Return needs the army's row for the amount to refund, so it comes before Drop.
                // The payment then leaves the history, since it has been undone.
                ActionPoints.Return(turn, army);
                armies.Remove(army);
                turn.Drop(army);
                history.RemoveAll(each => each.Payer == army);
            }
        }

        return 0;
    });

    [Fact]
    public void A_fort_whose_time_ends_waits_for_the_rally_that_gathers_against_it()
    {
        // With age 0.998 the fort has almost no time left. If it vanished while the rally gathers,
        // Find would give null below and the test would fail.
        var fort = Fort(age: 0.998);
        Send(Order(KMarchCommandTargetJoinMarch, Rally(fort)), by: _ally);
        SkipUntil(() => Find(fort)!.BattleId != 0);
    }

    [Fact]
    public void A_rally_is_followed_in_the_list_goes_where_its_target_has_moved_and_is_told_of_the_shield_that_sends_it_home()
    {
        const int Shield = 30_101;
        // A shield sends attackers home, as the end of this test shows, so the enemy's own has to
        // go before he can be attacked.
        _enemy.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var rally = Rally(PlayerOf(_enemyId).CastleEntityId);
        Send(Order(KMarchCommandTargetJoinMarch, rally), by: _ally);
        var moved = Near(-100, 0);
        // The city moves while the rally still gathers, so the rally must take its way from where
        // the target is at departure and not from where it was at the call.
        Server.Run(turn => Castles.Move(turn, turn.PlayerOf(_enemyId), moved));
        SkipUntil(() => Find(rally)!.Errand == KMarchCommandTargetBattle);
        // Five seconds on the way are enough for the position in the notice to differ from the
        // city where the rally gathered.
        Skip(5);
        _ally.CodeOf(new MsgCL2GSSetGuildWarStatusRequest { GuildWarStatus = true });
        var news = _ally.Notices.OfType<MsgGS2CLUpdateGuildMarchNotice>().Last().Data;
        Assert.NotEqual(City.ToWire(), news.CurPos);
        Assert.Equal(moved.ToWire(), news.TargetData.Position);

        Gm(_enemy, $"status {Shield}");
        SkipUntil(() => Find(rally) == null);

        // Leader and member both get the mail, and it names the enemy under whose shield the
        // attack ended.
        Assert.All([LordId, _allyId], id => Assert.Equal([PlayerOf(_enemyId).Name], LastMail<NormalMailContent>(id).Extras));
    }

    [Fact]
    public void An_attacker_is_told_of_the_shield_that_sends_him_home()
    {
        _enemy.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        // The same as for the rally, but a single army takes another way through the code and has
        // to write the mail as well.
        var attacker = Attack(PlayerOf(_enemyId).CastleEntityId);
        Gm(_enemy, "status 30101");
        SkipUntil(() => Find(attacker) == null);

        Assert.Equal([PlayerOf(_enemyId).Name], LastMail<NormalMailContent>(LordId).Extras);
    }

    [Fact]
    public void Who_is_to_stay_after_his_fight_goes_home_if_the_city_moves_while_he_is_on_his_way()
    {
        _enemy.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        // To stay normally means to camp after the fight. Here no fight takes place, so he must go
        // home; the test passes when the last wait ends.
        var attacker = Attack(PlayerOf(_enemyId).CastleEntityId, stays: true);
        Server.Run(turn => Castles.Move(turn, turn.PlayerOf(_enemyId), Near(-100, 0)));
        SkipUntil(() => Find(attacker) == null);
    }

    [Fact]
    public void Who_is_to_stay_after_his_fight_camps_when_a_faster_enemy_gets_away_into_a_city()
    {
        const int Cavalry = 10201, Siege = 10401;
        Gm(_ally, $"troops {Cavalry} 3000");
        Gm(_enemy, $"troops {Siege} 3000");
        var way = City.AngleTo(Find(PlayerOf(_allyId).CastleEntityId)!.Place);
        // The prey camps 25 units from the lord's city, in the direction of the ally's own. It is
        // cavalry and the hunter is siege, so it can outrun him once it flees.
        var prey = Out(_ally, Cavalry, Order(KMarchCommandTargetPosition, place: City.Moved(25_000, way)));
        // An army without a path has arrived. The hunter starts only then, so he meets a camp and
        // not a moving army.
        SkipUntil(() => Find(prey)!.Path == null);
        var hunter = Out(_enemy, Siege, Order(KMarchCommandTargetBattle, prey, stays: true));
        SkipUntil(() => Find(hunter)!.BattleId != 0);

        // Inside the lord's city the prey is no longer a target on the map, so the hunter loses it
        // without having won or lost.
        _ally.Ask<MsgGS2CLMarchCommandReply>(new MsgCL2GSMarchCommandRequest
            { MarchIndex = 1, Command = Order(KMarchCommandTargetJoinReenforce, PlayerOf(LordId).CastleEntityId) });
        // Waits for any change of errand and only then checks which one it is, so a wrong errand
        // shows up by its name.
        SkipUntil(() => Find(hunter)!.Errand != KMarchCommandTargetBattle);
        Assert.Equal(KMarchCommandTargetStation, Find(hunter)!.Errand);

        static long Out(Caller lord, int troop, MarchCommand command)
        {
            var request = NewMarch(command, 3000);
            // NewMarch fills in a default kind of troop, which is replaced here because the kinds
            // must differ in speed.
            request.Army.CurrentTroops[0].TroopId = (uint)troop;
            return (long)lord.Ask<MsgGS2CLCreateMarchReply>(request).March.EntityId;
        }
    }

    [Fact]
    public void An_ally_defends_the_city_and_leaves_in_the_middle_of_the_fight_with_nobody_lost_count_of()
    {
        var city = PlayerOf(LordId).CastleEntityId;
        var guard = Send(Order(KMarchCommandTargetJoinReenforce, city), count: 2000, by: _ally);
        Assert.Equal(KEcmapInvalidReenforceTarget, _enemy.CodeOf(NewMarch(Order(KMarchCommandTargetJoinReenforce, city))));
        // Gives the guard time to arrive. The history of the city then lists him with all his
        // 2000.
        Skip(200);
        Assert.Equal(2000u, Lord.Ask<MsgCL2GSQueryCastleReenforceHistoryReply>(new MsgCL2GSQueryCastleReenforceHistoryRequest())
            .Histories.Single().TroopNum);
        Lord.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var attacker = Send(Order(KMarchCommandTargetBattle, city), count: 3000, by: _enemy);
        SkipUntil(() => Find(city)!.BattleId != 0);
        // Some blows must have fallen before the ally leaves, or the check for his losses below
        // would find none.
        Skip(4);

        Gm(_ally, "alliance leave");
        SkipUntil(() => Find(guard) == null && Find(attacker) == null);

        // The guard has suffered in the fight, but he left in time: at most 500 of his 2000 are in
        // this place of the census.
        Assert.InRange(Census(_allyId)[2], 1, 500);
        // The sums stay as they were at the start, so nobody is counted twice or dropped when the
        // guard leaves a running battle.
        Assert.Equal([Soldiers, Soldiers, Soldiers + 3000], [Census(LordId).Sum(), Census(_allyId).Sum(), Census(_enemyId).Sum()]);
        Assert.Equal(2, Reports(_enemyId).Count);
    }

    [Fact]
    public void The_alliances_land_and_a_boost_in_the_middle_of_the_siege_help_its_defenders()
    {
        const int HomeGround = 208, OiledMail = 50_201;
        Gm(Lord, $"study {HomeGround} 1");
        // The fortress stands 20 units from the city, near enough for the city to lie on its land,
        // which the study needs to take effect.
        Raise(Fortress, City.Moved(20_000, 0));
        var city = PlayerOf(LordId).CastleEntityId;
        Lord.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var attacker = Send(Order(KMarchCommandTargetBattle, city), by: _enemy);
        SkipUntil(() => Find(city)!.BattleId != 0);

        var (defender, enemy) = Fighters();
        // Both values are taken before IsOnOwnLand is changed, as they are the measure for the
        // comparisons below.
        var (blow, taken) = (Blows.Felled(Tables, defender, enemy), Blows.Felled(Tables, enemy, defender));
        defender.IsOnOwnLand = false;
        // The same pair of fighters is compared with and without own land, so the ratio is the
        // effect of the land alone: 1 to 2 percent.
        Assert.InRange(blow / Blows.Felled(Tables, defender, enemy), 1.01, 1.02);

        // No Skip lies between the two measurements, so losses don't blur them. The fighters are
        // fetched again because the boost came after the first pair was read; it must take 8 to 10
        // percent off the enemy's blows.
        Gm(Lord, $"status {OiledMail}");
        (defender, enemy) = Fighters();
        Assert.InRange(Blows.Felled(Tables, enemy, defender) / taken, 0.9, 0.92);

        (Fighter Defender, Fighter Enemy) Fighters() =>
            Server.Run(turn => Battles.Of(turn, turn.Find<Entity>(city)!)! is var battle ? (battle[city], battle[attacker]) : default);
    }

    [Fact]
    public void Armies_raise_a_fortress_flags_must_touch_it_and_go_dark_without_it()
    {
        Gm(Lord, "members 1");
        var site = Near(0, -24);
        // OAK has no land yet, so a flag has nothing to touch. The fortress may be built on the
        // very same site.
        Assert.Equal(KEcguildBuildingNotNeighbor, Construct(Flag, site).Code);
        var fortress = Construct(Fortress, site).Id;
        // PhaseEnd is set only when builders are at work. Until then there is no end to compare
        // with.
        SkipUntil(() => BuildingOf(fortress)!.PhaseEnd > 0);
        var alone = BuildingOf(fortress)!.PhaseEnd;
        Send(Order(KMarchCommandTargetJoinReenforce, fortress), by: _ally);
        Skip(200);
        // The ally's army shortens the work by more than 3000 seconds. Skipping to the end
        // foretold for the lord alone is thus surely enough.
        Assert.True(BuildingOf(fortress)!.PhaseEnd < alone - 3000);
        Skip(alone - Server.Run(turn => turn.Now));
        Assert.Equal((KMapBuildingStatusNormal, 81), (BuildingOf(fortress)!.Status, CellsOf(fortress)));
        var finished = LastMail<GuildBuildingFinishContent>(_allyId);
        Assert.Equal((PlayerOf(LordId).Name, true), (finished.Player.PlayerName, finished.Ress.Res.Count > 0));

        var flag = Construct(Flag, site.Moved(36_000, 0), hero: 1002).Id;
        Skip(3000);
        // The flag holds 20 cells beside the fortress and 25 once that is gone: the five others
        // belonged to the fortress and pass to the flag, even though it is no longer active.
        Assert.Equal((true, 20), (BuildingOf(flag)!.IsActive, CellsOf(flag)));
        Assert.Equal(KEcguildNoPermission, _ally.CodeOf(new MsgCL2GSGuildBuildingRemoveRequest { EntityId = (ulong)fortress }));
        Assert.Equal(default, Lord.CodeOf(new MsgCL2GSGuildBuildingRemoveRequest { EntityId = (ulong)fortress }));

        Assert.Equal((false, 25, 0), (BuildingOf(flag)!.IsActive, CellsOf(flag), CellsOf(fortress)));
        Assert.Empty(Logged);
    }

    [Theory]
    [InlineData("sent home")]
    [InlineData("pulled down")]
    [InlineData("leaves")]
    [InlineData("beaten")]
    public void A_builder_is_paid_once_for_his_time_however_his_stay_ends(string end)
    {
        // Found only lays the site and leaves it unfinished, unlike Raise, so that there is work
        // for the builder.
        var site = Server.Run(turn => Construction.Found(turn, turn.PlayerOf(LordId).AllianceId, Tables.Get<AllianceBuildingTypeDefine>(Flag),
            Near(20, -20)).Id);
        var builder = Send(Order(KMarchCommandTargetJoinReenforce, site), by: _ally);
        SkipUntil(() => BuildingOf(site)!.Rate > 0);
        var arrival = Server.Run(turn => turn.Find<March>(builder)!.ArrivedAt);
        Skip(300);
        if (end == "sent home")
            Assert.Equal(default, _ally.CodeOf(new MsgCL2GSMarchCommandRequest { MarchIndex = 1, Command = Order(KMarchCommandTargetMoveBack) }));
        else if (end == "pulled down")
            Assert.Equal(default, Lord.CodeOf(new MsgCL2GSGuildBuildingRemoveRequest { EntityId = (ulong)site }));
        else if (end == "leaves")
            Gm(_ally, "alliance leave");
        else
            Send(Order(KMarchCommandTargetBattle, site), count: 3000, by: _enemy);

        // HostId becomes 0 when he leaves the site, while his march still exists on its way home.
        // At this moment he has to be paid, whichever of the four ends it was.
        SkipUntil(() => Server.Run(turn => turn.Find<March>(builder)!.HostId) == 0);
        var merit = AllianceRules.BuildersMerit(1000, Server.Run(turn => turn.Now) - arrival);
        // The second value makes sure that the merit is worth comparing, since two zeros would
        // match as well.
        Assert.Equal((merit, true), (PlayerOf(_allyId).Merit, merit > 60));
        SkipUntil(() => Find(builder) == null);
        // Checked again when he is home, because a second payment on arrival would only show here.
        Assert.Equal(merit, PlayerOf(_allyId).Merit);
    }

    [Fact]
    public void A_builder_who_has_lost_men_in_a_fight_is_paid_for_the_time_before_by_all_of_them()
    {
        var site = Server.Run(turn => Construction.Found(turn, turn.PlayerOf(LordId).AllianceId, Tables.Get<AllianceBuildingTypeDefine>(Flag),
            Near(20, -20)).Id);
        var builder = Send(Order(KMarchCommandTargetJoinReenforce, site), by: _ally);
        SkipUntil(() => BuildingOf(site)!.Rate > 0);
        var arrival = Server.Run(turn => turn.Now);
        Skip(300);
        var raid = Send(Order(KMarchCommandTargetBattle, site), count: 500, by: _enemy);
        // The raid of 500 is beaten by the 1000 builders, who stay on the site with some losses.
        SkipUntil(() => Find(raid)!.Errand == KMarchCommandTargetForceMoveBack);

        // The reckoning is with 1000 men although fewer are left: the time up to the fight is
        // settled at their old strength before the losses count.
        var merit = AllianceRules.BuildersMerit(1000, Server.Run(turn => turn.Now) - arrival);
        Assert.InRange(Server.Run(turn => turn.Find<March>(builder)!.Strength), 1, 950);
        Assert.Equal(merit, PlayerOf(_allyId).Merit);
        Skip(100);
        Gm(_ally, "alliance leave");
        // The next 100 seconds are paid separately, by the men who are left, and are added to the
        // merit from before.
        Assert.InRange(PlayerOf(_allyId).Merit, merit + 10, merit + 20);
    }

    [Fact]
    public void A_beaten_flag_burns_is_put_out_and_falls_when_it_is_not()
    {
        var flag = Raise(Flag, Near(20, -20));
        Burn();
        Skip(1000);
        // Putting out the fire must also bring the flag back to normal in time, which the next
        // 1000 seconds show.
        Assert.Equal(default,
            Lord.CodeOf(new MsgCL2GSOutfireRequest { EntityId = (ulong)flag, Outfire = OutfireType.KOutfireTypeIntegral }));
        Skip(1000);
        Assert.Equal(KMapBuildingStatusNormal, BuildingOf(flag)!.Status);

        Burn();
        Skip(3300);
        // The second attack hits a flag that still burns. The fire must go on through the restart
        // as well until the flag falls.
        Burn();
        Restart(downSeconds: 600);
        // The restart cut the old connection, so the lord enters again to receive the news of the
        // fall.
        Lord = Enter(1);
        Skip(3000);
        Assert.Equal((null, 0), (Find(flag), CellsOf(flag)));
        var news = Lord.Notice<MsgGS2CLMagicLampNotice>().Content.Unpack<MagicLampGuildBuildingOccupiedContent>();
        Assert.Equal(Server.Run(turn => (Alliances.Of(turn, turn.PlayerOf(_enemyId))!.Name, Alliances.Of(turn, turn.PlayerOf(LordId))!.Name)),
            (news.GuildName, news.BeAttackGuildName));

        void Burn()
        {
            var march = Send(Order(KMarchCommandTargetBattle, flag), by: _enemy);
            SkipUntil(() => Find(flag)!.BattleId != 0);
            // The fight is not stored in Status but only shown in the data sent to players: a
            // normal flag appears as in battle, a burning one goes on appearing as burning.
            Assert.Equal(BuildingOf(flag)!.Status == KMapBuildingStatusNormal ? KMapBuildingStatusBattle : BuildingOf(flag)!.Status,
                Server.Run(turn => turn.Find<Stronghold>(flag)!.ToData(turn)).BuildingStatus);
            SkipUntil(() => Find(march)!.Errand == KMarchCommandTargetMoveBack);
            Assert.Equal(KMapBuildingStatusBurn, BuildingOf(flag)!.Status);
            Assert.Equal("FOE", LastMail<GuildBuildingBeAttackedContent>(LordId).Player.Guild.GuildShortName);
            Skip(200);
        }
    }

    [Fact]
    public void Members_gather_together_in_a_resource_centre()
    {
        var (centre, food) = (Raise(FoodCentre, Near(20, -20)), PlayerOf(_allyId).Food);
        Gm(_ally, "townhall 5");
        // The level of the townhall decides who may gather here: 5 is too low, 11 is enough.
        Assert.Equal(KEccityLowCastleLevel, _ally.CodeOf(NewMarch(Order(KMarchCommandTargetCollect, centre))));
        Gm(_ally, "townhall 11");
        Send(Order(KMarchCommandTargetCollect, centre));
        Send(Order(KMarchCommandTargetCollect, centre), by: _ally);
        Assert.Equal(KEcmapMarchInvalidTarget, _enemy.CodeOf(NewMarch(Order(KMarchCommandTargetCollect, centre))));
        Skip(2000);

        // Each of the two gathers 8000 in the 2000 seconds, and the centre loses the sum of both,
        // 16,000 of its 2,000,000.
        Assert.Equal((food + 8000, 2_000_000 - 16_000), (PlayerOf(_allyId).Food, BuildingOf(centre)!.Amount));
    }

    [Fact]
    public void A_pass_opens_with_time_and_lets_through_only_its_holders()
    {
        // Gates come from the land and passes from the tables, without an id in common, so they
        // are matched by distance: first the gate nearest to the city, then the pass nearest to
        // that gate.
        var gate = Server.Run(turn =>
            Land.Of(turn).Ways.Gates.MinBy(each => System.Numerics.Vector2.Distance(each.Middle, Land.UnitsOf(City))))!;
        var row = Tables.All<PassDefine>()
            .MinBy(pass => Server.Run(turn => Landmarks.PlaceOf(turn, pass.id)).DistanceTo(Point(gate.Middle)))!;
        // The two places lie 25 units before and behind the gate, so the way between them leads
        // through it.
        var (near, beyond) = (Point(gate.Middle + (gate.Through * 25)), Point(gate.Middle - (gate.Through * 25)));
        Server.Run(turn => turn.Save(new Entity { Id = row.id, ConfigId = row.id, Level = row.level, Type = EntityType.KEntityTypePass,
            Place = Landmarks.PlaceOf(turn, row.id) }));
        Server.Run(turn => Castles.Move(turn, turn.PlayerOf(LordId), near));
        Gm(Lord, "troops 10105 60000", "townhall 25", "hero 1001 50 5");
        var attack = NewMarch(Order(KMarchCommandTargetBattle, row.id), 40_000);
        attack.Army.CurrentTroops[0].TroopId = 10105;
        // The same request is sent three times. The first two are refused for different reasons,
        // first the time and then the missing land, and must leave the army at home for the third.
        Assert.Equal(KEcpassNotOpenLevel, Lord.CodeOf(attack));
        Assert.Equal(KEcmapStateNotConnected, Lord.CodeOf(NewMarch(Order(KMarchCommandTargetPosition, place: beyond))));

        Skip(row.initProtectTime);
        Assert.Equal(KEcguildBuildingNotNeighborBeAttacked, Lord.CodeOf(attack));
        Gm(Lord, $"land {row.id}");
        Assert.Equal(default, Lord.CodeOf(attack));
        // The victor moves into the pass, so one army inside means that it is taken.
        SkipUntil(() => Server.Run(turn => Hosts.Inside(turn, turn.Find<Entity>(row.id)!).Count) == 1);

        Assert.Equal((ulong)row.id, LastMail<PassFirstCaptureRewardContent>(_allyId).PassId);
        Assert.Equal(KEctempleInProtect, _enemy.CodeOf(NewMarch(Order(KMarchCommandTargetBattle, row.id))));
        // The place beyond that could not be reached before is open now. The other hero is needed
        // because the first is in the pass.
        Assert.Equal(default, Lord.CodeOf(NewMarch(Order(KMarchCommandTargetPosition, place: beyond), hero: 1002)));
        Assert.Single(Enter(2).Notice<MsgGS2CLGuildTempleAndPassReply>().PassDatas);

        static MapPoint Point(System.Numerics.Vector2 units) => new((long)(units.X * 1000), (long)(units.Y * 1000));
    }

    [Fact]
    public void A_spy_sees_the_rally_that_gathers_in_a_city_and_the_alliance_hears_who_has_spied_on_its_flag()
    {
        Lord.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        Gm(_enemy, "build 28 12");
        Rally(Fort());
        // The rally has to be called before the spy goes out, since he reports what he finds in
        // the city on his arrival.
        Spy(PlayerOf(LordId).CastleEntityId);
        var city = LastMail<ScoutMailContent>(_enemyId).Extra.Unpack<ScoutExtraCastle>();
        Assert.Equal(3000u, Assert.Single(city.GuildMarch.Troops).TroopUints);

        Spy(Raise(Flag, Near(20, -20)));
        // The mail is read from the ally, who did not raise the flag, to show that it goes to the
        // alliance and not just to the lord.
        Assert.Equal(PlayerOf(_enemyId).Name, LastMail<ScoutCommonContent>(_allyId).Owner.PlayerName);

        void Spy(long target)
        {
            Assert.Equal(default, _enemy.CodeOf(new MsgCL2GSScoutRequest { ScoutIndex = 1,
                Command = new() { TargetType = ScoutCommandTarget.KScoutCommandTargetDoScout, TargetId = (ulong)target } }));
            // Lets the scout arrive and come back, as the second call sends the same scout again.
            Skip(60);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_caravan_delivers_less_the_tax_or_brings_everything_back(bool isRecalled)
    {
        Gm(Lord, "give food 10000");
        var (own, others) = (PlayerOf(LordId).Food, PlayerOf(_allyId).Food);
        // The tax has to be stated correctly by the sender. Of 10,000 it is 2800, which leaves
        // 7200 to deliver.
        Assert.Equal(KEcgeneralInvalidParameter, Lord.CodeOf(Cart(10_000, tax: 0)));
        Assert.Equal(default, Lord.CodeOf(Cart(7200, tax: 2800)));
        Skip(5);
        if (isRecalled)
            Lord.CodeOf(new MsgCL2GSTransportRequest { TransportIndex = 1,
                Command = new() { CommandType = TransportCommandType.KTransportCommandTypeMoveBack } });

        Skip(200);
        // A recalled caravan brings back the tax too, so both stocks are as before. Otherwise the
        // lord pays the full 10,000 and the ally gets 7200.
        Assert.Equal(isRecalled ? (own, others) : (own - 10_000, others + 7200), (PlayerOf(LordId).Food, PlayerOf(_allyId).Food));

        MsgCL2GSTransportRequest Cart(ulong value, ulong tax) => new()
        {
            TransportIndex = 1,
            Command = new TransportCommand
            {
                CommandType = TransportCommandType.KTransportCommandTypeGuild,
                TargetId = (ulong)_allyId,
                CommandPackage = new() { GuildPackage = new() { ResourceSet = { new TransportResource { ResType = 1, SubType = 3,
                    Value = value, Tax = tax } } } },
            },
        };
    }

    /// <summary>
    /// Goes through the lord's real request, with an army that does the work, and hands out the
    /// code as well, so that refusals can be tested. The march serves only for its army; its
    /// command stays empty.
    /// </summary>
    private (ErrorCode Code, long Id) Construct(int type, MapPoint place, uint hero = Captain)
    {
        var reply = Lord.Ask<MsgGS2CLConstructGuildBuildingReply>(new MsgCL2GSConstructGuildBuildingRequest { ConfigId = type,
            Position = place.ToWire(), ArmyData = NewMarch(new(), hero: hero).Army });
        return ((ErrorCode)reply.ErrorCode, (long)reply.BuildId);
    }

    /// <summary>
    /// Different values of x keep several forts of one test apart.
    /// </summary>
    private long Fort(double x = 0, double age = 0) => Server.Run(turn =>
        Barbarians.Add(turn, Tables.Get<WorldBarbarianDefine>(Barbarians.Forts + 1), Near(x, -20), age).Id);

    /// <summary>
    /// Founds and finishes in one turn, so that tests about the later life of a building need
    /// neither builders nor time.
    /// </summary>
    private long Raise(int type, MapPoint place) => Server.Run(turn =>
    {
        var building = Construction.Found(turn, turn.PlayerOf(LordId).AllianceId, Tables.Get<AllianceBuildingTypeDefine>(type), place);
        Construction.Finish(turn, building);
        return building.Id;
    });

    /// <summary>The newest with a body of this class.</summary>
    private T LastMail<T>(long playerId)
        where T : Google.Protobuf.IMessage, new() => Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf(playerId)))
        .Select(mail => mail.Read().Content).Last(body => body.Is(new T().Descriptor)).Unpack<T>();

    private Stronghold? BuildingOf(long id) => Server.Run(turn => turn.Find<Stronghold>(id));

    /// <summary>
    /// Only the id is passed on, in a blank row, so the cells can be counted even after the
    /// building is gone.
    /// </summary>
    private int CellsOf(long id) => Server.Run(turn => Territory.CellsOf(turn, new Stronghold { Id = id }).Count());
}
