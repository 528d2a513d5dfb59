using System.Globalization;
using Content;

// The game reads what is written here, wherever it is built.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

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
            return new ContentBuild(workspace).Run() ? 0 : 1;
        case ["--only", .. var makers]:
            return new ContentBuild(workspace).Run(makers) ? 0 : 1;
        case ["--sheets", var folder, .. var names]:
            new ContactSheets(workspace, folder).Write(names);
            return 0;
        case ["--check"]:
            // What is only copied is brought up to date, so that the game does not load what has been mended meanwhile.
            var isBuilt = new ContentBuild(workspace).Run("plain", "config", "web");
            var game = Task.Run(() => GameCheck.Run(workspace));
            try
            {
                return isBuilt & new ContentCheck(workspace, Console.Out).Run() & game.Result ? 0 : 1;
            }
            finally
            {
                game.Wait();
            }

        case ["--free", .. var names]:
            foreach (var line in FreeIds.Of(workspace, names))
                Console.WriteLine(line);
            return 0;
        case ["--scale", var column, var factor, .. var ranges]:
            Console.WriteLine($"{new TableCurve(workspace).Scale(column, double.Parse(factor, CultureInfo.InvariantCulture), ranges)} cells changed");
            return 0;
        case ["--hotfix", var folder, var text] when int.TryParse(text, out var number) && number is > 0 and < 100:
            if (!new ContentBuild(workspace).Run())
                return 1;
            new HotfixArchive(workspace, Console.Out).Make(folder, number);
            return 0;
        default:
            Console.Error.WriteLine("usage: Content [--only maker...] [--check] [--free [table or file of texts...]] [--hotfix published-game number] [--sheets folder [atlas or maker...]] [--scale table.column factor [column=from..to...]]");
            return 2;
    }
}
catch (Exception error) when (error is ContentException or IOException or AggregateException)
{
    return Report(error);
}

static int Report(Exception error)
{
    ContentException.Tell(error);
    return 1;
}
