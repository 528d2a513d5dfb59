using System.Globalization;
using Content;

// A disk that is full while Skia writes a picture reaches no "catch". Of all drawings that fail then, one tells.
var isTold = 0;
AppDomain.CurrentDomain.UnhandledException += (_, failure) =>
{
    if (Interlocked.Exchange(ref isTold, 1) != 0)
        Thread.Sleep(Timeout.Infinite);
    Environment.Exit(Report((Exception)failure.ExceptionObject));
};

try
{
    var workspace = Workspace.Find();
    switch (args)
    {
        case []:
            new ContentBuild(workspace).Run();
            return 0;
        case ["--only", .. var makers]:
            new ContentBuild(workspace).Run(makers);
            return 0;
        case ["--sheets", var folder, .. var names]:
            new ContactSheets(workspace, folder).Write(names);
            return 0;
        case ["--check"]:
            return new ContentCheck(workspace, Console.Out).Run() ? 0 : 1;
        case ["--scale", var column, var factor, .. var ranges]:
            Console.WriteLine($"{new TableCurve(workspace).Scale(column, double.Parse(factor, CultureInfo.InvariantCulture), ranges)} cells changed");
            return 0;
        default:
            Console.Error.WriteLine("usage: Content [--only maker...] [--check] [--sheets folder [atlas or maker...]] [--scale table.column factor [column=from..to...]]");
            return 2;
    }
}
catch (Exception error) when (error is ContentException or IOException)
{
    return Report(error);
}

static int Report(Exception error)
{
    Console.Error.WriteLine(error is ContentException ? error.Message : $"error CONTENT: {(error is IOException ? error.Message : error)}");
    return 1;
}
