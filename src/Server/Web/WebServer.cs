using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Web;

namespace Server;

/// <summary>
/// Serves the notice page, its pictures and the hot-fix archives over HTTP on loopback, one request a connection, and takes gift codes.
/// It is not built on <see cref="HttpListener"/>, which can take the process down when it is closed while a client hangs up.
/// </summary>
internal sealed class WebServer : IDisposable
{
    private const int LongestHead = 16 * 1024, LongestForm = 2048, MostClients = 64;

    private static readonly TimeSpan s_longestWait = TimeSpan.FromSeconds(30);

    private readonly ServerOptions _options;
    private readonly Func<Dictionary<string, string>, GiftCodeAnswer> _redeem;
    private readonly TcpListener _listener;
    private readonly CancellationTokenSource _closed = new();

    /// <summary>The latest, whether they are still served or not. Whoever says nothing has to go when others come.</summary>
    private readonly Queue<TcpClient> _clients = new();

    /// <exception cref="IOException">The port is taken.</exception>
    public WebServer(ServerOptions options, Func<Dictionary<string, string>, GiftCodeAnswer> redeem)
    {
        (_options, _redeem, _listener) = (options, redeem, GameServer.Listen(options.WebPort, MostClients));
        Site = $"http://{_listener.LocalEndpoint}";
        _ = Task.Run(Accept);
    }

    /// <summary>"http://host:port".</summary>
    public string Site { get; }

    public void Dispose()
    {
        _closed.Cancel();
        _listener.Dispose();
    }

    /// <summary>Null if there is no such file, or if the names would lead out of the folder.</summary>
    private static FileStream? OpenBelow(string? folder, string[] names)
    {
        if (folder == null || !names.All(IsPlainName))
            return null;

        var path = Path.Combine([folder, .. names]);
        return File.Exists(path) ? File.OpenRead(path) : null;
    }

    private static bool IsPlainName(string name) =>
        name is [not '.', ..] && name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '.' or '_' or '-');

    private static string? Header(string[] head, string name) =>
        Array.Find(head, line => line.StartsWith(name, StringComparison.OrdinalIgnoreCase))?[name.Length..];

    /// <summary>The one kind of range that continues a download; for any other the whole body is the right answer.</summary>
    private static long? StartOfRange(string[] head) =>
        RangeHeaderValue.TryParse(Header(head, "Range:"), out var range) && range.Ranges.ToList() is [{ From: { } from, To: null }]
            ? from
            : null;

    private async Task Accept()
    {
        while (!_closed.IsCancellationRequested)
        {
            try
            {
                var client = await _listener.AcceptTcpClientAsync(_closed.Token);
                _clients.Enqueue(client);
                if (_clients.Count > MostClients)
                    _clients.Dequeue().Dispose();
                _ = Task.Run(() => Serve(client));
            }
            catch (Exception error) when (error is SocketException or OperationCanceledException or InvalidOperationException)
            {
                // The listener has been closed, or a peer gave up.
            }
        }
    }

    private async Task Serve(TcpClient client)
    {
        using var connection = client;
        Uri? address = null;
        try
        {
            var stream = client.GetStream();
            var (head, bodyStart) = await ReadHead(stream);
            if (head is not [var first, ..] || first.Split(' ') is not [var method, ['/', ..] target, _]
                || !Uri.TryCreate(Site + target, UriKind.Absolute, out address))
                await SendHead(stream, HttpStatusCode.BadRequest);
            else if (method == "POST" && address.AbsolutePath == "/cdkey")
                await Redeem(stream, head, bodyStart);
            else if (method is not ("GET" or "HEAD"))
                await SendHead(stream, HttpStatusCode.MethodNotAllowed);
            else
                await Send(stream, address, StartOfRange(head), withBody: method == "GET");
        }
        catch (Exception error)
        {
            // The query can hold an access key, so only the path is told.
            if (address != null && !_closed.IsCancellationRequested)
                _options.Log($"{address.AbsolutePath} was not served: {error.Message}");
        }
    }

    /// <summary>The request's lines, and what has come of its body; no lines if it is too long or breaks off.</summary>
    private async Task<(string[] Lines, byte[] BodyStart)> ReadHead(Stream stream)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_closed.Token);
        patience.CancelAfter(s_longestWait);
        var (bytes, length) = (new byte[LongestHead], 0);
        while (length < bytes.Length && await stream.ReadAsync(bytes.AsMemory(length), patience.Token) is > 0 and var read)
        {
            length += read;
            if (bytes.AsSpan(0, length).IndexOf("\r\n\r\n"u8) is >= 0 and var end)
                return (Encoding.Latin1.GetString(bytes, 0, end).Split("\r\n"), bytes[(end + 4)..length]);
        }

        return ([], []);
    }

    private async Task Redeem(Stream stream, string[] head, byte[] body)
    {
        var received = body.Length;
        if (!int.TryParse(Header(head, "Content-Length:"), out var length) || length < received || length > LongestForm)
        {
            await SendHead(stream, HttpStatusCode.BadRequest);
            return;
        }

        Array.Resize(ref body, length);
        await stream.ReadExactlyAsync(body.AsMemory(received), _closed.Token).AsTask().WaitAsync(s_longestWait);
        var fields = HttpUtility.ParseQueryString(Encoding.UTF8.GetString(body));
        var error = _redeem(fields.AllKeys.OfType<string>().ToDictionary(name => name, name => fields[name] ?? ""));
        var answer = JsonSerializer.SerializeToUtf8Bytes(new { error }, JsonSerializerOptions.Web);
        await SendHead(stream, HttpStatusCode.OK, answer.Length, "Content-Type: application/json\r\n");
        await stream.WriteAsync(answer, _closed.Token);
    }

    private async Task Send(Stream stream, Uri address, long? from, bool withBody)
    {
        var (found, type) = Find(address);
        await using var body = found;
        if (body == null || from >= body.Length)
        {
            await SendHead(stream, body == null ? HttpStatusCode.NotFound : HttpStatusCode.RequestedRangeNotSatisfiable);
            return;
        }

        body.Position = from ?? 0;
        var (status, range) = from == null
            ? (HttpStatusCode.OK, "")
            : (HttpStatusCode.PartialContent, $"Content-Range: bytes {from}-{body.Length - 1}/{body.Length}\r\n");
        await SendHead(stream, status, body.Length - body.Position, $"Content-Type: {type}\r\n{range}");
        if (withBody)
            await body.CopyToAsync(stream, _closed.Token);
    }

    private ValueTask SendHead(Stream stream, HttpStatusCode status, long length = 0, string headers = "") => stream.WriteAsync(
        Encoding.ASCII.GetBytes($"HTTP/1.1 {(int)status} {status}\r\nContent-Length: {length}\r\nConnection: close\r\n{headers}\r\n"),
        _closed.Token);

    private (Stream? Body, string Type) Find(Uri address) => address.AbsolutePath.Split('/') switch
    {
        ["", "notices"] => (Notices(HttpUtility.ParseQueryString(address.Query)["game_id"]), "application/json; charset=utf-8"),
        ["", "pictures", var name] => (OpenBelow(_options.Content, ["web", "pictures", name]), "image/png"),
        ["", "hotfix", .. var names] => (OpenBelow(_options.HotfixFolder, names), "application/zip"),
        _ => (null, ""),
    };

    private MemoryStream Notices(string? gameId) => new(Encoding.UTF8.GetBytes(NoticePage.Read(_options.Content, gameId, Site)));
}
