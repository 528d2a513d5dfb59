using System.Globalization;

namespace Content;

/// <summary>
/// The next free id of each table and of each file of English texts: above its own, and not taken by a text of another file. It takes the
/// lines as they are, since it is asked when the build has found an id given twice.
/// </summary>
internal static class FreeIds
{
    /// <param name="workspace">The checkout.</param>
    /// <param name="names">Tables and files such as "RewardGroup" and "rows-city"; none for all.</param>
    public static IEnumerable<string> Of(Workspace workspace, string[] names)
    {
        var texts = workspace.Files($"{TextSource.Folder}/en", "*.txt").ToDictionary(NameOf, IdsIn);
        var taken = texts.Values.SelectMany(ids => ids).ToHashSet();
        var tables = workspace.Files(TableSource.Folder, "*.csv").GroupBy(NameOf, IdsIn)
            .Select(files => KeyValuePair.Create(files.Key, files.SelectMany(ids => ids).ToList())).OrderBy(table => table.Key, StringComparer.Ordinal);
        foreach (var (name, ids) in tables.Concat(texts))
        {
            if (ids.Count == 0 || (names.Length > 0 && !names.Contains(name, StringComparer.OrdinalIgnoreCase)))
                continue;

            var free = ids.Max() + 1;
            while (texts.ContainsKey(name) && taken.Contains(free))
                free++;
            yield return $"{name} {free}";
        }
    }

    /// <summary>A table may be spread over several files, as "Item.csv" and "Item.heroes.csv".</summary>
    private static string NameOf(string file) => Path.GetFileName(file).Split('.')[0];

    private static List<int> IdsIn(string file) =>
    [
        .. from line in SourceFile.ReadLines(file)
           let first = line.TrimStart().Split(',', ' ', '\t')[0]
           where int.TryParse(first, NumberStyles.None, CultureInfo.InvariantCulture, out _)
           select int.Parse(first, CultureInfo.InvariantCulture),
    ];
}
