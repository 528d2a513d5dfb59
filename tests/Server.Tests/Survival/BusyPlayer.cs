/*
 * Plays the game against a server port with orders drawn from a seeded Random, and bears that the
 * server is killed under it. A life runs through Live: Enter logs in and opens the game
 * connection, the given play sends orders, and at the end the last notices are heard and Leave
 * closes the connection. After the login, orders go out through Do, which waits for the reply and
 * hands it with the notices to Hear. Hear keeps the state that later orders draw on: City, the
 * mail ids, the fort and the rally. MakeWar, Gather and Leave need an Enter before them.
 */
using System.Net.Sockets;
using Google.Protobuf;
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

/// <summary>
/// Plays at random, as fast as the server answers. It expects nothing of an answer: many orders are refused.
/// </summary>
internal sealed class BusyPlayer
{
    public static readonly uint[] HeroIds = [1001, 1002, 1003, 1004, 1005];

    /// <summary>
    /// Must stand below HeroIds: static fields are set in the order of the text, and Select would
    /// meet null if the two were swapped. The spread gives "hero 1001 20" to "hero 1005 20".
    /// </summary>
    private static readonly string[] s_beginnings =
    [
        "guide", "city 8", "townhall 21", "tech 102", "tech 221", "clearfog", "beaten 2",
        .. HeroIds.Select(hero => $"hero {hero} 20"),
        "alliance BUSY", "troops 10101 20000", "troops 10201 20000", "troops 10301 20000", "troops 10401 20000",
        "give food 900000", "give wood 900000", "give stone 900000", "give gold 900000", "give gems 200000", "give 502030002 1000",
    ];

    private readonly ulong _account;
    /// <summary>
    /// Seeded with account + 1000 * seed: account 7 with seed 2 starts from 2007. Accounts less
    /// than 1000 apart therefore never share a start.
    /// </summary>
    private readonly Random _random;
    private readonly string _path;
    /// <summary>
    /// Null until the first Enter, which makes a new one for each life. It is given the same
    /// _random, so what it draws shifts what Act chooses next.
    /// </summary>
    private WarOrders _war = null!;
    private ulong[] _mails = [];
    private Caller _caller = null!;
    /// <summary>
    /// The last ones that Hear met, or 0. Enter does not reset them, so Rally can name one from an
    /// earlier life.
    /// </summary>
    private ulong _fort, _rally;
    private int _lines;

    /// <param name="account">With which it logs in.</param>
    /// <param name="path">The world's file.</param>
    /// <param name="seed">Of its whims.</param>
    public BusyPlayer(ulong account, string path, int seed = 0) =>
        (_account, _path, _random) = (account, path, new Random((int)account + (1000 * seed)));

    /// <summary>
    /// Stays 0 until the first Enter, which Gather takes as a sign that there is no city to settle
    /// by.
    /// </summary>
    public long Id { get; private set; }

    public ulong CastleId { get; private set; }

    public vector2d City { get; private set; } = new();

    /// <summary>Everything that the server has told in this life of it.</summary>
    public List<IMessage> Told { get; } = [];

    /// <summary>Whether it has got into the game in this life.</summary>
    public bool HasEntered { get; private set; }

    /// <summary>
    /// Counts answered orders over all lives; an order whose reply never came is not in it.
    /// </summary>
    public int Replies { get; private set; }

    /// <summary>The ids of the others.</summary>
    public IReadOnlyList<BusyPlayer> Others { get; set; } = [];

    /// <summary>Settles with all that a busy life needs.</summary>
    public void Begin(int port)
    {
        Live(port, () =>
        {
            Array.ForEach(s_beginnings, line => Do(new MsgCL2GSPMCommandRequest { Command = line }));
            Gather();
        });
        // Id, City and HasEntered stay, so the others can settle by this player before it plays.
        Told.Clear();
    }

    /// <summary>
    /// With the default number of acts this goes on until the connection breaks, which Live takes
    /// as an ordinary end. Other kinds of exception still reach the caller.
    /// </summary>
    public void Play(int port, int acts = int.MaxValue)
    {
        Live(port, () =>
        {
            Gather();
            for (var act = 0; act < acts; act++)
                Act();
        });
    }

    /// <summary>
    /// The count from SomeSoldiers is drawn and thrown away; the troops number 100 to 2000 in steps
    /// of 100. Each draw moves the seeded sequence on, so leaving one out changes what is chosen
    /// afterwards.
    /// </summary>
    public ArmyData Army() => new()
    {
        Hero1 = HeroIds[_random.Next(HeroIds.Length)],
        CurrentTroops = { new TroopData { TroopId = SomeSoldiers().ArmyId, TroopUints = 100 * Upto(20) } },
    };

    public void Enter(int port)
    {
        // HasEntered turns true only after both notices have come, so when Live has swallowed an
        // error it still tells whether the player got in.
        Told.Clear();
        HasEntered = false;
        using var login = new Caller(port);
        var ticket = login.Ask<MsgLS2CLLoginReply>(new MsgCL2LSLoginRequest { Account = _account, CampId = 101, WebSession = "key" });
        _caller = new Caller(port);
        _caller.Enter(ticket);
        Id = (long)_caller.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        var city = _caller.Notice<MsgGS2CLMapDataNotice>().Castle;
        (CastleId, City, HasEntered) = (city.EntityId, city.Position, true);
        _war = new WarOrders(_random, this, _path);
        // Fills _mails through Hear; Act picks from them.
        Do(new MsgGS2CLMailIDListRequest());
    }

