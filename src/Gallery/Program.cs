/*
 * Runs one sample page, chosen by name on the command line, or the template preview when that flag
 * is given. Pages are found by reflection, so a new IPage class with a parameterless constructor
 * joins the choice and the usage text by itself. A FormatException thrown on the way prints the
 * usage and ends with exit code 2.
 */
using Gallery;
using Tables;

var pages = typeof(IPage).Assembly.GetTypes()
    .Where(type => type.IsClass && type.IsAssignableTo(typeof(IPage)))
    .Select(type => (IPage)Activator.CreateInstance(type)!)
    .OrderBy(page => page.Name)
    .ToList();

try
{
    AppFolders.Use(ContentFolder.Find());
    Assets.Mount(AppFolders.Content, "gallery", "materials");
    TemplateTypes.RegisterNeighboursOf<IPage>();
    var line = new CommandLine(args);
    if (line.Flag("preview"))
        return new TemplatePreview(line).Run(_ => { });

    var launch = new Launch(line);
    var language = int.Parse(line.Value("--language") ?? $"{(int)SystemLanguage.English}");
    var page = pages.Find(page => line.Flag(page.Name)) ?? throw new FormatException("Name a page.");
    // Comes after each option has been read, since whatever is still unread here is refused.
    line.RefuseRest();
    return launch.Run($"Gallery: {page.Name}", () => page.Open(language));
}
catch (FormatException error)
{
    Console.Error.WriteLine($"""
        {error.Message}
        usage: Gallery {string.Join('|', pages.Select(page => page.Name))} [options]
          --language N       1 Arabic, 10 English, 15 German, 40 Chinese
        {Launch.Usage}
        {TemplatePreview.Usage}
        """);
    return 2;
}
