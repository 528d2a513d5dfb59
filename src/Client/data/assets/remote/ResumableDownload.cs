using System.Security.Cryptography;

namespace Client;

/// <summary>How one attempt at a download has ended.</summary>
public enum DownloadOutcome
{
    Complete,

    /// <summary>The server did not tell the file's length.</summary>
    Unreachable,

    /// <summary>What has arrived is kept for the next attempt.</summary>
    Interrupted,

    /// <summary>What had arrived was not the server's file, and is deleted.</summary>
    Discarded,
}

/// <summary>
/// One attempt to fetch a file: continues the partial file, and checks it against the server's length and a SHA-256 digest.
/// </summary>
/// <param name="file">Where the partial file is moved once it has passed the checks; the two may be the same.</param>
public sealed class ResumableDownload(string url, string partialFile, string file, string? digest)
{
    private const int RangeRefused = 416;

    private Action<DownloadOutcome, string?>? m_onEnded;
    private WebRequest? m_request;
    private long m_resumedAt;

    /// <summary>Raised with the number of bytes that are lacking, or 0 if the server does not tell. Not raised for a whole file.</summary>
    public event Action<long>? TransferStarted;

    /// <summary>What this attempt has added to the file.</summary>
    public long BytesReceived => Math.Max(0, (m_request?.BytesReceived ?? 0) - m_resumedAt);

    private long PartialLength => LengthOf(partialFile);

    /// <summary>Why a part of the game must not be fetched so; null if it may be. Plain HTTP is taken only from this machine.</summary>
    public static string? ObjectionTo(string url, string? digest)
    {
        Uri.TryCreate(url, UriKind.Absolute, out var uri);
        if (uri is not ({ Scheme: "https" } or { Scheme: "http", IsLoopback: true }))
            return "its address is not HTTPS";
        return digest?.Length == SHA256.HashSizeInBytes * 2 && digest.All(char.IsAsciiHexDigit) ? null : "it has no SHA-256 digest";
    }

    /// <summary>0 for a file that does not exist.</summary>
    public static long LengthOf(string path) => new FileInfo(path) is { Exists: true } info ? info.Length : 0;

    /// <param name="onEnded">Called once on the main thread, with the reason of a failure, unless the attempt is cancelled.</param>
    public void Start(Action<DownloadOutcome, string?> onEnded)
    {
        m_onEnded = onEnded;
        m_request = WebRequest.Head(url).Send(OnLength);
    }

    public void Cancel()
    {
        m_onEnded = null;
        m_request?.Cancel();
    }

    private void OnLength(WebResponse head)
    {
        if (!head.IsSuccess)
        {
            m_onEnded?.Invoke(DownloadOutcome.Unreachable, head.Error);
            return;
        }

        long? length = long.TryParse(head.Headers.GetValueOrDefault("Content-Length"), out var told) && told > 0 ? told : null;
        m_resumedAt = PartialLength;
        if (m_resumedAt >= length)
        {
            Conclude(() => Install(length));
            return;
        }

        m_request = WebRequest.Download(url, partialFile);
        if (m_resumedAt == 0)
            m_request.Headers["Range"] = "bytes=0-";

        m_request.SizeLimit = Math.Min(length ?? long.MaxValue, m_request.SizeLimit);
        m_request.Send(response => OnBody(response, length));
        TransferStarted?.Invoke(length - m_resumedAt ?? 0);
    }

    private void OnBody(WebResponse response, long? length)
    {
        if (response.IsSuccess)
            Conclude(() => Install(length));
        else if (response.Status == RangeRefused)
            Conclude(() => Discard("the server refuses the range"));
        else
            m_onEnded?.Invoke(DownloadOutcome.Interrupted, response.Error);
    }

    /// <summary>Runs a step on the files on a worker, and ends the attempt with its result.</summary>
    private void Conclude(Func<(DownloadOutcome, string?)> step) => Workers.Watch(Task.Run(step).ContinueWith(
        task =>
        {
            var (outcome, reason) = task.Exception is { } error
                ? (DownloadOutcome.Interrupted, error.GetBaseException().Message)
                : task.Result;
            MainThread.Post(() => m_onEnded?.Invoke(outcome, reason));
        },
        TaskScheduler.Default));

    private (DownloadOutcome, string?) Install(long? length)
    {
        if (PartialLength < length)
            return (DownloadOutcome.Interrupted, $"{PartialLength} of {length} bytes have arrived");
        if (PartialLength > length)
            return Discard("the file is longer than the server's");
        if (digest != null && !digest.Equals(PartialDigest(), StringComparison.OrdinalIgnoreCase))
            return Discard("the digest is wrong");

        if (partialFile != file)
            Files.Rename(partialFile, file);
        return (DownloadOutcome.Complete, null);
    }

    private string PartialDigest()
    {
        using var stream = File.OpenRead(partialFile);
        return Convert.ToHexString(SHA256.HashData(stream));
    }

    private (DownloadOutcome, string?) Discard(string reason)
    {
        File.Delete(partialFile);
        return (DownloadOutcome.Discarded, reason);
    }
}