    public void Leave()
    {
        _caller.Dispose();
        _war.Dispose();
    }

    /// <returns>The order.</returns>
    public IMessage MakeWar()
    {
        var order = _war.Next();
        // The reply is not returned, but Hear has put it last in Told.
        Do(order);
        return order;
    }

    /// <summary>Settles near the others, at the beginning and after the city has burnt down: far apart they would make no war.</summary>
    public void Gather()
    {
        const int Marches = 5, LongestWay = 400, Attempts = 50;
        // The first of Others that has ever entered is the neighbour. When there is none, as for
        // the first player to settle, the city stays where it is.
        if (Others.FirstOrDefault(other => other.Id != 0) is not { } neighbour || IsNear(neighbour))
            return;

        // Marches in slots 1 to 5 are called home and then given 400 seconds for the way before
        // the city tries to move.
        for (var slot = 1u; slot <= Marches; slot++)
            Do(new MsgCL2GSMarchCommandRequest { MarchIndex = slot, Command = new() { TargetType = KMarchCommandTargetMoveBack } });

        Do(new MsgCL2GSPMCommandRequest { Command = $"time +{LongestWay}" });
        // A move may be refused, so up to 50 are tried. IsNear can turn true within the loop
        // because Do lets Hear set City from a successful move before it returns.
        for (var attempt = 0; attempt < Attempts && !IsNear(neighbour); attempt++)
            Do(_war.MoveTo(neighbour));
    }

    private void Live(int port, Action play)
    {
        // The outer try covers Enter and the finally block too, so a server that dies at any point
        // ends the life quietly. The inner one hears what had already arrived, and leaves, even
        // when play fails.
        try
        {
            Enter(port);
            try
            {
                play();
            }
            finally
            {
                Hear(_caller.Notices);
                Leave();
            }
        }
        catch (Exception error) when (error is IOException or SocketException)
        {
            // It has been killed.
        }
    }

    /// <summary>
    /// The distance is the sum of both axes, not the straight line: 30,000 and 30,000 make 60,000,
    /// which is near; 40,000 and 40,000 make 80,000, which is not.
    /// </summary>
    private bool IsNear(BusyPlayer other) => Math.Abs(other.City.X - City.X) + Math.Abs(other.City.Y - City.Y) < 70_000;

