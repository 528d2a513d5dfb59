using Launcher;

var usage = $"""
    usage: Game [options]
      --server HOST:PORT play on that login server, not on the local one
      --data FOLDER      where the player's data is kept
      --platform FILE    what the platform's stand-in says: maintenance, updates, failures (docs/platform.md)
    {Launch.Usage}
    {TemplatePreview.Usage}
    {Samples.Usage}
    """;

try
{
    var line = new CommandLine(args);
    if (!line.Flag("--help"))
    {
        return line.Flag("preview") ? Preview.Run(line)
            : line.Flag("samples") ? Samples.Run(line)
            : line.Flag("sdk-demo") ? Samples.RunSdkDemo(line)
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
