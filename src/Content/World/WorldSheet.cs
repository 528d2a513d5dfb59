/*
 * Draws the chart of the world plan and puts a gold dot on the middle of each pass, as one
 * picture.
 */
using SkiaSharp;

namespace Content;

/// <summary>Shows the whole kingdom from above, north up, with a mark on each pass.</summary>
internal sealed class WorldSheet : ISheet
{
    public string Name => "world";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        var plan = new WorldPlan(workspace);
        var picture = new WorldChart(workspace, plan).Picture();
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { Color = Colours.Gold, IsAntialias = true };
        // Half a tile leads from a tile's corner to its middle; y is turned over because the
        // canvas counts it downwards.
        foreach (var middle in plan.Passes.Select(pass => (pass.Point + new Vector2(0.5f)) * ChartField.InTile))
            canvas.DrawCircle(middle.X, ChartField.Side - middle.Y, 5, paint);
        return [("world", picture)];
    }
}
