using log4net.Appender;

namespace Client;

/// <summary>A rolling log file whose configured name is relative to the game's log directory.</summary>
public sealed class RollingLogFileAppender : RollingFileAppender
{
    public static string LogDirectory { get; set; } = "";

    public override void ActivateOptions()
    {
        File = Path.Combine(LogDirectory, File ?? "");
        base.ActivateOptions();
        Log.Info($"[logfilePath]:{File}");
    }
}
