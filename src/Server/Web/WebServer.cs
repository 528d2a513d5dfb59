using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;

namespace Server;

/// <summary>Serves the notice page, its pictures and the hot-fix archives over HTTP on loopback. It only reads files.</summary>
internal sealed class WebServer : IDisposable
{
    private const int MostPortAttempts = 5;

    private readonly ServerOptions _options;
    private readonly HttpListener _listener;

    /// <exception cref="HttpListenerException">The port is taken.</exception>
    public WebServer(ServerOptions options)
    {
        _options = options;
        (_listener, Site) = Listen(options.WebPort);
        _ = Task.Run(Accept);
    }

    /// <summary>"http://host:port".</summary>
    public string Site { get; }

    public void Dispose() => _listener.Close();

    // The listener cannot choose a port, and somebody else can take a free one before it has started.
    private static (HttpListener, string) Listen(int port)
    {
        for (var attempt = 1; ; attempt++)
        {
            var site = $"http://{IPAddress.Loopback}:{(port == 0 ? FreePort() : port)}";
            var listener = new HttpListener { Prefixes = { site + "/" } };
            try
            {
                listener.Start();
                return (listener, site);
            }
            catch (HttpListenerException) when (port == 0 && attempt < MostPortAttempts)
            {
                listener.Close();
            }
        }
    }

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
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

    /// <summary>Knows the one kind of range that continues a download; for any other the whole body is the right answer.</summary>
    private static async Task Send(HttpListenerContext context, Stream body, string type)
    {
        var response = context.Response;
        if (RangeHeaderValue.TryParse(context.Request.Headers["Range"], out var range)
            && range.Ranges.ToList() is [{ From: { } from, To: null }])
        {
            if (from >= body.Length)
            {
                Refuse(response, HttpStatusCode.RequestedRangeNotSatisfiable);
                return;
            }

            body.Position = from;
            response.StatusCode = (int)HttpStatusCode.PartialContent;
            response.Headers["Content-Range"] = $"bytes {from}-{body.Length - 1}/{body.Length}";
        }

        response.ContentType = type;
        response.ContentLength64 = body.Length - body.Position;
        if (context.Request.HttpMethod == "GET")
            await body.CopyToAsync(response.OutputStream);
        response.Close();
    }

    private static void Refuse(HttpListenerResponse response, HttpStatusCode status)
    {
        response.StatusCode = (int)status;
        response.ContentLength64 = 0;
        response.Close();
    }

    private async Task Accept()
    {
        while (_listener.IsListening)
        {
            try
            {
                var context = await _listener.GetContextAsync();
                _ = Task.Run(() => Serve(context));
            }
            catch (Exception error) when (error is HttpListenerException or InvalidOperationException)
            {
                // The listener has been closed, or a peer gave up.
            }
        }
    }

    private async Task Serve(HttpListenerContext context)
    {
        try
        {
            if (context.Request.HttpMethod is not ("GET" or "HEAD"))
            {
                Refuse(context.Response, HttpStatusCode.MethodNotAllowed);
                return;
            }

            var (found, type) = Find(context.Request);
            await using var body = found;
            if (body == null)
                Refuse(context.Response, HttpStatusCode.NotFound);
            else
                await Send(context, body, type);
        }
        catch (Exception error)
        {
            // The query can hold an access key, so only the path is told.
            if (_listener.IsListening)
                _options.Log($"{context.Request.Url?.AbsolutePath} was not served: {error.Message}");
            context.Response.Abort();
        }
    }

    private (Stream? Body, string Type) Find(HttpListenerRequest request) => request.Url?.AbsolutePath.Split('/') switch
    {
        ["", "notices"] => (
            new MemoryStream(Encoding.UTF8.GetBytes(NoticePage.Read(_options.Content, request.QueryString["game_id"], Site))),
            "application/json; charset=utf-8"),
        ["", "pictures", var name] => (OpenBelow(_options.Content, ["web", "pictures", name]), "image/png"),
        ["", "hotfix", .. var names] => (OpenBelow(_options.HotfixFolder, names), "application/zip"),
        _ => (null, ""),
    };
}
