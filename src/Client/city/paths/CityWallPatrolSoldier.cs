/*
 * Looks up marker indices, which count from 0, for a patrol or segment number and converts the
 * markers' positions to the city's frame. The static methods wrap the instance ones for callers
 * whose wall may be missing, and then return a fallback. The markers have to be in the array
 * before the first lookup; a missing one yields zero.
 */
namespace Client;

/// <summary>On a wall's child "PatrolDummy": turns its 24 markers into the posts and beats of the patrols. Numbers count from 1.</summary>
public sealed class CityWallPatrolSoldier : Component
{
    public const int m_posNum = 7, m_segmentNum = 12;

    private const float DefaultHeight = 2.5f;

    /// <summary>A patrol's post is the first marker of its path.</summary>
    private static readonly int[][] s_paths = [[0, 1], [2, 3, 4, 5], [9, 8, 7, 6], [10, 11], [12, 13], [14, 15], [16, 17]];

    /// <summary>
    /// Markers 18 to 23 serve only here, as ends of segments; no path visits them.
    /// </summary>
    private static readonly (int From, int To)[] s_segments =
        [(0, 18), (1, 19), (2, 3), (4, 5), (6, 7), (8, 9), (10, 20), (11, 21), (12, 13), (14, 22), (15, 23), (16, 17)];

    public SceneObject[] m_dummyArry = [];

    public static Vector3 GetSoldierPosS(CityWallPatrolSoldier? wall, int number) => wall.OrNull()?.GetSoldierPos(number) ?? Vector3.Zero;

    public static Vector2[]? GetSoldierPathS(CityWallPatrolSoldier? wall, int number) => wall.OrNull()?.GetSoldierPath(number);

    public static (Vector2 Start, Vector2 End) GetSegmentRangeS(CityWallPatrolSoldier? wall, int number) =>
        wall.OrNull()?.GetSegmentRange(number) ?? default;

    /// <summary>
    /// The default height stands in for a missing wall only; a wall without its first marker gives
    /// 0.
    /// </summary>
    public static float GetYPositionS(CityWallPatrolSoldier? wall) => wall.OrNull()?.GetYPosition() ?? DefaultHeight;

    /// <summary>In the city's own frame, like all that follows.</summary>
    public Vector3 GetSoldierPos(int number) => number is >= 1 and <= m_posNum ? GetPos(s_paths[number - 1][0]) : Vector3.Zero;

    /// <summary>
    /// Number 3 gives the markers 9, 8, 7, 6 in that order. An unknown number gives null, not an
    /// empty path.
    /// </summary>
    public Vector2[]? GetSoldierPath(int number) =>
        number is >= 1 and <= m_posNum ? Array.ConvertAll(s_paths[number - 1], marker => GetPos(marker).XZ()) : null;

    public (Vector2 Start, Vector2 End) GetSegmentRange(int number) =>
        number is >= 1 and <= m_segmentNum ? (GetPos(s_segments[number - 1].From).XZ(), GetPos(s_segments[number - 1].To).XZ()) : default;

    public float GetYPosition() => GetSoldierPos(1).Y;

    /// <summary>
    /// Adds up scale and offsets by hand through the wall and its parent; rotation is left out.
    /// </summary>
    private Vector3 GetPos(int marker) => m_dummyArry.ElementAtOrDefault(marker).OrNull() is { } found
        ? (found.LocalPosition * Object.LocalScale) + Object.LocalPosition + (Object.Parent?.LocalPosition ?? Vector3.Zero)
        : Vector3.Zero;
}
