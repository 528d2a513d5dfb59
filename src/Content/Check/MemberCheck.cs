using System.Globalization;
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Numbers in tables that are none of the enumeration which says what they mean.</summary>
internal sealed partial class MemberCheck : ICheck
{
    private const string Messages = "src/Protocol/Messages";

    public string Kind => "member of";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var named = sources.Named<MemberAttribute>().ToLookup(number => number.By.Enumeration, number => number.Entry);
        var wanted = named.Select(enumeration => enumeration.Key).ToHashSet();
        var files = sources.Workspace.Files(Messages, "*.proto").Concat(sources.InCode(Declaration())
            .Where(declaration => wanted.Contains(declaration.Name)).Select(declaration => declaration.Place.File).Distinct());
        var members = files.SelectMany(file => Body().Matches(File.ReadAllText(file)))
            .Where(body => wanted.Contains(body.Groups["name"].Value))
            .DistinctBy(body => body.Groups["name"].Value)
            .ToDictionary(body => body.Groups["name"].Value, body => NumbersIn(body.Groups["body"].Value));
        return
            from enumeration in named
            from number in enumeration
            where !members[enumeration.Key].Contains(number.Name)
            select number with { Name = $"{enumeration.Key}: {number.Name}" };
    }

    /// <summary>One without a number follows the one before.</summary>
    private static HashSet<string> NumbersIn(string body)
    {
        var (numbers, next) = (new HashSet<string>(), 0);
        foreach (Match member in Member().Matches(body))
        {
            next = member.Groups["id"] is { Success: true } id ? int.Parse(id.Value, CultureInfo.InvariantCulture) : next;
            numbers.Add($"{next++}");
        }

        return numbers;
    }

    [GeneratedRegex(@"\benum (?<name>\w+)$")]
    private static partial Regex Declaration();

    [GeneratedRegex(@"\benum (?<name>\w+)\s*\{(?<body>[^}]*)\}")]
    private static partial Regex Body();

    [GeneratedRegex(@"^\s*\w+(?:\s*=\s*(?<id>[0-9]+))?\s*[,;]", RegexOptions.Multiline)]
    private static partial Regex Member();
}
