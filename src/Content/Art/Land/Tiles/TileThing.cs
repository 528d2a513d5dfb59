using Tables;

namespace Content;

/// <summary>A piece of scenery on a tile, placed from the tile's middle. Its province chooses its sprite.</summary>
public readonly record struct TileThing(SceneryKind Kind, int Variant, Vector2 At, float Scale)
{
    private const int Plots = 54;

    public Scenery Look => new(Kind, Variant);

    /// <summary>Sets a tile's mountains, forests and loose trees, rocks and thickets, at most one on each plot.</summary>
    public static IEnumerable<TileThing> Scatter(TileShape shape)
    {
        var chance = new Chance(shape.Name);
        var things = new List<TileThing>();
        for (var plot = 0; plot < Plots * Plots; plot++)
        {
            var within = new Vector2(plot % Plots + chance.Next(0.1f, 0.9f), plot / Plots + chance.Next(0.1f, 0.9f));
            var at = within * TileShape.Side / Plots - new Vector2(TileShape.Half);
            var terrain = shape.At(at);
            if (KindOn(terrain, chance.Next()) is not { } kind)
                continue;
            if (kind <= SceneryKind.Hill
                && things.Exists(other => other.Kind <= kind && Vector2.Distance(other.At, at) < 3.9f * other.Scale + 1))
                continue;
            var scale = kind == SceneryKind.Mountain ? 0.55f + 0.115f * Math.Min(9, -terrain.Ridge) : 1;

            // The last variants of trees are the showy ones, and rare.
            var pick = MathF.Pow(chance.Next(), kind is SceneryKind.Grove or SceneryKind.Tree ? 2.2f : 1);
            var variant = kind == SceneryKind.Grove ? StandAt(at, pick) : 1 + (int)(pick * Scenery.VariantsOf(kind));
            things.Add(new(kind, variant, at, scale * chance.Next(0.82f, 1.18f)));
        }

        return things;
    }

    /// <summary>Trees of a kind stand together, as far as a march goes in half a minute.</summary>
    private static int StandAt(Vector2 at, float pick) => pick > 0.82f ? 4 : (Raster.Swell(at.X / 31, at.Y / 31, 2, 71) + (0.12f * pick)) switch
    {
        < 0.43f => 3,
        > 0.6f => 2,
        _ => 1,
    };

    private static SceneryKind? KindOn(Terrain terrain, float luck) => terrain switch
    {
        { Shore: < 1.8f } => null,
        { Ridge: < -1.5f, Shore: > 8 } => SceneryKind.Mountain,
        { Ridge: < 2.5f, Shore: > 6 } when luck < 0.5f => SceneryKind.Hill,
        { Woods: > 0.6f } => SceneryKind.Grove,
        _ when luck < 0.1f + terrain.Woods * 1.5f => SceneryKind.Tree,
        _ when luck > (terrain.Ridge < 8 || terrain.Shore < 3 ? 0.86f : 0.985f) => SceneryKind.Rocks,
        _ when luck > 0.62f - terrain.Woods => SceneryKind.Thicket,
        _ => null,
    };
}
