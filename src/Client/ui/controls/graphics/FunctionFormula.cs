namespace Client;

/// <summary>A point of a chart's line, in shares of the chart's size, with the look of the segment that starts there.</summary>
[Serializable]
public class FunctionFormula(Color color, float width)
{
    public float heightPercent;
    public float lengthPercent;
    public Color FormulaColor = color;
    public float FormulaWidth = width;

    public FunctionFormula() : this(Color.White, 0)
    {
    }
}
