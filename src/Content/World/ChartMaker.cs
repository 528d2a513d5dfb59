/*
 * Builds one chart from the world's plan and takes all the pictures from it, so that they show the
 * same land. The main picture is drawn once and used twice: shrunk into the minimap's sprite, and
 * saved whole as a texture.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws the pictures of the whole kingdom: the chart for the land, the minimap, and the wash of the mines' zones.</summary>
internal sealed class ChartMaker : IMaker
{
    private const int MinimapSide = 200, MinimapDensity = 2;

    public string Name => "chart";

    public IEnumerable<string> Inputs => [Province.Source, "src/Content/Art/Land/Ground", .. new WorldMaker().Inputs, .. Model.Inputs];

    public void Make(Workspace workspace, string output)
    {
        var chart = new WorldChart(workspace, new WorldPlan(workspace));
        var (picture, atlas) = (chart.Picture(), new AtlasWriter(Name));
        // The density goes both to the drawing and to the sprite, and the two must agree for the
        // minimap to keep its size.
        var minimap = Pictures.Draw(MinimapSide, MinimapSide, MinimapDensity,
            canvas => canvas.Put(picture, SKRect.Create(MinimapSide, MinimapSide)));
        atlas.Add("ui_minimap", new DrawnSprite("world", minimap) { Density = MinimapDensity });
        atlas.Write(output);
        Raster.SaveTexture(output, "map_picture", picture);
        Raster.SaveTexture(output, "map_chart", chart.Fields());
        Raster.SaveTexture(output, "map_zones", chart.Zones());
        Raster.SaveTexture(output, "map_freehand", chart.Hand.Picture());
    }
}
