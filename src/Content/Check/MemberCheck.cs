/*
 * Reports numbers in cells that their enumeration does not define. FindMissing gathers the wanted
 * enumerations, then the files that may declare them, then the members of each, which MembersIn
 * numbers; Choices adds the valid ones to the report.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Numbers in tables that are none of the enumeration which says what they mean.</summary>
internal sealed partial class MemberCheck : ICheck
{
    private const string Messages = "src/Protocol/Messages";
    private const int MostShown = 12;

    public string Kind => "member of";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var named = sources.Named<MemberAttribute>().ToLookup(number => number.By.Enumeration, number => number.Entry);
        var wanted = named.Select(enumeration => enumeration.Key).ToHashSet();
        // Message files come before code, so DistinctBy below prefers an enumeration's body in a
        // .proto over one of the same name in C#.
        var files = sources.Workspace.Files(Messages, "*.proto").Concat(sources.InCode(Declaration())
            .Where(declaration => wanted.Contains(declaration.Name)).Select(declaration => declaration.Place.File).Distinct());
        var members = files.SelectMany(file => Body().Matches(File.ReadAllText(file)))
            .Where(body => wanted.Contains(body.Groups["name"].Value))
            .DistinctBy(body => body.Groups["name"].Value)
            .ToDictionary(body => body.Groups["name"].Value, body => MembersIn(body.Groups["body"].Value));
        // A body must have been found for each wanted enumeration, since the indexer throws on an
        // unknown key.
        return
            from enumeration in named
            from number in enumeration
            where !members[enumeration.Key].ContainsKey(number.Name)
            select number with { Name = $"{enumeration.Key}: {number.Name}{Choices(members[enumeration.Key])}" };
    }

    /// <summary>
    /// Only the part after the last underscore is shown: KIND_WOOD becomes WOOD. Long lists are
    /// left out.
    /// </summary>
    private static string Choices(Dictionary<string, string> members) => members.Count > MostShown
        ? "" : $"; there are {string.Join(", ", members.Select(member => $"{member.Key} {member.Value.Split('_')[^1]}"))}";

    /// <summary>The names by their numbers. One without a number follows the one before.</summary>
    private static Dictionary<string, string> MembersIn(string body)
    {
        var (members, next) = (new Dictionary<string, string>(), 0);
        foreach (Match member in Member().Matches(body))
        {
            next = member.Groups["id"] is { Success: true } id ? int.Parse(id.Value, CultureInfo.InvariantCulture) : next;
            // The first name for a number wins, and counting goes on from there: A, B = 5, C gives
            // 0, 5 and 6.
            members.TryAdd($"{next++}", member.Groups["name"].Value);
        }

        return members;
    }

    [GeneratedRegex(@"\benum (?<name>\w+)$")]
    private static partial Regex Declaration();

    [GeneratedRegex(@"\benum (?<name>\w+)\s*\{(?<body>[^}]*)\}")]
    private static partial Regex Body();

    /// <summary>
    /// A member has to start its line and end in a comma, as in C#, or a semicolon, as in a .proto.
    /// </summary>
    [GeneratedRegex(@"^\s*(?<name>\w+)(?:\s*=\s*(?<id>[0-9]+))?\s*[,;]", RegexOptions.Multiline)]
    private static partial Regex Member();
}
