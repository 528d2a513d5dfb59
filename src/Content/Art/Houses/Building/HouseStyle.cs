/*
 * Interprets recipe lines for one civilisation at one age. The constructor keeps the surface lines
 * that Holds accepts and turns each into a Surface through ReadSurface. Values may hold a choice
 * for each age, so Pick selects this age's part before anything is parsed. Once built, the table
 * of surfaces is only read, through the indexer, while Holds, Pick and Number serve those who read
 * other recipe lines in this style.
 */
using SkiaSharp;

namespace Content;

/// <summary>How one civilisation builds in one age: which lines of the recipes hold, and what the names of surfaces mean.</summary>
public sealed class HouseStyle
{
    private readonly Dictionary<string, Surface> _surfaces = [];

    internal HouseStyle(HouseBook book, Civilisation civilisation, int age, IEnumerable<RecipeLine> surfaces)
    {
        (Book, Civilisation, Age) = (book, civilisation, age);
        // Holds reads Book, Civilisation and Age, so they must be set before this loop. A later
        // line of the same name replaces an earlier one.
        foreach (var line in surfaces.Where(Holds))
            _surfaces[line.Name] = ReadSurface(line);
    }

    public HouseBook Book { get; }

    public Civilisation Civilisation { get; }

    public int Age { get; }

    public Surface this[string name] => _surfaces.GetValueOrDefault(name) ?? throw new FormatException($"'{name}' is no surface");

    /// <summary>Whether a line is meant for this style, by its <c>age=2</c>, <c>age=3-5</c> and <c>civ=a,b</c>.</summary>
    public bool Holds(RecipeLine line)
    {
        var civilisations = line.List("civ");
        if (civilisations.FirstOrDefault(key => Book.Civilisations.All(known => known.Key != key)) is { } unknown)
            throw line.Error($"'{unknown}' is no civilisation");
        var ages = line.Text("age", $"1-{HouseBook.Ages}").Split('-');
        // Without a dash ages[^1] is ages[0], so age=2 holds for 2 alone, while age=3-5 holds for
        // 3, 4 and 5.
        return Age >= Number(line, ages[0]) && Age <= Number(line, ages[^1])
            && (civilisations.Length == 0 || civilisations.Contains(Civilisation.Key));
    }

    /// <summary>This age's choice from <c>a/b/c</c>; the last one holds for all later ages.</summary>
    public string Pick(string text)
    {
        var choices = text.Split('/');
        // Ages count from 1: of a/b/c, age 2 takes index 1, and age 5 takes Min(5, 3) - 1 = 2,
        // which is c.
        return choices[Math.Min(Age, choices.Length) - 1];
    }

    public float Number(RecipeLine line, string text) =>
        line.Convert(Pick(text), RecipeLine.ToNumber);

    private Surface ReadSurface(RecipeLine line)
    {
        line.Allow("age", "civ", "pattern", "size", "second", "gloss", "glow", "tint", "night");
        line.AllowWords(2, "metal", "unlined", "shadowless");
        // A word without # names another surface, which is looked up in the half-filled table, so
        // that surface's line must come earlier.
        if (!line.Word(1).StartsWith('#'))
            return line.Convert(Pick(line.Word(1)), name => this[name]);

        return new Surface(Colour(line.Word(1)), line.Choice<Pattern>("pattern", Pattern.Plain), line.Number("size", 0.16f))
        {
            Second = line.Has("second") ? Colour(line.Text("second")) : null,
            Gloss = line.Number("gloss", line.Has("metal") ? 0.7f : 0),
            Metal = line.Has("metal"),
            Glow = line.Number("glow", 0),
            Tint = line.Number("tint", 0),
            NightLight = line.Number("night", 0),
            Outlined = !line.Has("unlined"),
            CastsShadow = !line.Has("shadowless"),
        };

        SKColor Colour(string text) => line.Convert(Pick(text), Colours.Parse);
    }
}
