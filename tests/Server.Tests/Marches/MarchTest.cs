/*
 * Common ground for tests of marches. The constructor settles account 1 as Lord and notes where
 * his city stands; Settle brings in further lords on the same terms. Order makes a command,
 * NewMarch wraps it in a request, and Send passes that to the server and returns the id of the
 * march. Band and Farm put targets at distances from the city, SkipUntil lets time run until
 * something has happened, and Census counts where a lord's soldiers are.
 */
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

/// <summary>A lord with a hero and soldiers, on open ground where nothing stands but what a test puts there.</summary>
public abstract class MarchTest : WorldTest
{
    protected const int Infantry = 10101, Archers = 10301, Captain = 1001;
    protected const int Soldiers = 3000;

    /// <summary>
    /// Can be set, because Skip speaks through this connection: after a Restart a test puts a new
    /// one here before it lets time go on.
    /// </summary>
    private protected Caller Lord { get; set; } = null!;
    protected long LordId { get; }
    protected MapPoint City { get; }

    protected MarchTest()
    {
        (Lord, LordId) = Settle(1);
        // Read once. It keeps the first place even if the city is moved later, and Near goes on
        // measuring from there.
        City = Server.Run(turn => Castles.Of(turn, turn.PlayerOf(LordId)).Place);
    }

    private protected (Caller Link, long Id) Settle(ulong account)
    {
        var lord = Enter(account);
        var id = (long)lord.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        // Whatever a new player starts with is removed first, so that he owns exactly the 3000
        // given below and the sums of Census can be compared with Soldiers.
        Server.Run(turn => turn.Db.Execute("delete from troops where PlayerId = ?", id));
        Gm(lord, "townhall 11", "build 14 10", "hero 1001 10", "hero 1002", "hero 1003", $"troops {Infantry} {Soldiers}", "clearfog");
        return (lord, id);
    }

    protected static MarchCommand Order(MarchCommandTarget kind, long target = 0, MapPoint place = default, bool stays = false) =>
        new() { TargetType = kind, TargetId = (ulong)target, Position = place.ToWire(), IsQuarter = stays ? 1 : 0 };

    /// <summary>
    /// Sends nothing, so a test can still spoil the request before it asks.
    /// </summary>
    protected static MsgCL2GSCreateMarchRequest NewMarch(MarchCommand command, uint count = 1000, uint hero = Captain) => new()
    {
        Command = command,
        Army = new ArmyData { Hero1 = hero, CurrentTroops = { new TroopData { TroopId = Infantry, TroopUints = count } } },
    };

    /// <summary>
    /// For marches that must be accepted: a refusal fails the test here. Another lord sends when
    /// "by" is given.
    /// </summary>
    private protected long Send(MarchCommand command, uint count = 1000, uint hero = Captain, Caller? by = null)
    {
        var reply = (by ?? Lord).Ask<MsgGS2CLCreateMarchReply>(NewMarch(command, count, hero));
        Assert.Equal(0, reply.ErrorCode);
        return (long)reply.March.EntityId;
    }

    /// <summary>
    /// Returns the code instead of asserting it, so refusals can be tested too. The slot counts
    /// from 1.
    /// </summary>
    protected ErrorCode Command(uint slot, MarchCommand command) =>
        (ErrorCode)Lord.Ask<MsgGS2CLMarchCommandReply>(new MsgCL2GSMarchCommandRequest { MarchIndex = slot, Command = command }).ErrorCode;

    protected long Attack(long target, uint count = 1000, uint hero = Captain, bool stays = false) =>
        Send(Order(KMarchCommandTargetBattle, target, stays: stays), count, hero);

    /// <param name="target">A fort, or whatever else is attacked together.</param>
    /// <param name="troop">All that the lord has of it goes along.</param>
    /// <param name="wait">11 is the shortest, 14 an hour.</param>
    protected long Rally(long target, uint troop = Infantry, uint wait = 11)
    {
        // The army is 3000 strong whichever troop is named; the empty command serves only to get
        // one from NewMarch.
        var army = NewMarch(new(), 3000).Army;
        army.CurrentTroops[0].TroopId = troop;
        var reply = Lord.Ask<MsgGS2CLCreateGuildMarchReply>(new MsgCL2GSCreateGuildMarchRequest { Command = Order(KMarchCommandTargetBattle,
            target), ArmyData = army, WaitTimeIndex = wait });
        Assert.Equal(0, reply.ErrorCode);
        return (long)reply.GuildMarchEntityId;
    }

    /// <summary>
    /// Distances are given in thousands of map units: Near(12, 0) is 12,000 from the city along X.
    /// </summary>
    protected MapPoint Near(double x, double y) => new(City.X + (long)(x * 1000), City.Y + (long)(y * 1000));

    protected long Band(int level, double x = 12, double y = 0) =>
        Server.Run(turn => Barbarians.Add(turn, Tables.Get<WorldBarbarianDefine>(Barbarians.Bands + level), Near(x, y)).Id);

    protected long Farm(double x = 0, double y = 15) =>
        Server.Run(turn => Mines.Add(turn, Tables.Get<ResourceGatherTypeDefine>(Mines.RowId(Mines.Food, 1)), Near(x, y)).Id);

    /// <summary>
    /// Null once the entity is gone, which is how the tests see that a march is home or a target
    /// used up.
    /// </summary>
    private protected Entity? Find(long id) => Server.Run(turn => turn.Find<Entity>(id));

    private protected Player PlayerOf(long id) => Server.Run(turn => turn.PlayerOf(id));

    protected void Skip(long seconds) => Gm(Lord, $"time +{seconds}");

    /// <summary>The seconds that it has taken.</summary>
    protected int SkipUntil(Func<bool> isDone)
    {
        var seconds = 0;
        // The condition is tested before the first second, so 0 means that it held already. Steps
        // of one second keep the result exact to the second, and after 600 the test fails instead
        // of running on.
        for (; !isDone(); seconds++)
        {
            Assert.True(seconds < 600, "It does not happen.");
            Skip(1);
        }

        Assert.Empty(Logged);
        return seconds;
    }

    /// <summary>At home, out, in hospital and dead.</summary>
    protected long[] Census(long playerId) => Server.Run(turn => turn.PlayerOf(playerId) is var player
        ? new[]
        {
            turn.RowsOf<Troops>(player).Sum(row => row.Count), Marches.Of(turn, player).SelectMany(march => march.Everybody)
                .Sum(kind => kind.Count),
            turn.RowsOf<Wounded>(player).Sum(row => row.Waiting), Records.Of(turn, player).Dead,
        }
        : []);

    /// <summary>
    /// The kind is checked before unpacking, because Unpack throws when the content is of another
    /// message type.
    /// </summary>
    protected List<BattleMail> Reports(long playerId) =>
        Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf(playerId)).Select(mail => mail.Read())
        .Where(mail => mail.MailType == (uint)MailType.KMailBattleReport).Select(mail => mail.Content.Unpack<BattleMail>()).ToList());
}
