/*
 * Breaks off fights in many ways and checks that each army is set free and no soldier is lost from
 * the count or counted twice. The base class settles Lord first; the constructor then adds an ally
 * in the same alliance and an enemy outside it. Most tests bring about a fight, wait until
 * BattleId is no longer 0, interrupt it, and then wait for the marches to vanish, which means that
 * they are home. An army caught in a fight without an opponent would make SkipUntil fail after 600
 * seconds.
 */
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

/// <summary>Whoever leaves a fight, in whichever way, leaves nobody behind in it.</summary>
public sealed class PartingTests : MarchTest
{
    private const int WarFeverOfHall11 = 20102;

    private readonly Caller _ally, _enemy;
    private readonly long _allyId, _enemyId;

    public PartingTests()
    {
        ((_ally, _allyId), (_enemy, _enemyId)) = (Settle(2), Settle(3));
        // The lord's alliance comes before the ally's command, which names the same tag and so
        // brings both together. The enemy stays out of it.
        Gm(Lord, "alliance OAK", "build 16 5", "build 17 5", "build 19 3");
        Gm(_ally, "alliance OAK", "build 16 5");
    }

    [Theory]
    [InlineData("called off")]
    [InlineData("ally leaves")]
    [InlineData("leader's city moves")]
    public void Who_attacks_a_rally_gets_home_whatever_becomes_of_it(string end)
    {
        // 50,000 away, far enough for the enemy to catch the rally before it reaches the fort.
        var fort = Server.Run(turn => Barbarians.Add(turn, Tables.Get<WorldBarbarianDefine>(Barbarians.Forts + 1), Near(0, -50)).Id);
        var rally = Rally(fort);
        Send(Order(KMarchCommandTargetJoinMarch, rally), by: _ally);
        // The rally has no path while it gathers, so this waits until it has set out.
        SkipUntil(() => Find(rally)!.Path != null);
        var attacker = Send(Order(KMarchCommandTargetBattle, rally), count: 3000, by: _enemy);
        SkipUntil(() => Find(rally)?.BattleId != 0);
        Skip(2);

        // Three ways for a rally to end in the midst of a fight: its leader disbands it, a member
        // leaves the alliance, or the leader's city is moved from under it.
        if (end == "called off")
            Assert.Equal(default, Lord.CodeOf(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = (ulong)rally }));
        else if (end == "ally leaves")
            Gm(_ally, "alliance leave");
        else
            Server.Run(turn => Castles.Displace(turn, turn.PlayerOf(LordId)));

