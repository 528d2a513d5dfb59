namespace Client;

/// <summary>The look of a chart: its axes, ticks, grid and unit labels.</summary>
[Serializable]
public class FunctionalGraphBase
{
    public enum E_MeshType
    {
        None,
        FullLine,
        ImaglinaryLine,
    }

    /// <summary>Whether ticks are drawn.</summary>
    public bool ShowScale;

    /// <summary>Whether the axes and their unit labels are drawn.</summary>
    public bool ShowXYAxisUnit = true;

    public string XAxisUnit = "XUnit";
    public string YAxisUnit = "YUnit";
    public int FontSize = 16;
    public Color FontColor = Color.Black;

    /// <summary>The distance between ticks and between grid lines.</summary>
    public float ScaleValue = 50;

    public float ScaleLenght = 5;
    public float XYAxisWidth = 2;
    public Color XYAxisColor = Color.Gray;
    public E_MeshType MeshType;
    public float MeshLineWidth = 2;
    public Color MeshColor = Color.Gray;

    /// <summary>The length of a dash of the grid.</summary>
    public float ImaglinaryLineWidth = 8;

    /// <summary>The gap between two dashes.</summary>
    public float SpaceingWidth = 5;
}
