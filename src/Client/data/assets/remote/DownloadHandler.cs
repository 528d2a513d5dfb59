namespace Client;

/// <summary>Downloads one bundle in as many attempts as it takes, and pauses longer after each failure.</summary>
public sealed class DownloadHandler(Func<string> url, string file, string? digest)
{
    /// <summary>Failures in a row that bring no further byte, after which the download is given up.</summary>
    public const int MostAttempts = 5;

    private const double FirstPause = 1;

    private readonly string _partialFile = file + ".temp";
    private readonly string _bundle = Path.GetFileName(file);
    private ResumableDownload? _attempt;
    private double _retryAt = double.PositiveInfinity;
    private long _longestPartial;
    private int _failures;

    /// <summary>Raised once, when the file is in place or the download has been given up.</summary>
    public event Action? DownCallback;

    public void SetDone() => Guard.Each(DownCallback);

    internal void Start()
    {
        _retryAt = double.PositiveInfinity;
        CoreUtils.logService.Info("DoDownload {0}", _bundle);
        _attempt = new ResumableDownload(url(), _partialFile, file, digest);
        _attempt.Start(OnAttemptEnded);
    }

    internal void Update()
    {
        if (Time.RealNow >= _retryAt)
            Start();
    }

    internal void Cancel() => _attempt?.Cancel();

    private void OnAttemptEnded(DownloadOutcome outcome, string? reason)
    {
        if (outcome != DownloadOutcome.Complete)
        {
            Fail(outcome == DownloadOutcome.Unreachable ? "request {0} length failed: {1}" : "download {0} failed: {1}", reason);
            return;
        }

        CoreUtils.logService.Info("download {0} success", _bundle);
        SetDone();
    }

    private void Fail(string format, string? reason)
    {
        CoreUtils.logService.Error(format, _bundle, reason);
        var partialLength = ResumableDownload.LengthOf(_partialFile);
        _failures = partialLength > _longestPartial ? 1 : _failures + 1;
        _longestPartial = Math.Max(_longestPartial, partialLength);
        if (_failures < MostAttempts)
            _retryAt = Time.RealNow + (FirstPause * (1 << (_failures - 1)));
        else
            SetDone();
    }
}