        // Besides the two entities, the second number of Census must be 0 for both allies, so that
        // none of their soldiers is still on the road.
        SkipUntil(() => Find(attacker) == null && Find(rally) == null && Census(LordId)[1] + Census(_allyId)[1] == 0);
        // The sum takes in the wounded and the dead, so it is 3000 for each whatever the fight has
        // cost; any other number means soldiers lost or doubled.
        Assert.Equal([Soldiers, Soldiers, Soldiers], [Census(LordId).Sum(), Census(_allyId).Sum(), Census(_enemyId).Sum()]);
    }

    [Fact]
    public void A_march_that_gets_home_while_its_attacker_stands_there_leaves_him_free()
    {
        var prey = Send(Order(KMarchCommandTargetPosition, place: Near(8, 0)), count: 3000);
        Skip(20);
        var hunter = Send(Order(KMarchCommandTargetBattle, prey), count: 3000, by: _enemy);
        SkipUntil(() => Find(hunter)!.BattleId != 0);

        Assert.Equal(default, Command(1, Order(KMarchCommandTargetMoveBack)));
        SkipUntil(() => Find(prey) == null);
        // The prey is gone by now. A hunter still bound to its battle would never come home, and
        // this wait would fail.
        SkipUntil(() => Find(hunter) == null);

        Assert.Equal([Soldiers, Soldiers], [Census(LordId).Sum(), Census(_enemyId).Sum()]);
    }

    [Fact]
    public void A_reinforcement_that_is_attacked_on_its_way_fights_in_one_place()
    {
        var city = PlayerOf(LordId).CastleEntityId;
        Lord.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        // Makes 6000 in all, enough for two marches of 3000 at once.
        Gm(_enemy, $"troops {Infantry} 3000");
        var siege = Send(Order(KMarchCommandTargetBattle, city), count: 3000, by: _enemy);
        SkipUntil(() => Find(city)!.BattleId != 0);
        var guard = Send(Order(KMarchCommandTargetJoinReenforce, city), count: 2000, by: _ally);
        var second = Send(Order(KMarchCommandTargetBattle, guard), count: 3000, hero: 1002, by: _enemy);
        // Ends when the guard has gone, is in a fight or has arrived; it goes on only while the
        // guard travels undisturbed.
        SkipUntil(() => Find(guard) is not { BattleId: 0, Path: not null });
        // A guard that survives stays in the city as a reinforcement, so that errand counts as
        // settled just like having gone.
        SkipUntil(() => new[] { siege, second, guard }.All(id => Find(id) is null or { Errand: KMarchCommandTargetJoinReenforce })
            && Find(city)!.BattleId == 0);

        Assert.Equal([Soldiers, Soldiers, Soldiers + 3000], [Census(LordId).Sum(), Census(_allyId).Sum(), Census(_enemyId).Sum()]);
    }

    [Fact]
    public void Allies_do_not_travel_with_a_city_that_moves_and_its_besiegers_do_not_follow()
    {
        var city = PlayerOf(LordId).CastleEntityId;
        var guard = Send(Order(KMarchCommandTargetJoinReenforce, city), count: 1000, by: _ally);
        SkipUntil(() => Find(guard)!.Path == null);
        Lord.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var siege = Send(Order(KMarchCommandTargetBattle, city), count: 3000, by: _enemy);
        SkipUntil(() => Find(city)!.BattleId != 0);

        // City still holds the old place, so this is the distance moved, at least 20,000.
        Assert.InRange(Server.Run(turn => Castles.Displace(turn, turn.PlayerOf(LordId))).DistanceTo(City), 20_000, long.MaxValue);

        // No time has passed since the move, so both must have been turned homeward and freed from
        // the battle by the move itself.
        Assert.All([guard, siege], id => Assert.Equal((KMarchCommandTargetMoveBack, 0), (Find(id)!.Errand, Find(id)!.BattleId)));
        // Still within 10,000 of the old place: neither was carried along to the new one.
        Assert.All([guard, siege], id => Assert.InRange(Find(id)!.Place.DistanceTo(City), 0, 10_000));
    }

    [Fact]
    public void A_siege_never_raises_the_power_of_the_besieged_and_a_captain_who_marches_out_leads_no_more_inside()
    {
        var city = PlayerOf(LordId).CastleEntityId;
        Gm(Lord, "garrison 1001 1002");
        Lord.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var siege = Send(Order(KMarchCommandTargetBattle, city), count: 2000, by: _enemy);
        SkipUntil(() => Find(city)!.BattleId != 0);
        // The captain, 1001, leads these ten men out and so leaves the garrison. Hero 1002 must
        // then move up to first place, with nobody second.
        Send(Order(KMarchCommandTargetPosition, place: Near(0, 12)), count: 10);
        Skip(2);
        var inside = Server.Run(turn => Battles.Of(turn, turn.Find<Entity>(city)!)![city].Armies[0]);
        Assert.Equal((1002, 0), (inside.Hero1, inside.Hero2));

        var power = PlayerOf(LordId).Power;
        // The wait serves as a probe: each second the power may be at most what it was the second
        // before, and at least 1, until the besieger is home.
        SkipUntil(() =>
        {
            var now = PlayerOf(LordId).Power;
            Assert.InRange(now, 1, power);
            power = now;
            return Find(siege) == null;
        });
    }

    [Fact]
    public void A_gatherer_who_has_lost_soldiers_takes_no_more_than_the_rest_can_carry()
    {
        var farm = Farm();
        var gatherer = Send(Order(KMarchCommandTargetCollect, farm), count: 500);
        SkipUntil(() => Find(gatherer)!.Path == null);
        var robber = Send(Order(KMarchCommandTargetBattle, gatherer), count: 300, by: _enemy);
        SkipUntil(() => Find(gatherer)!.BattleId != 0);
        SkipUntil(() => Find(gatherer)!.BattleId == 0);

        // Most must follow the losses. With 400 of the 500 left, it is 400 times the capacity of
        // one soldier.
        var (left, most) = Server.Run(turn => (turn.Find<March>(gatherer)!.Strength, turn.Find<Gatherer>(gatherer)!.Most));
        // The upper limit of 499 makes sure that the gatherer has lost somebody; without losses
        // the next check would prove nothing.
        Assert.InRange(left, 100, 499);
        Assert.Equal(left * Tables.Get<TroopDefine>(Infantry).capacity, most);
        SkipUntil(() => Find(robber) == null);
    }

    [Fact]
    public void Attacking_again_what_one_fights_already_begins_nothing_anew()
    {
        // A band of level 6 would otherwise be above what the lord may attack.
        Gm(Lord, "beaten 9");
        var band = Band(6);
        var march = Attack(band, count: 2000);
        SkipUntil(() => Find(band)!.BattleId != 0);
        Skip(3);
        var before = Strength();

        // Repeats the attack on the same band, but now with the wish to stay. The fight goes on as
        // it was, and only what happens afterwards changes: the march stands still at the end
        // instead of going home.
        Assert.Equal(default, Command(1, Order(KMarchCommandTargetBattle, band, stays: true)));

        Assert.Equal(before, Strength());
        SkipUntil(() => Find(band) == null);
        Assert.Equal(MarchCommandStatus.KMarchCommandStatusStation, Server.Run(turn => turn.Find<March>(march)!.Status));

        long Strength() => Server.Run(turn => Battles.Of(turn, turn.Find<Entity>(band)!)![band].Strength);
    }

    [Fact]
    public void Who_joins_his_enemies_is_left_in_peace_and_leaves_them_in_peace()
    {
        var city = PlayerOf(_enemyId).CastleEntityId;
        _enemy.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var camp = Send(Order(KMarchCommandTargetPosition, place: Near(8, 0)), by: _ally);
        Skip(200);
        // One attack in each direction: the lord against the enemy's city, and the enemy against
        // the ally's camp.
        long[] attackers = [Attack(city), Send(Order(KMarchCommandTargetBattle, camp), by: _enemy)];
        SkipUntil(() => attackers.All(id => Find(id)!.BattleId != 0));

        Gm(_enemy, "alliance OAK");

        // Joining ends both at once: the marches are out of their battles and on the way home,
        // though no second has passed.
        Assert.All(attackers, id => Assert.Equal((KMarchCommandTargetMoveBack, 0), (Find(id)!.Errand, Find(id)!.BattleId)));
        Assert.Equal(0, Server.Run(turn => Walls.Of(turn, turn.PlayerOf(_enemyId)).BurnEndTime));
    }

    [Fact]
    public void War_fever_begins_anew_with_each_attack_and_a_shield_raised_on_the_way_falls()
    {
        var city = PlayerOf(_enemyId).CastleEntityId;
        _enemy.CodeOf(new MsgCL2GSRemovePeaceShieldRequest());
        var march = Attack(city);
        // War fever is the only status left, so sending the attack has already ended the peace
        // shield.
        Assert.Equal([WarFeverOfHall11], Statuses());
        // Clears the fever so that, if it is there later, it must have begun again when the fight
        // did. The shield is then raised while the march is on its way.
        Server.Run(turn => turn.Db.Execute("delete from statuses"));
        Gm(Lord, "status 30101");

        SkipUntil(() => Find(march)!.BattleId != 0);

        Assert.Equal([WarFeverOfHall11], Statuses());

        List<int> Statuses() => Server.Run(turn => turn.RowsOf<Status>(turn.PlayerOf(LordId)).ConvertAll(status => status.StatusId));
    }

    [Fact]
    public void A_world_in_which_a_fight_has_got_stuck_sets_the_army_free_when_it_is_opened()
    {
        var prey = Send(Order(KMarchCommandTargetPosition, place: Near(8, 0)), count: 1000);
        Skip(20);
        var hunter = Send(Order(KMarchCommandTargetBattle, prey), count: 1000, by: _enemy);
        SkipUntil(() => Find(hunter)!.BattleId != 0);
        // Builds the stuck state by hand: one side of the battle is gone from both tables, and the
        // next round is set aside, so nothing would ever end the fight.
        string[] oldFault =
        [
            $"delete from entities where Id = {prey}", $"delete from marches where Id = {prey}",
            "update due set IsSetAside = 1 where Kind = 'round'",
        ];
        Server.Run(turn => oldFault.Sum(step => turn.Db.Execute(step)));

        Restart(downSeconds: 600);

        // The old connections belong to the time before the restart, and Skip needs a live one in
        // Lord, so the enemy's account takes that place.
        Lord = Enter(3);
        SkipUntil(() => Find(hunter) == null);
        Assert.Equal(Soldiers, Census(_enemyId).Sum());
    }
}
