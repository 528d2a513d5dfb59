using System.Globalization;
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Attributes that a table grants and no rule reads: research, talents or a building would promise what never comes.</summary>
internal sealed partial class BonusCheck : ICheck
{
    private const string Attributes = "src/Protocol/Messages/common/msg_common.proto";
    private const int MostKinds = 5;

    /// <summary>Read without being named: the produce of farms and mines, which their rows name, and marks that only say what a status is.</summary>
    private static readonly int[] s_readByTable = [111, 112, 113, 114, 412, 421, 430, 431, 432];

    public string Kind => "rule for the bonus";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var read = ReadByRules(sources);
        return sources.Named<RefersAttribute<BuffTypeDefine>>().Select(attribute => attribute.Entry)
            .Concat(sources.Named<BonusAttribute>().Select(attribute => attribute.Entry))
            .Where(attribute => !read.Contains(int.Parse(attribute.Name, CultureInfo.InvariantCulture)));
    }

    private static HashSet<int> ReadByRules(Sources sources)
    {
        var file = Path.Combine(sources.Workspace.Root, Attributes);
        var numbers = Member().Matches(File.Exists(file) ? File.ReadAllText(file).Replace("_", "") : "")
            .GroupBy(member => member.Groups["name"].Value, StringComparer.OrdinalIgnoreCase)
            .ToDictionary(group => group.Key, group => int.Parse(group.First().Groups["id"].Value), StringComparer.OrdinalIgnoreCase);
        var rules = sources.InCode(NamedAttribute()).Where(mention => IsRule(mention.Place.File));

        // "OfArm(infantry, troop)" and "food + kind" read one for each kind.
        var named =
            from mention in rules
            let isFirstOfKinds = mention.Name.StartsWith("OfArm(", StringComparison.Ordinal) || mention.Name.EndsWith(" +", StringComparison.Ordinal)
            let name = mention.Name.Replace("OfArm(", "").TrimEnd(' ', '+')
            where numbers.ContainsKey(name)
            from id in Enumerable.Range(numbers[name], isFirstOfKinds ? MostKinds : 1)
            select id;
        var constants = sources.InCode(Constant()).Where(mention => IsRule(mention.Place.File)).Select(mention => int.Parse(mention.Name));
        return [.. named, .. constants, .. s_readByTable];
    }

    private static bool IsRule(string file) => !file.Contains("Client");

    [GeneratedRegex(@"\b(?<name>k\w+)\s*=\s*(?<id>[0-9]+);")]
    private static partial Regex Member();

    [GeneratedRegex(@"(?<name>(?:OfArm\()?\bKExtend\w+(?: \+)?)")]
    private static partial Regex NamedAttribute();

    [GeneratedRegex(@"(?<=\bconst int .*)= (?<name>[0-9]{3})\b")]
    private static partial Regex Constant();
}
