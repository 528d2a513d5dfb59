using Engine;

namespace Generators;

/// <summary>A project's ViewKinds.txt: settings, then for each kind of view a section with its base and fixed code.</summary>
internal sealed class ViewKinds
{
    public const string FileName = "ViewKinds.txt";

    private readonly Dictionary<string, string> _settings = [];
    private readonly Dictionary<string, ViewKind> _kinds = [];
    private readonly string _file;

    public ViewKinds(string text, string file)
    {
        _file = file;
        ViewKind? kind = null;
        foreach (var line in text.Split('\n').Select(line => line.TrimEnd()).Where(line => !line.StartsWith("#", StringComparison.Ordinal)))
        {
            if (line.StartsWith("==", StringComparison.Ordinal))
            {
                var head = line.TrimStart('=').Split(':');
                _kinds[head[0].Trim()] = kind = new ViewKind(head.Length > 1 ? head[1].Trim() : "");
            }
            else if (kind != null)
            {
                kind.Code.Add(line);
            }
            else if (line.Split(['='], 2) is { Length: 2 } setting)
            {
                _settings[setting[0].Trim()] = setting[1].Trim();
            }
        }
    }

    public string Namespace => Setting("namespace");

    /// <summary>The views' own namespace, then those they use.</summary>
    public IReadOnlyList<string> Namespaces => [Namespace, .. TemplateFiles.Words(Setting("using"))];

    /// <summary>The expression that gives the component {type} of the root object.</summary>
    public string FindOnRoot => Setting("root");

    /// <summary>The expression that gives the component {type} of the child at {path}.</summary>
    public string FindOnChild => Setting("child");

    public ViewKind? Find(string name) => _kinds.TryGetValue(name, out var kind) ? kind : null;

    private string Setting(string name) =>
        _settings.TryGetValue(name, out var value) ? value : throw new TemplateException(_file, 1, $"The setting \"{name}\" is missing.");
}

/// <summary>The base class and the fixed members of one kind of view.</summary>
internal sealed class ViewKind(string baseClass)
{
    public string Base => baseClass;

    public List<string> Code { get; } = [];
}
