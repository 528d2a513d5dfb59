namespace Engine.Typography;

/// <summary>
/// A text parsed, ordered and shaped. Glyphs are not hinted, so the result holds for every font size and canvas scale, and is shared
/// by all labels that show the same text.
/// </summary>
internal sealed class ShapedText
{
    private const int UnitsPerGeneration = 40_000;

    // Two generations: what has not been asked for since the last change of generation goes at the next.
    private static Dictionary<Key, ShapedText> s_recent = [];
    private static Dictionary<Key, ShapedText> s_older = [];
    private static int s_recentUnits;

    private ShapedText(Key key)
    {
        Units = RichText.Parse(key.Text, key.Style, key.RichText);
        var shown = Units.Length == key.Text.Length ? key.Text : string.Create(Units.Length, Units, CopyCharacters);
        HasRightToLeft = Bidi.Resolve(Units, shown, key.Direction);
        Shaper.Shape(Units, shown, key.Font, key.Forms);
        BreakRules.Mark(Units);
    }

    public ShapedUnit[] Units { get; }

    public bool HasRightToLeft { get; }

    public static ShapedText Of(string text, in TextSettings settings)
    {
        var key = new Key(text, settings.Font, settings.Style, settings.RichText, settings.Direction, Font.HanForms);
        if (s_recent.TryGetValue(key, out var shaped))
            return shaped;

        shaped = s_older.GetValueOrDefault(key) ?? new ShapedText(key);
        if (s_recentUnits > UnitsPerGeneration)
        {
            (s_recent, s_older) = (s_older, s_recent);
            s_recent.Clear();
            s_recentUnits = 0;
        }

        s_recentUnits += text.Length + 1;
        return s_recent[key] = shaped;
    }

    private static void CopyCharacters(Span<char> characters, ShapedUnit[] units)
    {
        for (var i = 0; i < characters.Length; i++)
            characters[i] = units[i].Character;
    }

    private readonly record struct Key(string Text, Font Font, TextStyle Style, bool RichText, TextDirection Direction, HanForms Forms);
}
