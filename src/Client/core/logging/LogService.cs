/*
 * Passes messages to the console log and copies what the console writes into log4net files. Init
 * starts loading the configuration; once it is parsed, TryConfigure sets up the loggers and
 * subscribes Capture to Log.Written, which brings the messages of Info, Warn and Error back for
 * the file. Record and BackgroundLog go straight to their loggers and write nothing until that has
 * happened. Shut ends the copying.
 */
using System.Globalization;
using System.Text;
using System.Xml;
using log4net;
using log4net.Config;
using log4net.Core;
using log4net.Repository.Hierarchy;
using log4net.Util;

namespace Client;

/// <summary>The logging module. It copies every console message, from any thread, into the files that "Logging.xml" describes.</summary>
public sealed class LogService : Module, ILogService
{
    public const string ConfigFileName = "Logging.xml";

    /// <summary>
    /// A repository of its own, so that resetting or shutting it down leaves other log4net loggers
    /// alone.
    /// </summary>
    private readonly Hierarchy m_repository = new() { Name = nameof(LogService) };
    private readonly Dictionary<string, ILog> m_dictoryLogger = [];
    private ILog? m_engineLogger;
    private ILog? m_recordLogger;
    private bool m_bConfigLoad;
    private bool m_recordEnable;
    /// <summary>
    /// Keeps a load that finishes after Shut from configuring the repository and subscribing again.
    /// </summary>
    private bool m_isShut;

    /// <summary>A non-fatal report for each error message, raised on the thread that logged it. A crash reporter listens here.</summary>
    public static event Action<Exception>? ErrorReported;

    public override void Init()
    {
        // Set before loading, because the appenders join this directory to their file names when
        // the configuration activates them.
        RollingLogFileAppender.LogDirectory = AppFolders.Temporary;
        Log.Info(AppFolders.Temporary);
        LoadConfiguration();
    }

    public override void Shut()
    {
        base.Shut();
        m_isShut = true;
        // Unsubscribed before the repository closes, so that later messages are not sent to closed
        // appenders.
        Log.Written -= Capture;
        m_repository.Shutdown();
    }

    public void SetLogDir(string logDir)
    {
        RollingLogFileAppender.LogDirectory = logDir;
        // Open appenders keep their old path, so the configuration must be applied again. Before
        // the first load completes nothing more is needed, as that load will read the new
        // directory.
        if (m_bConfigLoad)
            LoadConfiguration();
    }

    public void Info(string message) => Log.Info(message);

    public void Info(string format, params ReadOnlySpan<object?> args) => Write(LogKind.Log, format, args);

    public void Info(string message, Color color) => Write(LogKind.Log, message, color);

    public void Warn(string message) => Log.Warning(message);

    public void Warn(string format, params ReadOnlySpan<object?> args) => Write(LogKind.Warning, format, args);

    public void Warn(string message, Color color) => Write(LogKind.Warning, message, color);

    public void Error(string message) => Log.Error(message);

    public void Error(string format, params ReadOnlySpan<object?> args) => Write(LogKind.Error, format, args);

    public void Error(string message, Color color) => Write(LogKind.Error, message, color);

    public void SetupRecord(bool recordEnable) => m_recordEnable = recordEnable;

    /// <summary>
    /// Passed as an argument, so that braces in the message are not taken for placeholders.
    /// </summary>
    public void Record(string message) => Record("{0}", message);

    public void Record(string format, params ReadOnlySpan<object?> args)
    {
        if (m_recordEnable)
            m_recordLogger?.Info(string.Format(CultureInfo.InvariantCulture, format, args));
    }

    public ILog GetLogger(string loggerName)
    {
        if (!m_dictoryLogger.TryGetValue(loggerName, out var logger))
            m_dictoryLogger[loggerName] = logger = new LogImpl(m_repository.GetLogger(loggerName));
        return logger;
    }

    /// <summary>Writes to the log file alone, whatever the console's filter.</summary>
    public void BackgroundLog(string message) => m_engineLogger?.Info(message);

    /// <summary>
    /// The exception is created but not thrown, so it has no stack trace of its own; Capture puts
    /// the trace into the text.
    /// </summary>
    public void UploadErrorToFirebase(string message) => ErrorReported?.Invoke(new Exception(message));

