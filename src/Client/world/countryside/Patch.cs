namespace Client;

/// <summary>
/// A piece of ground that people have made their own, as quads of the farmland's atlas: what lies flat, and what stands on that. It comes
/// up within moments, and once it is left it grows over.
/// </summary>
internal sealed class Patch(Vector2 place)
{
    private const float SecondsToComeUp = 1.5f, SecondsToGrowOver = 90;

    /// <summary>It changes in steps, since each has the mesh written anew.</summary>
    private const int Steps = 20;

    /// <summary>Sprites lean back like all others of the map.</summary>
    private static readonly Vector3 s_up = new Vector3(0, 1, 1) / MathF.Sqrt(2);

    private static readonly Vector2[] s_round = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    private float m_growth;

    /// <summary>Its middle.</summary>
    public Vector2 Place => place;

    public List<Vertex> Flat { get; } = [];

    public List<Vertex> Standing { get; } = [];

    /// <summary>The <see cref="Client.Squares"/> of ground that it takes.</summary>
    public List<int> Squares { get; } = [];

    public bool IsLeft { get; set; }

    public bool IsGone => IsLeft && m_growth <= 0;

    /// <summary>It changes no more.</summary>
    public bool IsGrown => !IsLeft && m_growth >= 1;

    public bool IsShown { get; set; }

    /// <summary>Set while somebody looks which of the shown patches are still there.</summary>
    public bool IsKept { get; set; }

    public float Opacity => MathF.Ceiling(m_growth * Steps) / Steps;

    /// <summary>Bare ground that grows over like all else that is left.</summary>
    public static Patch Ruin(Vector2 place) => new(place) { IsLeft = true, m_growth = 1 };

    /// <returns>Whether it looks another way than before.</returns>
    public bool Grow(float seconds)
    {
        var before = Opacity;
        m_growth = Math.Clamp(m_growth + (seconds / (IsLeft ? -SecondsToGrowOver : SecondsToComeUp)), 0, 1);
        return Opacity != before;
    }

    /// <summary>Lays a piece of a sprite on the ground, between two edges that run across it.</summary>
    public void Lay(Sprite sprite, Edge first, Edge last)
    {
        Flat.Add(Corner(first.Left, 0, first));
        Flat.Add(Corner(last.Left, 0, last));
        Flat.Add(Corner(last.Right, 1, last));
        Flat.Add(Corner(first.Right, 1, first));

        Vertex Corner(Vector2 at, float across, Edge edge) => new(new Vector3(at.X, 0, at.Y), Color.White.WithAlpha(edge.Opacity),
            Vector2.Lerp(sprite.UvMin, sprite.UvMax, across) with { Y = float.Lerp(sprite.UvMin.Y, sprite.UvMax.Y, edge.Along) });
    }

    public void Stand(Sprite sprite, Vector2 at, float scale)
    {
        foreach (var corner in s_round)
        {
            var (local, uv) = (Between(sprite.LocalMin, sprite.LocalMax, corner) * scale, Between(sprite.UvMin, sprite.UvMax, corner));
            Standing.Add(new Vertex(new Vector3(at.X + local.X, 0, at.Y) + (s_up * local.Y), Color.White, uv));
        }

        static Vector2 Between(Vector2 min, Vector2 max, Vector2 share) => min + ((max - min) * share);
    }

    /// <param name="Left">Where the sprite's left side lies.</param>
    /// <param name="Right">The same for its right side.</param>
    /// <param name="Along">The share of the sprite's height.</param>
    /// <param name="Opacity">There.</param>
    public readonly record struct Edge(Vector2 Left, Vector2 Right, float Along, float Opacity = 1);
}
