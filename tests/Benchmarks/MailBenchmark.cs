/*
 * Measures how long the client's email proxy takes to receive a mailbox of 1000 battle reports.
 * Run sets a login state, lets Fill write the reports through a MailCache, then hands the same id
 * list to Enter 21 times. Enter drives client frames until the proxy reports the mails received,
 * and Print sums up the frame times it returns.
 */
using System.Diagnostics;
using Client;
using Google.Protobuf.WellKnownTypes;
using Protomsg;

namespace Benchmarks;

/// <summary>
/// From the server's list of ids until a full mailbox has been read from the cache. Frames end before their first GL call.
/// </summary>
internal sealed class MailBenchmark : IBenchmark
{
    private const int Mails = 1000;
    private const int Runs = 20;
    private const double FrameMilliseconds = 1000.0 / 60;

    public string Name => "mail";

    public void Run(string[] options)
    {
        using var client = new StartedClient();
        new ResetSceneCmd().Execute(default);
        Shortcuts.Proxy<PlayerProxy>().Rid = 1;
        Shortcuts.Proxy<NetProxy>().SaveLoginInfo("127.0.0.1", 1, "", "", "", 0);
        var mails = Enumerable.Range(1, Mails).Select(Report).ToList();
        Console.WriteLine($"writing {Mails} reports of {mails[0].MailInfo.CalculateSize()} bytes: {Fill(mails):F1} ms");

        var ids = new MsgGS2CLMailIDListReply { Id = { mails.Select(mail => new MailID { Id = mail.MailInfo.Id }) } };
        Print("first entry", Enter(client, ids));
        // Sorted by longest frame, the run at index 10 of 20 is the upper of the two middle ones.
        Print($"median of {Runs} more", Enumerable.Range(0, Runs).Select(_ => Enter(client, ids)).OrderBy(run => run.Max())
            .ElementAt(Runs / 2));
    }

    /// <summary>
    /// A frame shorter than a tick at 60 a second counts as a full tick: frames of 5 and 40 ms add
    /// up to 57 ms, not 45.
    /// </summary>
    private static void Print(string title, List<double> frames) => Console.WriteLine(
        $"{title}: ready after {frames.Count} frames, {frames.Sum(frame => Math.Max(frame, FrameMilliseconds)):F0} ms "
        + $"of 300 at 60 a second; longest frame {frames.Max():F1} ms of 16");

    private static EmailInfo Report(int id)
    {
        var samples = Enumerable.Range(0, 100)
            .Select(second => new BRTroopSample { Time = 1_800_000_000 + second, RemainTroopNum = 50_000 });
        var body = new BattleMail { TroopNumSample = { samples } };
        return new EmailInfo(new MailInfo { Id = (ulong)id, MailType = (uint)MailType.KMailBattleReport, Content = Any.Pack(body) });
    }

    private static double Fill(List<EmailInfo> mails)
    {
        var cache = new MailCache();
        cache.Initialize(1);
        var watch = Stopwatch.StartNew();
        cache.InsertMails(mails);
        // Read before DeInitialize, so that the figure covers the insertion alone.
        var written = watch.Elapsed.TotalMilliseconds;
        cache.DeInitialize();
        return written;
    }

    private static List<double> Enter(StartedClient client, MsgGS2CLMailIDListReply ids)
    {
        var box = Shortcuts.Proxy<EmailProxy>();
        box.ReLoad();
        client.Frame();
        List<double> frames = [];
        var watch = Stopwatch.StartNew();
        // The watch already runs when the ids are handed over, so the first figure includes that
        // call; later ones cover one frame each.
        for (box.UpdateEmailBriefData(ids); !box.EmailReceived; watch.Restart())
        {
            client.Frame();
            frames.Add(watch.Elapsed.TotalMilliseconds);
        }

        return box.GetEmails.Count == Mails ? frames : throw new InvalidOperationException("The cache has lost mails.");
    }
}