    /// <summary>For the content check: what the shipped description of the log files says wrongly; null if it is sound.</summary>
    public static string? FindFault()
    {
        var (path, scratch) = (Path.Combine(AppFolders.Content, ConfigFileName), new Hierarchy());
        var bytes = File.ReadAllBytes(path);
        CoreUtils.Decrypt(bytes);
        var document = new XmlDocument();
        document.Load(new MemoryStream(bytes));
        // Silences only the printing; Configure still returns the messages that are searched here.
        LogLog.EmitInternalMessages = false;
        var fault = XmlConfigurator.Configure(scratch, document.DocumentElement!).Cast<LogLog>()
            .FirstOrDefault(message => message.Prefix.Contains("ERROR", StringComparison.Ordinal));
        scratch.Shutdown();
        if (fault == null)
            return null;

        // The message has the wrong name in brackets, and no line.
        var name = fault.Message.Split('[', ']').ElementAtOrDefault(1)?.Split('.')[^1] ?? "";
        var line = Array.FindIndex(Encoding.UTF8.GetString(bytes).Split('\n'), text => text.Contains(name));
        return $"{AppFolders.SourceOf(path)}({line + 1}): {fault.Message}";
    }

    private static void Write(LogKind kind, string format, ReadOnlySpan<object?> args)
    {
        if (Log.IsAllowed(kind))
            Log.Write(kind, string.Format(CultureInfo.InvariantCulture, format, args));
    }

    private static void Write(LogKind kind, string message, Color color)
    {
        if (!Log.IsAllowed(kind))
            return;

        // Channels are expected from 0 to 1 and are truncated: 1, 0.5 and 0 become 255, 127 and 0,
        // written as #FF7F00.
        var (red, green, blue) = ((int)(color.R * 255), (int)(color.G * 255), (int)(color.B * 255));
        Log.Write(kind, $"<b><color=#{red:X2}{green:X2}{blue:X2}>{message}</color></b>\n");
    }

    private void LoadConfiguration()
    {
        var path = Path.Combine(AppFolders.Content, ConfigFileName);
        CoreUtils.LoadFileAsync(path, bytes =>
        {
            if (m_isShut)
                return;

            // The game runs without log files rather than not at all.
            if (bytes == null || !TryConfigure(path, bytes))
                Log.Warning($"load file {path} failure!");
            // Reached after a failed load too, so that whatever waits for this module goes on. The
            // check keeps a reload by SetLogDir from signalling twice.
            if (!Initialized())
                OnInitialized();
        });
    }

    /// <summary>
    /// Parses before touching the repository, so malformed XML returns false and leaves an earlier
    /// configuration at work. Decrypt changes the bytes in place.
    /// </summary>
    private bool TryConfigure(string path, byte[] bytes)
    {
        var document = new XmlDocument();
        try
        {
            CoreUtils.Decrypt(bytes);
            document.Load(new MemoryStream(bytes));
        }
        catch (XmlException)
        {
            return false;
        }

        Log.Info($"load file {path} successed! {Time.RealNow:0.###}");
        // On a reload this prevents a second subscription, which would write each message twice.
        // It also keeps Capture out while the appenders are replaced, since they log their paths
        // on activation.
        Log.Written -= Capture;
        m_repository.ResetConfiguration();
        // On a full disk it would print a trace for each file that it cannot write.
        LogLog.EmitInternalMessages = Log.PrintsTraces;
        XmlConfigurator.Configure(m_repository, document.DocumentElement!);
        m_engineLogger = GetLogger("Engine");
        m_recordLogger = GetLogger("Record");
        m_bConfigLoad = true;
        Log.Written += Capture;
        BackgroundLog($"Version {VersionUtil.BuildName}, {Device.SystemName}");
        return true;
    }

    /// <summary>
    /// Runs on the thread that logged. Errors and exceptions are both written at error level, but
    /// only errors are also reported through ErrorReported.
    /// </summary>
    private void Capture(string message, string stackTrace, LogKind kind)
    {
        var text = stackTrace.Length == 0 ? message : $"{message}\r\n{stackTrace}";
        switch (kind)
        {
            case LogKind.Error:
                m_engineLogger?.Error(text);
                UploadErrorToFirebase(text);
                break;
            case LogKind.Exception:
                m_engineLogger?.Error(text);
                break;
            case LogKind.Assert or LogKind.Warning:
                m_engineLogger?.Warn(text);
                break;
            case LogKind.Log:
                m_engineLogger?.Info(text);
                break;
        }
    }
}
