/*
 * Answers HTTP on a loopback port, so that tests of downloads and uploads need no outside network.
 * The constructor starts the listener and a background loop, which hands each connection to Serve
 * without waiting for it, so a stalled answer holds up no other. Serve reads one request, records
 * it, takes the next mood and answers through Send. Tests and connections run on different threads
 * and share the concurrent queues.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Client.Tests;

/// <summary>What the server does with the next download.</summary>
public enum Mood
{
    /// <summary>
    /// Must stay the first value: TryDequeue leaves the default when the queue is empty, and that
    /// has to mean honest.
    /// </summary>
    Honest,
    Fails,
    BreaksOff,
    IgnoresRange,
    SendsWrongRange,
    RefusesRange,
    Corrupts,
    Stalls,
}

/// <summary>A web server with one file under every address, which misbehaves as it is told.</summary>
internal sealed class MoodyServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, which Url reads back.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Completed by Dispose, so that stalled answers can end.
    /// </summary>
    private readonly TaskCompletionSource _ended = new();
    private readonly byte[] _file;

    public MoodyServer(byte[] file)
    {
        _file = file;
        _listener.Start();
        _ = Task.Run(Accept);
    }

    public string Url => $"http://{_listener.LocalEndpoint}";

    /// <summary>One for each download; when none is left, the server is honest.</summary>
    public ConcurrentQueue<Mood> Moods { get; } = new();

    /// <summary>The path and the first wanted byte of each download so far.</summary>
    public ConcurrentQueue<(string Path, int? From)> Downloads { get; } = new();

    /// <summary>The path and the body of each upload so far, the body with one character for each byte.</summary>
    public ConcurrentQueue<(string Path, string Body)> Uploads { get; } = new();

    public void Dispose()
    {
        _ended.TrySetResult();
        _listener.Dispose();
    }

    private async Task Accept()
    {
        while (true)
            _ = Serve(await _listener.AcceptTcpClientAsync());
    }

    private async Task Serve(TcpClient client)
    {
        using var stream = new NetworkStream(client.Client, ownsSocket: true);
        // Latin-1 turns each byte into one character, so Content-Length can be used as a count of
        // characters.
        using var reader = new StreamReader(stream, Encoding.Latin1);
        var request = (await reader.ReadLineAsync())!.Split(' ');
        int? wanted = null;
        var length = 0;
        while (await reader.ReadLineAsync() is { Length: > 0 } header)
        {
            // Cuts the 13 characters of the prefix and the closing dash: "Range: bytes=40-" gives
            // 40. A range with an end would not parse.
            wanted = header.StartsWith("Range: bytes=", StringComparison.Ordinal) ? int.Parse(header[13..^1]) : wanted;
            length = header.StartsWith("Content-Length: ", StringComparison.Ordinal) ? int.Parse(header[16..]) : length;
        }

        if (request[0] == "POST")
        {
            var body = new char[length];
            await reader.ReadBlockAsync(body);
            Uploads.Enqueue((request[1], new string(body)));
        }

        // Returns before a mood is taken, so asking for the size neither uses one up nor counts as
        // a download.
        if (request[0] == "HEAD")
        {
            await Send(stream, "200 OK", [], _file.Length);
            return;
        }

        Moods.TryDequeue(out var mood);
        Downloads.Enqueue((request[1], wanted));
        var from = mood == Mood.SendsWrongRange ? 1 : wanted ?? 0;
        var (partial, rest) = ($"206 Partial\r\nContent-Range: bytes {from}-{_file.Length - 1}/{_file.Length}", _file[from..]);
        // BreaksOff promises the whole rest but sends 40 bytes before the connection closes, so
        // the rest must have at least 40. Corrupts sends zeros of the right length, which only a
        // check of the content can reveal.
        await (mood switch
        {
            Mood.Fails => Send(stream, "503 Busy", "an error page"u8.ToArray()),
            Mood.BreaksOff => Send(stream, partial, rest[..40], rest.Length),
            Mood.IgnoresRange => Send(stream, "200 OK", _file),
            Mood.RefusesRange => Send(stream, "416 No", []),
            Mood.Corrupts => Send(stream, partial, new byte[rest.Length]),
            Mood.Stalls => _ended.Task,
            _ => Send(stream, partial, rest),
        });
    }

    private static async Task Send(Stream stream, string status, byte[] body, int? length = null)
    {
        var head = $"HTTP/1.1 {status}\r\nContent-Length: {length ?? body.Length}\r\nConnection: close\r\n\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head));
        await stream.WriteAsync(body);
    }
}
