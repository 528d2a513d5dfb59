namespace Client;

/// <summary>
/// The text that <see cref="SquareHelper"/> writes, taken apart: the type, and a row text for each block from front to back.
/// </summary>
internal sealed record FormationText(ENMU_FORMATION_TYPE Type, (int Category, string Row)[] Sections)
{
    public static FormationText Read(string des)
    {
        var parts = Split(des, Common.DATA_DELIMITER_LEVEL_3);
        var sections = parts.Skip(1).Select(part => Split(part, Common.DATA_DELIMITER_LEVEL_2)).Where(pieces => pieces.Length > 1);
        return new((ENMU_FORMATION_TYPE)Number(parts, 0), [.. sections.Select(pieces => (Number(pieces, 0), pieces[1]))]);
    }

    /// <summary>The kinds of a row text. Priority 1 marks the captain, 2 the deputy.</summary>
    public static IEnumerable<(int Type, int Count, int Full, int Priority)> Entries(string row) =>
        Split(row, Common.DATA_DELIMITER_LEVEL_1)
            .Select(entry => Split(entry, Common.DATA_DELIMITER_LEVEL_0))
            .Select(fields => (Number(fields, 0), Number(fields, 1), Number(fields, 2), Number(fields, 3, absent: 1)));

    private static string[] Split(string text, char[] delimiter) => text.Split(delimiter, StringSplitOptions.RemoveEmptyEntries);

    private static int Number(string[] fields, int index, int absent = 0) =>
        int.TryParse(fields.ElementAtOrDefault(index), out var number) ? number : absent;
}
