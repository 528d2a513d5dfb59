/*
 * Makes up one request per call of Next and leaves the sending to the caller. A roll picks the
 * kind of order, a query on the world's file picks the target, and Send decides between a new
 * march and one that is under way. The connection is read-only and apart from the server's, so a
 * target may have changed by the time the order arrives. The player's list of others must be
 * filled before the first call.
 */
using Google.Protobuf;
using SQLite;
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

/// <summary>
/// A player's orders of war at random: against the others' cities, marches and rallies, and for their allies. What is where they read from
/// the world's file, so most of them can be carried out.
/// </summary>
internal sealed class WarOrders(Random random, BusyPlayer player, string path) : IDisposable
{
    private const int MostMarches = 5, Moving = (int)GuildMarchStatus.KGuildMarchStatusMoving;

    private static readonly string[] s_commands =
        ["alliance RED", "alliance BLUE", "alliance leave", "burn 1000000", "garrison 1001 1002", "garrison 1003", "garrison 0"];

    private readonly SQLiteConnection _map = new(path, SQLiteOpenFlags.ReadOnly);
    /// <summary>
    /// Gives the repeating case something to send even on the first call.
    /// </summary>
    private IMessage _last = new MsgCL2GSRemovePeaceShieldRequest();

    /// <summary>Of an entity: its owner is in another alliance, or in none.</summary>
    private string IsFoe => $"OwnerId <> {player.Id} and not exists (select 1 from players own join players other using (AllianceId) "
        + $"where own.Id = {player.Id} and other.Id = OwnerId and AllianceId <> 0)";

    /// <summary>Its owner is one of the other busy players.</summary>
    private string IsOther => $"OwnerId in ({string.Join(',', player.Others.Select(other => other.Id))})";

    /// <summary>
    /// Marches without a slot are left out, since Send addresses a march by its slot.
    /// </summary>
    private List<March> Own => _map.Table<March>().Where(march => march.PlayerId == player.Id && march.Slot > 0).ToList();

    public void Dispose() => _map.Dispose();

    /// <summary>
    /// Each limit includes the ones before it: 0 to 39 is an attack, and 45 is a reinforcement
    /// because it is below 48. From 91 on the previous request goes out again unchanged, so the
    /// server also meets orders that come twice.
    /// </summary>
    public IMessage Next() => _last = random.Next(100) switch
    {
        < 40 => Send(KMarchCommandTargetBattle, Prey()),
        < 48 => Send(KMarchCommandTargetJoinReenforce, AlliedCity()),
        < 62 => Send(KMarchCommandTargetJoinMarch, AlliedRally()),
        < 65 => Send(KMarchCommandTargetStation, 0),
        < 68 => Send(KMarchCommandTargetPosition, 0),
        < 74 => Send(KMarchCommandTargetMoveBack, 0),
        < 83 => new MsgCL2GSCreateGuildMarchRequest
        {
            ArmyData = Army(), WaitTimeIndex = 11, Command = Command(KMarchCommandTargetBattle, EnemyCity()),
        },
        < 85 => new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = AlliedRally() },
        < 86 => new MsgCL2GSRemovePeaceShieldRequest(),
        < 87 => MoveTo(Another()),
        < 88 => new MsgCL2GSReenforceKickRequest
        {
            EntityId = player.CastleId, TargetEntityId = OneOf($"select Id from marches where HostId = {player.CastleId}"),
        },
        < 89 => new MsgCL2GSGuildKickMemberRequest { PlayerId = (ulong)Another().Id },
        < 91 => new MsgCL2GSPMCommandRequest { Command = s_commands[random.Next(s_commands.Length)] },
        _ => _last,
    };

    public MsgCL2GSMoveCastleRequest MoveTo(BusyPlayer other) =>
        new() { Type = MoveCastleType.KMoveCastleTypePosition, UseItem = true, Position = PlaceNear(other) };

    /// <summary>A new march, or one that is out already.</summary>
    private IMessage Send(MarchCommandTarget kind, ulong target)
    {
        // With no march out a new one is made, with one to four a coin decides, and with five an
        // existing one gets the command.
        var (own, command) = (Own, Command(kind, target));
        return own.Count == MostMarches || (own.Count > 0 && random.Next(2) == 0)
            ? new MsgCL2GSMarchCommandRequest { MarchIndex = (uint)own[random.Next(own.Count)].Slot, Command = command }
            : new MsgCL2GSCreateMarchRequest { Army = Army(), Command = command };
    }

    private MarchCommand Command(MarchCommandTarget kind, ulong target) =>
        new() { TargetType = kind, TargetId = target, IsQuarter = random.Next(2), Position = PlaceNear(player) };

    private ArmyData Army()
    {
        // A hero who leads a march already is swapped for the first who does not. If all are out,
        // the army keeps the hero it came with.
        var (army, busy) = (player.Army(), Own.ConvertAll(march => march.Army.Hero1));
        army.Hero1 = BusyPlayer.HeroIds.Except(busy).FirstOrDefault(army.Hero1);
        return army;
    }

    private ulong Prey() => random.Next(3) switch
    {
        0 => EnemyCity(),
        1 => OneOf($"select Id from entities where Type = 1 and {IsFoe}"),
        _ => OneOf($"select Id from entities join rallies using (Id) where Phase >= {Moving} and {IsFoe}"),
    };

    /// <summary>
    /// Being a foe is not enough: the owner must also be one of the busy players, which keeps other
    /// cities out.
    /// </summary>
    private ulong EnemyCity() => OneOf($"select Id from entities where Type = 101 and {IsFoe} and {IsOther}");

    /// <summary>
    /// The opposite of a foe includes the player's own city, so that is excluded separately.
    /// AlliedRally has no such condition and may pick the player's own.
    /// </summary>
    private ulong AlliedCity() => OneOf($"select Id from entities where Type = 101 and not ({IsFoe}) and OwnerId <> {player.Id}");

    private ulong AlliedRally() => OneOf($"select Id from entities where Type = 2 and not ({IsFoe})");

    /// <summary>Now and then there is none, and the order is nonsense.</summary>
    private ulong OneOf(string query) => _map.QueryScalars<long>(query + " order by Id") is { Count: > 0 } found
        ? (ulong)found[random.Next(found.Count)] : 0;

    private BusyPlayer Another() => player.Others[random.Next(player.Others.Count)];

    /// <summary>
    /// Each axis is shifted by -30,000 to 29,999 from the other's city.
    /// </summary>
    private vector2d PlaceNear(BusyPlayer other) =>
        new() { X = other.City.X + random.Next(-30_000, 30_000), Y = other.City.Y + random.Next(-30_000, 30_000) };
}
