namespace Benchmarks;

/// <summary>What both sides of the sprite benchmark draw: where each sprite is in a frame, its picture and its tint.</summary>
internal sealed class SpriteSwarm
{
    public const int Count = 20_000;

    /// <summary>The side of a sprite in pixels.</summary>
    public const int Side = 2;

    private const int AtlasSide = 16;

    private readonly Vector2[] _homes = new Vector2[Count];
    private readonly Vector2[] _directions = new Vector2[Count];

    public SpriteSwarm()
    {
        var random = new Random(1);
        for (var i = 0; i < AtlasSide * AtlasSide; i++)
            Atlas.SetPixel(i % AtlasSide, i / AtlasSide, Color.White * float.Lerp(0.6f, 1, random.NextSingle()));

        var cuts = Enumerable.Range(0, AtlasSide / Side)
            .Select(i => new Sprite(Atlas, new Rect(i * Side, i * Side, Side, Side), Vector2.Zero))
            .ToArray();
        for (var i = 0; i < Count; i++)
        {
            _homes[i] = new Vector2(40) + Pair() * (Screen.Size - new Vector2(80));
            _directions[i] = Pair() * 2 - Vector2.One;
            Sprites[i] = cuts[i % cuts.Length];
            Tints[i] = new Color(random.NextSingle(), random.NextSingle(), random.NextSingle());
        }

        Vector2 Pair() => new(random.NextSingle(), random.NextSingle());
    }

    public Texture Atlas { get; } = new(AtlasSide, AtlasSide);

    public Sprite[] Sprites { get; } = new Sprite[Count];

    public Color32[] Tints { get; } = new Color32[Count];

    public int Frame { get; set; }

    /// <summary>The bottom left corner of a sprite, in pixels.</summary>
    public Vector2 PlaceOf(int index) => _homes[index] + _directions[index] * (Frame & 31);
}
