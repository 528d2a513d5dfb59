namespace Client;

/// <summary>The ring of cells around a building, as a worker uses it.</summary>
/// <param name="Cells">Never empty.</param>
/// <param name="Points">The same in the world.</param>
internal sealed record BuildingOutline(List<Vector2> Cells, List<Vector2> Points)
{
    public BuildingOutline(List<Vector2> cells, CityGridPathFinder finder) : this(cells, finder.ConverGridPathToWorldPath(cells))
    {
    }

    public int Count => Cells.Count;

    /// <summary>What a worker faces.</summary>
    public Vector2 Middle => (Points[0] + Points[Count / 2]) / 2;

    /// <summary>Never the first, which no stretch of work returns to.</summary>
    public int NearestTo(Vector2 point) =>
        Count == 1 ? 0 : Enumerable.Range(1, Count - 1).MinBy(place => Vector2.DistanceSquared(Points[place], point));
}
