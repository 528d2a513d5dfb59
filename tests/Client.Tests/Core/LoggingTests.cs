/*
 * Checks the log output by writing messages and then reading the files in the temporary "logs"
 * folder. Each test calls Quit() before ReadLog, so that the files are read only after the client
 * has shut down.
 */
namespace Client.Tests;

public sealed class LoggingTests : ClientTest
{
    [Fact]
    public void MessagesThatPassTheFilterReachTheFileAndErrorsAreReported()
    {
        Boot();
        var reports = new List<string>();
        void Report(Exception error) => reports.Add(error.Message);
        LogService.ErrorReported += Report;
        Log.Filter = LogKind.Warning;

        // Two placeholders but only one argument: formatting this text would throw, so the filter
        // has to drop the message first.
        CoreUtils.logService.Info("hidden {0} {1}", "and never formatted");
        // The colour is written as hex bytes: 0.5 * 255 = 127.5, cut to 127, gives 7F.
        CoreUtils.logService.Warn("x", new Color(1, 0.5f, 0));
        CoreUtils.logService.Error("broken {0}", 7);
        LogService.ErrorReported -= Report;
        Quit();

        var file = ReadLog("game.log");
        Assert.DoesNotContain("hidden", file);
        Assert.Contains("WARN  <b><color=#FF7F00>x</color></b>", file);
        Assert.Contains("ERROR broken 7", file);
        Assert.Equal(["broken 7"], reports);
    }

    [Fact]
    public void TheRecordLogWritesOnlyWhileItIsOn()
    {
        Boot();

        CoreUtils.logService.Record("before");
        CoreUtils.logService.SetupRecord(true);
        CoreUtils.logService.Record("march {0}", 12);
        Quit();

        Assert.EndsWith(" march 12", Assert.Single(ReadLog("record.log").Split('\n', StringSplitOptions.RemoveEmptyEntries)).Trim());
    }

    private static string ReadLog(string name) => File.ReadAllText(Path.Combine(AppFolders.Temporary, "logs", name));
}
