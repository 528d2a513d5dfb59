using SkiaSharp;

namespace Content;

/// <summary>The procedural pattern of a surface. Courses and boards follow the part: level on walls, along the eaves on roofs.</summary>
public enum Pattern
{
    Plain, Stone, Rubble, Planks, Boards, Logs, Shingles, Tiles, Thatch, Plaster, Cloth, Stripes, Foliage, Rock, Earth,
}

/// <summary>Gives the colour (0 to 1) of a spot from its place and normal in the model and the colour that its pattern gave it.</summary>
public delegate Vector3 SurfacePaint(Vector3 position, Vector3 normal, Vector3 colour);

/// <summary>What a part is made of. <paramref name="Size"/> is the height of a course or the width of a board, in model units.</summary>
public sealed record Surface(SKColor Colour, Pattern Pattern = Pattern.Plain, float Size = 0.2f)
{
    /// <summary>The colour that some stones, boards, leaves or stripes lean to.</summary>
    public SKColor? Second { get; init; }

    /// <summary>The strength of highlights, 0 to 1.</summary>
    public float Gloss { get; init; }

    /// <summary>Mirrors a bright sky and a dark ground.</summary>
    public bool Metal { get; init; }

    /// <summary>How far it keeps its own colour whatever light falls on it: 1 for flames.</summary>
    public float Glow { get; init; }

    /// <summary>The red of the mask: how far it takes its owner's colour.</summary>
    public float Tint { get; init; }

    /// <summary>The green of the mask: how brightly it shines at night.</summary>
    public float NightLight { get; init; }

    /// <summary>False for ground, smoke and small details that a line would drown.</summary>
    public bool Outlined { get; init; } = true;

    public bool CastsShadow { get; init; } = true;

    public SurfacePaint? Paint { get; init; }

    public static Surface Of(uint rgb, Pattern pattern = Pattern.Plain, float size = 0.2f) => new(Colours.Rgb(rgb), pattern, size);

    public static Vector3 ToVector(SKColor colour) => new Vector3(colour.Red, colour.Green, colour.Blue) / 255;
}
