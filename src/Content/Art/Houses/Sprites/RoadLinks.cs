namespace Content;

/// <summary>The neighbours that a cell of road joins: up is the grid's +z, right its +x.</summary>
[Flags]
public enum RoadLinks
{
    None = 0,
    Up = 1,
    Down = 2,
    Left = 4,
    Right = 8,
}
