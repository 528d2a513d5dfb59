namespace Client;

/// <summary>Writes to the console, and from there into the log files. A format is applied only if the message passes the filter.</summary>
public interface ILogService : IModule
{
    void SetLogDir(string logDir);

    void Info(string message);

    void Info(string format, params ReadOnlySpan<object?> args);

    void Info(string message, Color color);

    void Warn(string message);

    void Warn(string format, params ReadOnlySpan<object?> args);

    void Warn(string message, Color color);

    void Error(string message);

    void Error(string format, params ReadOnlySpan<object?> args);

    void Error(string message, Color color);

    /// <summary>Switches the record log on or off: a trace of marches in a file of its own, which the filter does not touch.</summary>
    void SetupRecord(bool recordEnable);

    void Record(string message);

    void Record(string format, params ReadOnlySpan<object?> args);
}
