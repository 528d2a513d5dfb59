using System.Security.Cryptography;

namespace Client;

/// <summary>Downloads one bundle: continues a partial file, checks length and digest, and pauses longer after each failure.</summary>
public sealed class DownloadHandler(Func<string> url, string file, string? digest)
{
    /// <summary>Failures in a row that bring no further byte, after which the download is given up.</summary>
    public const int MostAttempts = 5;

    private const double FirstPause = 1;

    private readonly string _partialFile = file + ".temp";
    private readonly string _bundle = Path.GetFileName(file);
    private WebRequest? _request;
    private double _retryAt = double.PositiveInfinity;
    private long _longestPartial;
    private int _failures;
    private bool _isCancelled;

    /// <summary>Raised once, when the file is in place or the download has been given up.</summary>
    public event Action? DownCallback;

    private long PartialLength => File.Exists(_partialFile) ? new FileInfo(_partialFile).Length : 0;

    public void SetDone() => Guard.Each(DownCallback);

    internal void Start()
    {
        _retryAt = double.PositiveInfinity;
        CoreUtils.logService.Info("DoDownload {0}", _bundle);
        _request = WebRequest.Head(url()).Send(OnLength);
    }

    internal void Update()
    {
        if (Time.RealNow >= _retryAt)
            Start();
    }

    internal void Cancel()
    {
        _isCancelled = true;
        _request?.Cancel();
    }

    private void OnLength(WebResponse head)
    {
        if (!head.IsSuccess)
        {
            Fail("request {0} length failed: {1}", head.Error);
            return;
        }

        long? length = long.TryParse(head.Headers.GetValueOrDefault("Content-Length"), out var told) && told > 0 ? told : null;
        if (PartialLength >= length)
        {
            Finish(length);
            return;
        }

        _request = WebRequest.Download(url(), _partialFile);
        if (PartialLength == 0)
            _request.Headers["Range"] = "bytes=0-";

        _request.SizeLimit = Math.Min(length ?? long.MaxValue, _request.SizeLimit);
        _request.Send(response => OnBody(response, length));
    }

    private void OnBody(WebResponse response, long? length)
    {
        const int RangeRefused = 416;
        if (response.IsSuccess)
            Finish(length);
        else if (response.Status == RangeRefused)
            Conclude(() => Discard("the server refuses the range"));
        else
            Fail("download {0} failed: {1}", response.Error);
    }

    private void Finish(long? length) => Conclude(() => Install(length));

    /// <summary>Runs a step on the files on a worker; it gives what went wrong, or null when the bundle is in place.</summary>
    private void Conclude(Func<string?> step) => Task.Run(step).ContinueWith(
        task => MainThread.Post(() => OnConcluded(task.Exception?.GetBaseException().Message ?? task.Result)), TaskScheduler.Default);

    private string? Install(long? length)
    {
        if (PartialLength < length)
            return $"{PartialLength} of {length} bytes have arrived";
        if (PartialLength > length)
            return Discard("the file is longer than the server's");
        if (digest != null && !digest.Equals(PartialDigest(), StringComparison.OrdinalIgnoreCase))
            return Discard("the digest is wrong");

        File.Move(_partialFile, file, overwrite: true);
        return null;
    }

    private string PartialDigest()
    {
        using var stream = File.OpenRead(_partialFile);
        return Convert.ToHexString(SHA256.HashData(stream));
    }

    private string Discard(string reason)
    {
        File.Delete(_partialFile);
        return reason;
    }

    private void OnConcluded(string? problem)
    {
        if (_isCancelled)
            return;

        if (problem != null)
        {
            Fail("download {0} failed: {1}", problem);
            return;
        }

        CoreUtils.logService.Info("download {0} success", _bundle);
        SetDone();
    }

    private void Fail(string format, string? reason)
    {
        CoreUtils.logService.Error(format, _bundle, reason);
        _failures = PartialLength > _longestPartial ? 1 : _failures + 1;
        _longestPartial = Math.Max(_longestPartial, PartialLength);
        if (_failures < MostAttempts)
            _retryAt = Time.RealNow + (FirstPause * (1 << (_failures - 1)));
        else
            SetDone();
    }
}
