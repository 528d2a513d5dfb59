using System.Numerics;

namespace Tables;

/// <summary>A pass as a line across its gap in the ridge. In client units.</summary>
/// <param name="Middle">Where the pass stands.</param>
/// <param name="Through">The direction in which one walks through it.</param>
public sealed record Gate(Vector2 Middle, Vector2 Through)
{
    /// <summary>The line reaches well into the mountains on both sides.</summary>
    public const float HalfWidth = 30;

    /// <summary>What stands in the gate itself belongs to both sides.</summary>
    private const float Depth = 0.5f;

    public Vector2 Across => new(-Through.Y, Through.X);

    public bool IsCrossedBy(Vector2 from, Vector2 to)
    {
        var (before, after) = (Vector2.Dot(from - Middle, Through), Vector2.Dot(to - Middle, Through));
        return Math.Min(before, after) < -Depth && Math.Max(before, after) > Depth
            && Math.Abs(Vector2.Dot(Vector2.Lerp(from, to, before / (before - after)) - Middle, Across)) < HalfWidth;
    }

    public bool Holds(Vector2 place) =>
        Math.Abs(Vector2.Dot(place - Middle, Through)) < 4 * Depth && Math.Abs(Vector2.Dot(place - Middle, Across)) < HalfWidth;
}
