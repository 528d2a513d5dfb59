/*
 * Sends each in-game request to a populated world from two players, first empty and then filled by
 * HostileValues, and gathers faults instead of stopping at the first. Check judges one request at
 * a time: the number of its replies, and for a refusal that the database stayed as it was and the
 * keys came back. Lines that the server logged count as faults too. At the end Books adds the
 * contradictions it finds in the database, and the test fails with the joined list.
 */
using Google.Protobuf;
using SQLite;

namespace Server.Tests;

/// <summary>
/// Sends every request that the server serves, with values that no client of ours sends. <c>ROUNDS=100 SEED=2</c> looks further.
/// </summary>
public sealed class HostileRequestTests : WorldTest
{
    /// <summary>
    /// Round 0 sends the request empty, so the default of 6 gives five filled rounds for each
    /// player.
    /// </summary>
    private static readonly int s_rounds = int.Parse(Environment.GetEnvironmentVariable("ROUNDS") ?? "6");
    private static readonly int s_seed = int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "1");

    /// <summary>What a reply tells of the new state, and a refusal therefore leaves out. All other fields of the request come back.</summary>
    private static readonly string[] s_outcomes = ["param", "content", "position", "readed_msg_id"];

    /// <summary>Something for requests to meddle with.</summary>
    private static readonly string[] s_business = ["clearfog 20", "march 6 6", "march 9 0", "war rally", "burn 100", "merchant"];

    /// <summary>
    /// Puts work under way for the first player, so that requests about running work have something
    /// to hit. Each order must be accepted, or the test ends before the hostile requests.
    /// </summary>
    private static readonly IMessage[] s_orders =
    [
        new MsgCL2GSTrainRequest { Army = new ArmyInfo { ArmyId = 10101, Count = 100 } },
        new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue = { new ArmyInfo { ArmyId = 10103, Count = 100 } } },
        new MsgCL2GSResearchRequest { TechId = 104 },
        new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = 5 },
    ];

    private readonly List<string> _faults = [];

    [Fact]
    public void Every_request_gets_its_reply_and_a_refused_one_changes_nothing()
    {
        Options = Options with
        {
            IsPopulated = true, Scenario = File.ReadAllLines(Path.Combine(ContentFolder.Find(), "scenarios", "grown.txt")),
        };
        Restart();

        // Nobody attacks a lord who is away.
        Gm(Connect().Enter(Ticket(1, camp: 0)), s_business);
        // The GM commands have to run before developer mode goes off. The restart applies the new
        // options, and both players connect after it.
        Options = Options with { DeveloperMode = false };
        Restart();
        Caller[] players = [Connect().Enter(Ticket(1, camp: 0)), Enter(2)];
        Assert.All(s_orders, order => Assert.Equal(0, (int)players[0].CodeOf(order)));
        // SQLite's data_version tells a connection of commits made by others, so this one must
        // stay open through all checks and write nothing itself.
        using var world = new SQLiteConnection(DatabasePath);
        var values = new HostileValues(s_seed, world);

        // Who has left the alliance can ask it for nothing more.
        foreach (var handler in Handler.ById.Values.Where(handler => handler.Stage == Stage.InGame)
            .OrderBy(handler => handler.Request.Type == typeof(MsgCL2GSGuildQuitRequest)).ThenBy(handler => handler.Request.Id))
        {
            for (var round = 0; round < s_rounds; round++)
            {
                foreach (var player in players)
                {
                    var request = handler.Request.Creator();
                    if (round > 0)
                        values.Fill(request);
                    Check(player, request, handler.NewReply()?.GetType(), world);
                }
            }
        }

        using var books = new Books(DatabasePath, Tables);
        var faults = string.Join('\n', _faults.Concat(books.Contradictions()));
        Assert.True(faults.Length == 0, faults);
    }

    private void Check(Caller player, IMessage request, Type? kind, SQLiteConnection world)
    {
        var before = VersionOf(world);
        player.Send(request);
        // Waiting for the ping gives the server time to deal with the request, so that its replies
        // and its commit can be judged below.
        player.Ping();
        var replies = player.Notices.FindAll(message => message.GetType() == kind);
        // Exactly one reply with a nonzero error_code counts as a refusal. For a handler without a
        // reply kind is null, which no message matches.
        var isRefused = replies is [var reply] && reply.Descriptor.FindFieldByName("error_code") is { } code
            && Convert.ToInt64(code.Accessor.GetValue(reply)) != 0;
        if (replies.Count != (kind == null ? 0 : 1))
            Blame($"has {replies.Count} replies");
        if (isRefused && VersionOf(world) != before)
            Blame("is refused and has changed the world");
        if (isRefused && MissingKeys(request, replies[0]) is [var missing, ..])
            Blame($"is refused without its {missing}");
        // Emptying the queue here keeps a line from being blamed on a later request.
        while (Logged.TryDequeue(out var line))
            Blame(line);

        void Blame(string fault) => _faults.Add($"{request.Descriptor.Name} {request} {fault}");
    }

    /// <summary>Another number whenever anything is committed, even if it is what was there.</summary>
    private static long VersionOf(SQLiteConnection world) => world.ExecuteScalar<long>("pragma data_version");

    /// <summary>
    /// Compares single fields that have the same name and type in both messages, and passes over
    /// unset message fields. An id sent as 7 that comes back as 0 is therefore named.
    /// </summary>
    private static string[] MissingKeys(IMessage request, IMessage reply) =>
    [
        .. from field in request.Descriptor.Fields.InFieldNumberOrder()
           where !field.IsRepeated && !s_outcomes.Contains(field.Name)
           let echo = reply.Descriptor.FindFieldByName(field.Name)
           where echo is { IsRepeated: false } && echo.FieldType == field.FieldType
           let sent = field.Accessor.GetValue(request)
           where sent != null && !sent.Equals(echo.Accessor.GetValue(reply))
           select field.Name,
    ];
}
