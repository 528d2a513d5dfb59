/*
 * Groups the names by the form in which code would write them, searches the code once for each
 * form, and reports the names not found.
 */
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Names in tables that the code should ask for, and does not know.</summary>
internal sealed class CodeNameCheck : ICheck
{
    public string Kind => "code for";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        foreach (var names in sources.Named<KnownToCodeAttribute>().GroupBy(name => name.By.Form, name => name.Entry))
        {
            // Escape turns {0} into \{0}, which is why that is replaced: Get({0}) ends as
            // Get\((?<name>\w+)\).
            var written = new Regex(Regex.Escape(names.Key).Replace(@"\{0}", @"(?<name>\w+)"));
            var known = sources.InCode(written).Select(mention => mention.Name).ToHashSet();
            foreach (var name in names.Where(name => !known.Contains(name.Name)))
                yield return name;
        }
    }
}
