namespace Client;

/// <summary>The cells of the map's grid that the camera sees.</summary>
internal sealed class VisibleGrid
{
    /// <summary>Where the view's corners meet the ground: lower left, lower right, upper left, upper right.</summary>
    public readonly Vector3[] Corners = new Vector3[4];

    private Plane m_ground = new(Vector3.UnitY, 0);
    private (int x, int y) m_lowest, m_highest;

    /// <summary>False until the player's city has a place.</summary>
    public bool IsKnown { get; private set; }

    public void Begin((int x, int y) cell) => (m_lowest, m_highest, IsKnown) = (cell, cell, true);

    public bool Contains((int x, int y) cell) =>
        IsKnown && cell.x >= m_lowest.x && cell.x <= m_highest.x && cell.y >= m_lowest.y && cell.y <= m_highest.y;

    /// <summary>Whether it has changed.</summary>
    public bool Update(Camera camera)
    {
        for (var i = 0; i < Corners.Length; i++)
        {
            if (!Common.GetRayPlaneIntersection(ref m_ground, camera.ViewportPointToRay(new Vector2(i % 2, i / 2)), ref Corners[i]))
                return false;
        }

        var before = (m_lowest, m_highest);
        m_lowest = CellAt(Math.Min(Corners[0].X, Corners[2].X), Math.Min(Corners[0].Z, Corners[1].Z));
        m_highest = CellAt(Math.Max(Corners[1].X, Corners[3].X), Math.Max(Corners[2].Z, Corners[3].Z));
        return before != (m_lowest, m_highest);

        static (int, int) CellAt(float x, float z) => PosHelper.ClientUnitToClientGrid(new Vector2(x, z));
    }
}
