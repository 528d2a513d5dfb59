/*
 * Takes the numbers written in EnumTaskType.cs as the known kinds and reports filled type cells of
 * three task tables that hold another, comparing text with text.
 */
using System.Text.RegularExpressions;

namespace Content;

/// <summary>Tasks of a kind that the game does not know, and so never count.</summary>
internal sealed partial class TaskCheck : ICheck
{
    private const string Kinds = "EnumTaskType.cs";

    public string Kind => "kind of task";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var known = sources.InCode(Member()).Where(member => Path.GetFileName(member.Place.File) == Kinds).Select(member => member.Name).ToHashSet();
        return new[] { "TaskMain", "TaskSide", "TaskDaily" }.SelectMany(table => sources.InCells(table, "type"))
            .Where(type => !known.Contains(type.Name));
    }

    /// <summary>
    /// The anchor relies on Sources having trimmed the line.
    /// </summary>
    [GeneratedRegex(@"^\w+ = (?<name>[0-9]+),")]
    private static partial Regex Member();
}
