using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Tables;

namespace Content;

/// <summary>The code, templates, tables and texts of a checkout, read once for all checks.</summary>
public sealed class Sources
{
    private static readonly string[] s_codeFolders = ["src/Client", "src/Server", "src/Game", "src/Tables/Rules"];
    private static readonly string[] s_templateFolders = ["assets/ui", "assets/world", "assets/fx", "assets/scenes", "assets/data"];

    private readonly List<Mention> _codeLines, _clipLines;

    public Sources(Workspace workspace)
    {
        Workspace = workspace;
        Tables = TableSource.ReadAll(workspace);
        Texts = TextSource.Read(workspace);
        Templates = s_templateFolders.SelectMany(folder => workspace.Files(folder, "*.xml")).ToDictionary(file => file, ReadXml);
        _codeLines = [.. s_codeFolders.SelectMany(folder => workspace.Files(folder, "*.cs")).Where(IsWrittenByHand).SelectMany(ReadLines)];
        _clipLines = [.. s_templateFolders.SelectMany(folder => new[] { "*.anim", "*.json" }.SelectMany(kind => workspace.Files(folder, kind))).SelectMany(ReadLines)];
    }

    public Workspace Workspace { get; }

    public IReadOnlyDictionary<string, TableSource> Tables { get; }

    public TextSource Texts { get; }

    /// <summary>The root element of each file of templates or styles, by its path.</summary>
    public IReadOnlyDictionary<string, XElement> Templates { get; }

    /// <summary>What the group "name" of a pattern matches in the lines of the game's code, comment lines excepted.</summary>
    public IEnumerable<Mention> InCode(Regex pattern) => _codeLines.SelectMany(line => Matches(pattern, line));

    /// <summary>What the group "name" of a pattern matches in the attributes of templates, each written <c>name="value"</c>.</summary>
    public IEnumerable<Mention> InTemplates(Regex pattern) =>
        from template in Templates
        from attribute in template.Value.DescendantsAndSelf().Attributes()
        let place = new SourcePlace(template.Key, ((IXmlLineInfo)attribute).LineNumber)
        from mention in Matches(pattern, new Mention($"{attribute.Name}=\"{attribute.Value}\"", place))
        select mention;

    /// <summary>The same for the lines of clips and skeletons.</summary>
    public IEnumerable<Mention> InClips(Regex pattern) => _clipLines.SelectMany(line => Matches(pattern, line));

    /// <summary>The filled cells of a column, each whole.</summary>
    public IEnumerable<Mention> InCells(string table, string column)
    {
        var index = Tables[table].PositionOf(column);
        return Tables[table].Rows.Where(row => row.Cells[index] is not ("" or "0")).Select(row => new Mention(row.Cells[index], row.PlaceOf(index)));
    }

    /// <summary>What the cells name, of one kind of reference.</summary>
    public IEnumerable<(T By, Mention Entry)> Named<T>()
        where T : ReferenceAttribute =>
        from table in Tables.Values
        from column in table.Columns.Index()
        from rule in column.Item.Rules.OfType<T>()
        from entry in table.Entries(column.Index, rule)
        select (rule, entry);

    private static IEnumerable<Mention> Matches(Regex pattern, Mention text) =>
        pattern.Matches(text.Name).Select(match => text with { Name = match.Groups["name"].Value });

    private static IEnumerable<Mention> ReadLines(string file) => File.ReadLines(file)
        .Select((line, index) => new Mention(line.Trim(), new SourcePlace(file, index + 1)))
        .Where(line => !line.Name.StartsWith("//", StringComparison.Ordinal));

    private static XElement ReadXml(string file)
    {
        try
        {
            return XElement.Parse(File.ReadAllText(file), LoadOptions.SetLineInfo);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
    }

    private bool IsWrittenByHand(string file) =>
        !Path.GetRelativePath(Workspace.Root, file).Split(Path.DirectorySeparatorChar).Any(folder => folder is "obj" or "bin");
}
