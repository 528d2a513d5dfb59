namespace Client;

/// <summary>Downloads one bundle in as many attempts as it takes, and pauses longer after each failure.</summary>
public sealed class DownloadHandler(Func<string> url, string file, string? digest)
{
    /// <summary>Failures in a row that bring no further byte, after which the download is given up.</summary>
    public const int MostAttempts = 5;

    private const double FirstPause = 1;

    private readonly string m_partialFile = file + ".temp";
    private readonly string m_bundle = Path.GetFileName(file);
    private ResumableDownload? m_attempt;
    private double m_retryAt = double.PositiveInfinity;
    private long m_longestPartial;
    private int m_failures;

    /// <summary>Raised once, when the file is in place or the download has been given up.</summary>
    public event Action? DownCallback;

    public void SetDone() => Guard.Each(DownCallback);

    internal void Start()
    {
        m_retryAt = double.PositiveInfinity;
        Log.Info($"DoDownload {m_bundle}");
        if (ResumableDownload.ObjectionTo(url(), digest) is { } objection)
        {
            Log.Error($"{m_bundle} is refused: {objection}");

            // Later, as with every other end: whoever has asked for the bundle has yet to begin listening.
            MainThread.Post(SetDone);
            return;
        }

        m_attempt = new ResumableDownload(url(), m_partialFile, file, digest);
        m_attempt.Start(OnAttemptEnded);
    }

    internal void Update()
    {
        if (Time.RealNow >= m_retryAt)
            Start();
    }

    internal void Cancel() => m_attempt?.Cancel();

    private void OnAttemptEnded(DownloadOutcome outcome, string? reason)
    {
        if (outcome != DownloadOutcome.Complete)
        {
            Fail(outcome == DownloadOutcome.Unreachable ? $"request {m_bundle} length failed: {reason}" : $"download {m_bundle} failed: {reason}");
            return;
        }

        Log.Info($"download {m_bundle} success");
        SetDone();
    }

    private void Fail(string message)
    {
        Log.Error(message);
        var partialLength = ResumableDownload.LengthOf(m_partialFile);
        m_failures = partialLength > m_longestPartial ? 1 : m_failures + 1;
        m_longestPartial = Math.Max(m_longestPartial, partialLength);
        if (m_failures < MostAttempts)
            m_retryAt = Time.RealNow + (FirstPause * (1 << (m_failures - 1)));
        else
            SetDone();
    }
}
