using SkiaSharp;

namespace Content;

/// <summary>Shows the whole kingdom from above, north up, in the colours of its provinces, with a mark on each pass.</summary>
internal sealed class WorldSheet : ISheet
{
    private const int TilePixels = 40, Side = WorldPlan.Side * TilePixels;

    public string Name => "world";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        var plan = new WorldPlan(workspace);
        var countries = Province.Read(workspace).ToDictionary(country => country.Name, country => country.Head);
        var palettes = plan.Countries.ConvertAll(name => new Palette(countries[name]));
        var picture = Raster.Opaque(Side, (x, y) => ColourAt(plan, palettes, new Vector2(x + 0.5f, Side - y - 0.5f) / TilePixels));
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { Color = Colours.Gold, IsAntialias = true };
        plan.Passes.ForEach(pass => canvas.DrawCircle((pass.X + 0.5f) * TilePixels, Side - ((pass.Y + 0.5f) * TilePixels), 7, paint));
        return [("world", picture)];
    }

    private static Vector3 ColourAt(WorldPlan plan, List<Palette> palettes, Vector2 place)
    {
        var tile = new Spot((int)place.X, (int)place.Y);
        var (shore, ridge, woods) = plan[tile].At((place - tile.Point - new Vector2(0.5f)) * TileShape.Side);
        var palette = palettes[plan.Provinces[new Spot((int)(place.X + 0.5f), (int)(place.Y + 0.5f))]];
        var land = palette.Open.Mix(palette.Floor, woods * 0.6f).Mix(Colours.Wood, Noise.Step(6, -4, ridge));
        var colour = land.Mix(palette.Shallows.Mix(palette.Depths, Noise.Step(0, -6, shore)), Noise.Step(3, 0, shore));
        return new Vector3(colour.Red, colour.Green, colour.Blue) / 255;
    }

    private sealed class Palette(RecipeLine country)
    {
        public readonly SKColor Open = Colours.Parse(country.List("base")[0]), Floor = country.Colour("floor");
        public readonly SKColor Shallows = country.Colour("shallows"), Depths = country.Colour("depths");
    }
}
