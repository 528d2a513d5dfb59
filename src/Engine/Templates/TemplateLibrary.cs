namespace Engine;

/// <summary>The templates and styles of the mounted content. A file is read when it is first needed.</summary>
internal sealed class TemplateLibrary(AssetFiles files) : ITemplateSource
{
    private static TemplateLibrary? s_current;
    private static Task s_reading = Task.CompletedTask;

    private readonly AssetFiles _files = files;
    private readonly Dictionary<string, MarkupElement> _parsed = [];

    public static TemplateLibrary Current
    {
        get
        {
            s_reading.Wait();
            return s_current?._files == Assets.Files ? s_current : s_current = new TemplateLibrary(Assets.Files);
        }
    }

    public StyleSheet Styles => field ??= new StyleSheet(_files.Where(TemplateFiles.IsStyleSheet).Select(Parse));

    /// <summary>The names of all templates, scenes and data assets.</summary>
    public IEnumerable<string> Names => _files
        .Where(name => name.EndsWith(".xml", StringComparison.Ordinal)
            && !TemplateFiles.IsStyleSheet(name) && !TemplateFiles.IsLibrary(name))
        .Select(path => Path.GetFileNameWithoutExtension(path))
        .Union(Shared.Keys);

    private Dictionary<string, MarkupElement> Shared => field ??= ReadShared();

    /// <summary>Has a worker read the files that nearly every template needs. Whoever comes before it has ended waits for it.</summary>
    public static void ReadAhead()
    {
        var library = Current;
        s_reading = Task.Run(() =>
        {
            try
            {
                _ = (library.Styles, library.Shared);
            }
            catch (Exception)
            {
                // Who needs the faulty file meets the fault again.
            }
        });
    }

    public MarkupElement? FindTemplate(string name) =>
        _files.Named(name + ".xml") is { } path ? Parse(path) : Shared.GetValueOrDefault(name[(name.LastIndexOf('/') + 1)..]);

    public MarkupElement? FindStyle(string name) => Styles.FindStyle(name);

    public bool IsComponent(string name) => TemplateTypes.FindComponent(name) != null;

    private Dictionary<string, MarkupElement> ReadShared()
    {
        var shared = new Dictionary<string, MarkupElement>();
        foreach (var definition in _files.Where(TemplateFiles.IsLibrary).SelectMany(path => Parse(path).Children))
            TemplateFiles.Define(shared, definition.Require("name"), definition);

        return shared;
    }

    private MarkupElement Parse(string path) =>
        _parsed.TryGetValue(path, out var root) ? root : _parsed[path] = MarkupElement.Parse(File.ReadAllText(path), AppFolders.SourceOf(path));
}
