using System.Text.RegularExpressions;

namespace Content;

/// <summary>A sprite or a reusable part: its own line and the indented lines below it.</summary>
internal sealed partial record KitRecipe(RecipeLine Head, List<RecipeLine> Steps)
{
    /// <summary>What the <c>$names</c> in its lines are called: whoever uses it can set them.</summary>
    public IEnumerable<string> Names => Steps.SelectMany(step => step.Words.Concat(step.Settings.Values))
        .SelectMany(text => Name().Matches(text).Select(name => name.Groups[1].Value));

    public static List<KitRecipe> Group(IEnumerable<RecipeLine> lines)
    {
        var recipes = new List<KitRecipe>();
        foreach (var line in lines)
        {
            if (!line.IsIndented)
                recipes.Add(new KitRecipe(line, []));
            else if (recipes.Count > 0 && recipes[^1].Head.Place.File == line.Place.File)
                recipes[^1].Steps.Add(line);
            else
                throw line.Error("an indented line needs a sprite or part above it");
        }

        return recipes;
    }

    [GeneratedRegex(@"\$([a-z]+)")]
    private static partial Regex Name();
}