    private void Act()
    {
        // Of the 48 numbers, 24 to 47 fall to the default, so half of the acts are orders of war.
        // 20 to 23 move time on, and the cases above share the other 20.
        switch (_random.Next(48))
        {
            case 0 or 1:
                Do(new MsgCL2GSTrainRequest { Army = SomeSoldiers() });
                break;
            case 2 or 3:
                Do(new MsgCL2GSDealArmyRequest { ArmyId = SomeSoldiers().ArmyId });
                break;
            case 4:
                Do(new MsgCL2GSUpRankRequest { Army = SomeSoldiers() });
                break;
            case 5:
                Do(new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue = { SomeSoldiers() } });
                Do(new MsgCL2GSHospitalAwardTreatmentRequest());
                break;
            case 6:
                Do(new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = Upto(40) });
                break;
            case 7:
                // Gives 101 to 125 or 201 to 225.
                Do(new MsgCL2GSResearchRequest { TechId = (100 * Upto(2)) + Upto(25) });
                Do(new MsgCL2GSDealResearchRequest());
                break;
            case 8 or 9:
                March(MapSearchType.KMapSearchTypeBarbarians, Upto(3), KMarchCommandTargetBattle);
                break;
            case 10:
                March((MapSearchType)Upto(2), Upto(2), KMarchCommandTargetCollect);
                break;
            case 11:
                Do(new MsgCL2GSMarchCommandRequest
                {
                    MarchIndex = Upto(4), Command = new MarchCommand { TargetType = KMarchCommandTargetMoveBack },
                });
                break;
            case 12:
                Do(new MsgCL2GSTransportRequest { TransportIndex = Upto(3), Command = Cart((ulong)SomebodyElse(), 100 * Upto(9)) });
                break;
            case 13:
                Do(new MsgCL2GSCollectResourceRequest { Type = CurrencyType.KCurrencyTypeFood });
                break;
            case 14:
                var line = new ChatInfo { Type = ChatContentType.KChatInfoText, TextContent = $"Line {++_lines} of {_account}" };
                Do(new MsgCL2GSSendChatMessageRequest { Type = ChatType.KChatGuild, Info = line });
                break;
            case 15:
                Do(new MsgCL2GSMailSendPrivateRequest
                {
                    ReceiveIds = { (ulong)SomebodyElse() }, Title = "News", Content = $"Letter {++_lines} of {_account}",
                });
                Do(new MsgCL2GSMailOperatorRequest { OperatorIds = { new MailOperator
                    { Id = _mails[_random.Next(_mails.Length)], ReadFlag = (uint)MailReadFlag.KMailFlagExtract } } });
                break;
            case 16:
                Rally();
                break;
            case 17:
                Do(new MsgCL2GSGuildAssistAskForAssistRequest
                {
                    Item = new GuildAssistItem { Type = AssistType.KAssistTypeBuilding, Id = Upto(40) },
                });
                Do(new MsgCL2GSGuildAssistHelpOtherRequest());
                break;
            case 18:
                Do(new MsgCL2GSItemBuyRequest { Id = Books.Bought, Count = Upto(2) });
                break;
            case 19:
                Do(new MsgCL2GSPMCommandRequest { Command = "purchase 31" });
                break;
            case < 24:
                // One leap in ten is of 1 to 600 seconds, the others of 1 to 15.
                Do(new MsgCL2GSPMCommandRequest { Command = $"time +{Upto(_random.Next(10) == 0 ? 600 : 15)}" });
                break;
            default:
                Do(_war.Next());
                break;
        }
    }

    private void March(MapSearchType what, uint level, MarchCommandTarget errand)
    {
        // The cast holds because Do waits for the very type that the handler replies with. The
        // march is ordered with the id in the reply, whatever the search came to.
        var found = (MsgGS2CLMapSearchReply)Do(new MsgCL2GSMapSearchRequest { SearchType = what, SearchLevel = level });
        Do(new MsgCL2GSCreateMarchRequest
        {
            Army = Army(), Command = new MarchCommand { TargetType = errand, TargetId = found.EntityId },
        });
    }

    /// <summary>Opens one against a fort in view, and joins the latest.</summary>
    private void Rally()
    {
        // The view comes first because its notices can name a fort for _fort. In the same way the
        // notice of the new rally sets _rally for the last order if it is in before the reply;
        // otherwise that order names an earlier rally, or 0.
        Do(new MsgCL2GSViewMapRequest { Position = City });
        Do(new MsgCL2GSCreateGuildMarchRequest
        {
            ArmyData = Army(), WaitTimeIndex = 11, Command = new MarchCommand { TargetId = _fort },
        });
        Do(new MsgCL2GSCreateMarchRequest
        {
            Army = Army(), Command = new MarchCommand { TargetType = KMarchCommandTargetJoinMarch, TargetId = _rally },
        });
    }

    public static TransportCommand Cart(ulong receiver, uint stone) => new()
    {
        CommandType = TransportCommandType.KTransportCommandTypeGuild,
        TargetId = receiver,
        CommandPackage = new TransportPackage
        {
            GuildPackage = new GuildTransportPackage
            {
                ResourceSet = { new TransportResource
                    { ResType = 1, SubType = (uint)CurrencyType.KCurrencyTypeStone, Value = stone, Tax = 500 } },
            },
        },
    };

    /// <summary>
    /// The kinds are 10101, 10201, 10301 and 10401, the same four that s_beginnings asks for.
    /// </summary>
    private ArmyInfo SomeSoldiers() => new() { ArmyId = 10001 + (100 * Upto(4)), Count = Upto(200) };

    /// <summary>
    /// Others must not be empty. The result is 0 for a player who has not entered yet.
    /// </summary>
    private long SomebodyElse() => Others[_random.Next(Others.Count)].Id;

    /// <summary>
    /// Both ends count: Upto(3) gives 1, 2 or 3.
    /// </summary>
    private uint Upto(int most) => (uint)_random.Next(most) + 1;

    private IMessage Do(IMessage request)
    {
        // The handler table tells which type to wait for. It must hold exactly one handler for the
        // request's type; Single throws otherwise, before anything is sent.
        var kind = Handler.ById.Values.Single(handler => handler.Request.Type == request.GetType()).NewReply()!.GetType();
        _caller.Send(request);
        var reply = _caller.Await<IMessage>(message => message.GetType() == kind);
        // The reply goes last, so where a notice and the reply both carry a place, the reply's
        // stands.
        Hear([.. _caller.Notices, reply]);
        Replies++;
        return reply;
    }

    /// <summary>
    /// Later messages overwrite earlier ones, so the order of the list matters. A refused move
    /// leaves City alone, and a sync notice without a fort keeps the old _fort.
    /// </summary>
    private void Hear(IReadOnlyList<IMessage> messages)
    {
        Told.AddRange(messages);
        foreach (var message in messages)
        {
            if (message is MsgGS2CLMoveCastleReply { ErrorCode: 0 } move)
                City = move.Position;
            else if (message is MsgGS2CLCityBurnMoveNotice fall)
                City = fall.Position;
            else if (message is MsgGS2CLMailIDListReply { Id: var mails })
                _mails = [.. mails.Select(mail => mail.Id)];
            else if (message is MsgGS2CLAddGuildMarchNotice { Data: var rally })
                _rally = rally.EntityId;
            else if (message is MsgGS2CLAddSyncEntitieNotice { SyncData: var seen })
                _fort = seen.LastOrDefault(entity => entity.EntityType == EntityType.KEntityTypeBarbarianFort)?.EntityId ?? _fort;
        }
    }
}
