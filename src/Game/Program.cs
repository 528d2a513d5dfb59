using System.Globalization;
using Launcher;

// Numbers are written and read in one way everywhere, also where the player's environment switches the system's own on.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

var usage = $"""
    usage: Game [options]
    {PlayOptions.Usage}
    {Launch.Usage}
    {Roads.Usage}
    {TemplatePreview.Usage}
    {Samples.Usage}
    """;

AppFolders.SourceOf = Tables.ContentFolder.SourceOf;
try
{
    var line = new CommandLine(args);
    if (!line.Flag("--help"))
    {
        return line.Flag("preview") ? Preview.Run(line)
            : line.Flag("samples") ? Samples.Run(line)
            : line.Flag("sdk-demo") ? Samples.RunSdkDemo(line)
            : line.Flag("roads") ? Roads.Run(line)
            : Play.Run(line);
    }

    Console.WriteLine(usage);
    return 0;
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message}\n{usage}");
    return 2;
}
catch (TemplateException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
catch (Exception error) when (!Log.PrintsTraces)
{
    // The log keeps the trace.
    Log.Exception(error);
    return 1;
}
