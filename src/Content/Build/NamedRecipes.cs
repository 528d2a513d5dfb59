using System.Text;
using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// A folder of recipes that many makers share. For a maker only those count that its other inputs name, code and comments among them, and
/// those that these recipes name in turn: so a new one changes nothing that is drawn already.
/// </summary>
public static partial class NamedRecipes
{
    private const string Mark = "#named";

    /// <summary>The folder as one of a maker's inputs.</summary>
    public static string In(string folder) => folder + Mark;

    /// <summary>The text of each recipe on which the maker depends, in a fixed order.</summary>
    public static IEnumerable<string> Of(IMaker maker, Workspace workspace)
    {
        var inputs = maker.Inputs.Distinct().ToLookup(input => input.EndsWith(Mark, StringComparison.Ordinal));
        var recipes = inputs[true].SelectMany(input => workspace.Files(input[..^Mark.Length], "*.txt")).SelectMany(Read)
            .ToLookup(recipe => recipe.Name, recipe => recipe.Text);
        if (recipes.Count == 0)
            return [];

        var (known, open) = (new SortedSet<string>(StringComparer.Ordinal), new Stack<string>(
            inputs[false].SelectMany(input => workspace.Files(input)).Where(file => Path.GetExtension(file) is ".txt" or ".cs").Select(File.ReadAllText)));
        while (open.TryPop(out var text))
        {
            foreach (var word in Word().EnumerateMatches(text))
            {
                var name = text.Substring(word.Index, word.Length);
                if (recipes.Contains(name) && known.Add(name))
                    recipes[name].ToList().ForEach(open.Push);
            }
        }

        return known.SelectMany(name => recipes[name]);
    }

    /// <summary>A recipe goes on as long as its lines are indented.</summary>
    private static IEnumerable<(string Name, string Text)> Read(string file)
    {
        var (name, text) = ("", new StringBuilder());
        foreach (var line in File.ReadLines(file).Select(line => line.Split("//")[0].TrimEnd()).Where(line => line.Length > 0))
        {
            if (!char.IsWhiteSpace(line[0]))
            {
                if (name.Length > 0)
                    yield return (name, text.ToString());
                name = Word().Match(line).Value;
                text.Clear();
            }

            text.Append(line).Append('\n');
        }

        if (name.Length > 0)
            yield return (name, text.ToString());
    }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();
}
