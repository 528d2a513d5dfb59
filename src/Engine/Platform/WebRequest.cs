using System.Net;
using System.Net.Http.Headers;

namespace Engine;

/// <summary>
/// One HTTP exchange on a worker. Its completion comes once on the main thread, after a failure too, unless it is cancelled.
/// </summary>
public sealed class WebRequest
{
    private static readonly Lazy<HttpClient> s_client = new(() => new HttpClient { Timeout = System.Threading.Timeout.InfiniteTimeSpan });

    private readonly CancellationTokenSource _cancellation = new();
    private readonly HttpMethod _method;
    private HttpContent? _body;
    private string? _file;
    private long _received;
    private volatile bool _cancelled;

    private WebRequest(HttpMethod method, string url) => (_method, Url) = (method, url);

    public string Url { get; }

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>How long the other side may stay silent, before the answer or within it.</summary>
    public TimeSpan Timeout { get; set; } = TimeSpan.FromSeconds(20);

    /// <summary>A longer body fails the request. For a download it counts the whole file.</summary>
    public long SizeLimit { get; set; } = 32 << 20;

    /// <summary>The length of the body so far, with what a resumed file held before. Any thread may read it.</summary>
    public long BytesReceived => Interlocked.Read(ref _received);

    public static WebRequest Get(string url) => new(HttpMethod.Get, url);

    public static WebRequest Head(string url) => new(HttpMethod.Head, url);

    public static WebRequest Post(string url, IEnumerable<KeyValuePair<string, string>> form) => Post(url, new FormUrlEncodedContent(form));

    /// <summary>Posts any body, such as a <see cref="MultipartFormDataContent"/> with files.</summary>
    public static WebRequest Post(string url, HttpContent body) => new(HttpMethod.Post, url) { _body = body };

    /// <summary>
    /// Asks for what a file still lacks. The right range is appended, a whole answer replaces the file, and anything else leaves it
    /// alone; status 416 tells that it is already as long as the server's, or longer.
    /// </summary>
    public static WebRequest Download(string url, string file) => new(HttpMethod.Get, url) { _file = file, SizeLimit = 4L << 30 };

    public WebRequest Send(Action<WebResponse> onComplete)
    {
        var resets = GameLoop.Resets;
        Workers.Watch(Task.Run(async () =>
        {
            var response = await Exchange();
            MainThread.Post(() =>
            {
                if (!_cancelled && resets == GameLoop.Resets)
                    onComplete(response);
            });
        }));
        return this;
    }

    public void Cancel()
    {
        _cancelled = true;
        _cancellation.Cancel();
    }

    private async Task<WebResponse> Exchange()
    {
        var response = new WebResponse { FinalUrl = Url };
        try
        {
            if (!Device.IsWebAddress(Url))
                throw new IOException("Only http and https addresses can be asked.");

            var offset = File.Exists(_file) ? new FileInfo(_file).Length : 0;
            using var request = Compose(offset);
            _cancellation.CancelAfter(Timeout);
            using var answer = await s_client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, _cancellation.Token);
            response.Describe(answer);
            if (_file == null)
                response.Bytes = await ReadBody(answer);
            else if (answer.IsSuccessStatusCode)
                await Store(answer, _file, offset);
        }
        catch (Exception error)
        {
            // Whatever went wrong, somebody is waiting for the completion.
            response.NetworkError = error is OperationCanceledException ? "The server did not answer in time." : error.Message;
        }

        return response;
    }

    private HttpRequestMessage Compose(long offset)
    {
        var request = new HttpRequestMessage(_method, Url) { Content = _body };
        foreach (var (name, value) in Headers)
        {
            var describesBody = _body != null && name.StartsWith("Content-", StringComparison.OrdinalIgnoreCase);
            HttpHeaders headers = describesBody ? _body!.Headers : request.Headers;
            headers.Remove(name);
            headers.Add(name, value);
        }

        if (offset > 0)
            request.Headers.Range = new RangeHeaderValue(offset, null);
        return request;
    }

    private async Task<byte[]> ReadBody(HttpResponseMessage answer)
    {
        using var body = new MemoryStream();
        await Copy(answer, body);
        return body.ToArray();
    }

    private async Task Store(HttpResponseMessage answer, string path, long offset)
    {
        var partial = answer.StatusCode == HttpStatusCode.PartialContent;
        if (partial && answer.Content.Headers.ContentRange?.From != offset)
            throw new IOException("The server sent another range than was asked for.");

        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        await using var file = new FileStream(path, partial ? FileMode.Append : FileMode.Create, FileAccess.Write);
        Interlocked.Exchange(ref _received, file.Length);
        await Copy(answer, file);
    }

    private async Task Copy(HttpResponseMessage answer, Stream target)
    {
        await using var source = await answer.Content.ReadAsStreamAsync(_cancellation.Token);
        var buffer = new byte[1 << 16];
        while (await source.ReadAsync(buffer, _cancellation.Token) is > 0 and var count)
        {
            if (BytesReceived + count > SizeLimit)
                throw new IOException($"The answer is longer than {SizeLimit} bytes.");
            await target.WriteAsync(buffer.AsMemory(0, count));
            Interlocked.Add(ref _received, count);
            _cancellation.CancelAfter(Timeout);
        }
    }
}
