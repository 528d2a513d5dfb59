using SkiaSharp;

namespace Engine.Typography;

/// <summary>Which country's forms the characters take that Chinese, Japanese and Korean share.</summary>
public enum HanForms
{
    Chinese,
    Japanese,
    Korean,
}

/// <summary>The shipped font files as one font. A file is opened when a character first needs it; system fonts fill the gaps.</summary>
public sealed class Font
{
    private static (string Content, Font Font)? s_default;

    private readonly Family _latin;
    private readonly Family[][] _chains;
    private readonly Dictionary<(int CodePoint, bool Bold, HanForms Forms), FontFace> _chosen = [];
    private readonly Dictionary<(int CodePoint, bool Bold), FontFace?> _systemMatches = [];
    private readonly Dictionary<(string Family, int Weight), FontFace?> _systemFaces = [];

    public Font(string folder)
    {
        _latin = new Family(folder, "NotoSans", hasBold: true);
        var arabic = new Family(folder, "NotoSansArabic", hasBold: true);
        var chinese = new Family(folder, "NotoSansSC", hasBold: false);
        var japanese = new Family(folder, "NotoSansJP", hasBold: false);
        var korean = new Family(folder, "NotoSansKR", hasBold: false);
        _chains =
        [
            [_latin, arabic, chinese, japanese, korean],
            [_latin, arabic, japanese, chinese, korean],
            [_latin, arabic, korean, chinese, japanese],
        ];
    }

    /// <summary>The font of the content folder.</summary>
    public static Font Default
    {
        get
        {
            if (s_default?.Content != AppFolders.Content)
                s_default = (AppFolders.Content, new Font(Path.Combine(AppFolders.Content, "fonts")));
            return s_default.Value.Font;
        }
    }

    /// <summary>Follows the player's language. A text that holds kana or hangul chooses by itself.</summary>
    public static HanForms HanForms { get; set; }

    /// <summary>Whether the character can be drawn. Control characters and halves of surrogate pairs cannot.</summary>
    public bool HasGlyph(int codePoint) =>
        System.Text.Rune.TryCreate(codePoint, out var rune)
        && !System.Text.Rune.IsControl(rune)
        && FaceFor(codePoint, bold: false, HanForms).Has(codePoint);

    /// <summary>The first face that has the character; else the main face, which draws its box for missing glyphs.</summary>
    internal FontFace FaceFor(int codePoint, bool bold, HanForms forms)
    {
        if (!_chosen.TryGetValue((codePoint, bold, forms), out var face))
            _chosen[(codePoint, bold, forms)] = face = Search(codePoint, bold, forms) ?? MainFace(bold);
        return face;
    }

    private FontFace? Search(int codePoint, bool bold, HanForms forms)
    {
        foreach (var family in _chains[(int)forms])
        {
            if (family.Face(bold) is { } face && face.Has(codePoint))
                return face;
        }

        // What a system font keeps in the private use area has nothing to do with what the game means by it.
        return codePoint is >= 0xE000 and <= 0xF8FF ? null : SystemFace(codePoint, bold);
    }

    private FontFace MainFace(bool bold) =>
        _latin.Face(bold) ?? SystemFace('a', bold) ?? throw new InvalidOperationException("There is no font, shipped or installed.");

    private FontFace? SystemFace(int codePoint, bool bold)
    {
        if (_systemMatches.TryGetValue((codePoint, bold), out var face))
            return face;

        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        if (SKFontManager.Default.MatchCharacter("sans-serif", style, null, codePoint) is { } typeface)
        {
            var key = (typeface.FamilyName, typeface.FontWeight);
            if (!_systemFaces.TryGetValue(key, out face))
                _systemFaces[key] = face = FontFace.FromSystem(typeface);
        }

        return _systemMatches[(codePoint, bold)] = face;
    }

    private sealed class Family(string folder, string name, bool hasBold)
    {
        private readonly Lazy<FontFace?> _regular = new(() => FontFace.FromFile(Path.Combine(folder, $"{name}_500Medium.ttf"), false));
        private readonly Lazy<FontFace?> _bold = new(() => FontFace.FromFile(Path.Combine(folder, $"{name}_700Bold.ttf"), true));

        public FontFace? Face(bool bold) => (bold && hasBold ? _bold.Value : null) ?? _regular.Value;
    }
}
