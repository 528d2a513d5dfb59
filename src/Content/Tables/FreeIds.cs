using System.Globalization;

namespace Content;

/// <summary>The next free id of each table and of each file of English texts: above its own, and not taken by a text of another file.</summary>
internal static class FreeIds
{
    /// <param name="workspace">The checkout.</param>
    /// <param name="names">Tables and files such as "RewardGroup" and "rows-city"; none for all.</param>
    public static IEnumerable<string> Of(Workspace workspace, string[] names)
    {
        var (tables, texts) = (TableSource.ReadUnchecked(workspace).Values, TextSource.Read(workspace).English);
        var known = tables.Select(table => (table.Name, Last: table.Rows.Max(row => Number(row.Cells[0]))))
            .Concat(texts.GroupBy(text => Path.GetFileNameWithoutExtension(text.Value.Place.File), text => (int?)text.Key)
                .Select(file => (Name: file.Key, Last: file.Max())))
            .Where(source => source.Last != null && (names.Length == 0 || names.Contains(source.Name, StringComparer.OrdinalIgnoreCase)));
        foreach (var (name, last) in known)
        {
            var free = last!.Value + 1;
            while (char.IsLower(name[0]) && texts.ContainsKey(free))
                free++;
            yield return $"{name} {free}";
        }
    }

    private static int? Number(string cell) => int.TryParse(cell, CultureInfo.InvariantCulture, out var number) ? number : null;
}
