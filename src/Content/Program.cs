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
        case ["--check"]:
            return new ContentCheck(workspace, Console.Out).Run() ? 0 : 1;
        default:
            Console.Error.WriteLine("usage: Content [--only maker...] [--check] [--sheets folder [atlas or maker...]]");
            return 2;
    }
}
catch (ContentException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
