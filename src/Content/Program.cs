using Content;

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
        case ["--check"] or ["--check", "--planned"]:
            return new ContentCheck(workspace, Console.Out).Run(listPlanned: args.Length > 1) ? 0 : 1;
        default:
            Console.Error.WriteLine("usage: Content [--only maker...] [--check [--planned]] [--sheets folder [atlas or maker...]]");
            return 2;
    }
}
catch (ContentException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
