namespace Client;

/// <summary>A field with four corners that are nearly right angles.</summary>
internal sealed class Plot
{
    private const float Baulk = 0.3f, LeastSide = 1.2f;

    private readonly Vector2 m_along, m_half;
    private readonly float m_turn;

    /// <param name="middle">In client units.</param>
    /// <param name="size">Along its strips, and across them.</param>
    /// <param name="turn">The angle of the strips.</param>
    public Plot(Vector2 middle, Vector2 size, float turn)
    {
        (Middle, m_half, m_turn) = (middle, size / 2, turn);
        var (sin, cos) = MathF.SinCos(turn);
        m_along = new Vector2(cos, sin);
    }

    public Vector2 Middle { get; }

    public Vector2 Size => m_half * 2;

    public float Radius => m_half.Length();

    public IEnumerable<Vector2> Corners => [At(-1, -1), At(1, -1), At(1, 1), At(-1, 1)];

    /// <summary>Itself, and then its halves, for where there is no room for the whole.</summary>
    public IEnumerable<Plot> Parts
    {
        get
        {
            yield return this;
            var (length, width) = ((Size.X - Baulk) / 2, (Size.Y - Baulk) / 2);
            foreach (var side in (float[])[-1, 1])
            {
                if (length >= LeastSide)
                    yield return new Plot(At(side * (1 - (length / Size.X)), 0), new(length, Size.Y), m_turn);
                if (width >= LeastSide)
                    yield return new Plot(At(0, side * (1 - (width / Size.Y))), new(Size.X, width), m_turn);
            }
        }
    }

    /// <summary>From -1 to 1 along the strips, and across them.</summary>
    public Vector2 At(float along, float across) =>
        Middle + (m_along * (along * m_half.X)) + (new Vector2(-m_along.Y, m_along.X) * (across * m_half.Y));

    public bool Contains(Vector2 point, float margin)
    {
        var away = point - Middle;
        return MathF.Abs(Vector2.Dot(away, m_along)) < m_half.X + margin
            && MathF.Abs(Vector2.Dot(away, new Vector2(-m_along.Y, m_along.X))) < m_half.Y + margin;
    }
}
