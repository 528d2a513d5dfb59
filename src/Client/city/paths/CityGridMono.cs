/*
 * Lays a hit panel over a grid and turns each hit into an edit of one code. SetInfo comes first;
 * until then the list is empty and hits change nothing. The list is the caller's own, so edits
 * reach it directly.
 */
namespace Client;

/// <summary>For developers: paints the codes of a square grid's cells where its panel is hit.</summary>
public sealed class CityGridMono : Component
{
    private const string Panel = "hitPanel";
    private const int WallCode = 4;

    /// <summary>The side of a cell.</summary>
    public float m_size = CityObjData.CITY_GRID_SIZE;
    public bool IsDrawWall, IsClearWall;

    private List<int> m_codes = [];
    private int m_length;

    public void SetInfo(List<int> codes, int length)
    {
        (m_codes, m_length) = (codes, length);
        var (panel, side) = (Object.Find(Panel) ?? new SceneObject(Panel, Object), length * m_size);
        panel.GetOrAdd<BoxCollider>();
        (panel.LocalScale, panel.LocalPosition) = (new Vector3(side, side, 1), new Vector3(side / 2, side / 2, 0));
    }

    public void OnHit(RayHit hit)
    {
        var point = (hit.Point - Object.Position) / m_size;
        // Rows follow one another: with 10 cells a side, 2.5 and 3.1 cells from the origin give 2
        // + 3 * 10 = 32.
        var cell = (int)MathF.Floor(point.X) + ((int)MathF.Floor(point.Y) * m_length);
        // With both flags set, clearing wins.
        if (hit.Collider.Object.Name == Panel && (uint)cell < m_codes.Count && (IsDrawWall || IsClearWall))
            m_codes[cell] = IsClearWall ? CityObjData.CITY_GRID_STATE_NORMAL : WallCode;
    }
}
