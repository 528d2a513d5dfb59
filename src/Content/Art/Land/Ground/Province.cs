using SkiaSharp;

namespace Content;

/// <summary>A kind of country: the line with its colours, and the lines that paint its ground.</summary>
public sealed record Province(RecipeLine Head, List<RecipeLine> Marks)
{
    public const string Source = "assets/art/land/provinces.txt";

    /// <summary>What the land's shader colours. A line has them in small letters.</summary>
    public static readonly string[] Materials = ["Hills", "Lush", "Dry", "Earth", "Floor", "Scree", "Sand", "Shallows", "Depths"];

    public string Name => Head.Name;

    /// <summary>The province whose texture it wears; most often its own.</summary>
    public string Ground => Head.Text("ground", Name);

    /// <summary>The two colours between which its open ground varies.</summary>
    public SKColor[] Open { get; } = ColoursOf(Head, "base") is [_, _] colours ? colours : throw Head.Error("'base' takes two colours");

    public static SKColor[] ColoursOf(RecipeLine line, string key) => [.. line.List(key).Select(text => line.Convert(text, Colours.Parse))];

    public static List<Province> Read(Workspace workspace)
    {
        var provinces = new List<Province>();
        foreach (var line in RecipeLine.Read(workspace, Source))
        {
            if (!line.IsIndented)
                provinces.Add(new(line, []));
            else
                (provinces.LastOrDefault() ?? throw line.Error("a mark stands before any province")).Marks.Add(line);
        }

        foreach (var province in provinces)
            Verify(province.Head, provinces);
        return provinces;
    }

    private static void Verify(RecipeLine head, List<Province> all)
    {
        var materials = Materials.Select(material => material.ToLowerInvariant()).ToList();
        head.Allow(["base", "bare", "pools", "forests", "ground", .. materials]);
        head.AllowWords(1);
        materials.ForEach(material => head.Colour(material));
        if (all.TrueForAll(province => province.Name != head.Text("ground", head.Name)))
            throw head.Error($"'{head.Text("ground")}' is none of {string.Join(", ", all.Select(province => province.Name))}");
    }
}
