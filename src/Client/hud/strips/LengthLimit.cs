using Engine.UI;

namespace Client;

/// <summary>Makes an upright list as long as its rows, up to a limit, so that the empty rest takes no touches from the map.</summary>
public sealed class LengthLimit : Component
{
    public float RowHeight;
    public float MostRows;

    public float LengthOf(int rows) => Math.Min(rows, MostRows) * RowHeight;

    public void ShowRows(int count) => Object.Rect()!.Height = LengthOf(count);
}
