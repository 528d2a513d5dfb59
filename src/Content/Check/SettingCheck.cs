using System.Text.RegularExpressions;

namespace Content;

/// <summary>Global constants that are filled and that no code reads: whoever changes one would wonder why nothing happens.</summary>
internal sealed partial class SettingCheck : ICheck
{
    private const string Table = "Config";

    public string Kind => "reader of the setting";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var read = sources.InCode(Member()).Select(mention => mention.Name).ToHashSet();
        return
            from column in sources.Tables[Table].Columns
            where !read.Contains(column.Name)
            from cell in sources.InCells(Table, column.Name)
            select cell with { Name = $"{Table}.{column.Name}" };
    }

    [GeneratedRegex(@"\.(?<name>\w+)\b")]
    private static partial Regex Member();
}
