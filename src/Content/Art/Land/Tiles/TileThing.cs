using Tables;

namespace Content;

/// <summary>A piece of scenery on a tile, placed from the tile's middle. Its province chooses its sprite.</summary>
public readonly record struct TileThing(SceneryKind Kind, int Variant, Vector2 At, float Scale)
{
    private const int Plots = 54, ReedPlots = 110;

    public Scenery Look => new(Kind, Variant);

    /// <summary>
    /// Sets a tile's mountains, forests and loose trees, rocks and undergrowth, at most one on each plot. Cities keep away from groves, so those
    /// stay where they are: no change may draw more or fewer numbers here.
    /// </summary>
    public static IEnumerable<TileThing> Scatter(TileShape shape)
    {
        var chance = new Chance(shape.Name);
        var things = new List<TileThing>();
        for (var plot = 0; plot < Plots * Plots; plot++)
        {
            var at = PlaceOn(plot, Plots, chance);
            var terrain = shape.At(at);
            if (KindOn(terrain, FlowersAt(at), chance.Next()) is not { } kind)
                continue;
            if (kind <= SceneryKind.Hill
                && things.Exists(other => other.Kind <= kind && Vector2.Distance(other.At, at) < 3.9f * other.Scale + 1))
                continue;
            var scale = kind == SceneryKind.Mountain ? 0.55f + 0.115f * Math.Min(9, -terrain.Ridge) : 1;
            var variant = VariantOf(kind, at, chance.Next());
            if (kind == SceneryKind.Grove && shape.IsClearing(at))
                variant = Scenery.Glade;
            var size = chance.Next(0.82f, 1.18f);
            things.Add(new(kind, variant, at, kind == SceneryKind.Drift ? (2.2f * size) - 1.2f : scale * size));
        }

        return things.Concat(Reeds(shape));
    }

    private static Vector2 PlaceOn(int plot, int plots, Chance chance) =>
        (new Vector2(plot % plots + chance.Next(0.1f, 0.9f), plot / plots + chance.Next(0.1f, 0.9f)) * TileShape.Side / plots)
            - new Vector2(TileShape.Half);

    /// <summary>Beds of them, with open shore between.</summary>
    private static IEnumerable<TileThing> Reeds(TileShape shape)
    {
        var chance = new Chance($"{shape.Name} reeds");
        for (var plot = 0; plot < ReedPlots * ReedPlots; plot++)
        {
            var at = PlaceOn(plot, ReedPlots, chance);
            if (FlowersAt(at) > 0.5f && shape.At(at).Shore is > 0.2f and < 1.5f)
                yield return new(SceneryKind.Reeds, 1, at, chance.Next(0.75f, 1.2f));
        }
    }

    private static SceneryKind? KindOn(Terrain terrain, float flowers, float luck) => terrain switch
    {
        { Shore: < 1.8f } => null,
        { Ridge: < -1.5f, Shore: > 8 } => SceneryKind.Mountain,
        { Ridge: < 2.5f, Shore: > 6 } when luck < 0.5f => SceneryKind.Hill,
        { Woods: > 0.6f } => SceneryKind.Grove,
        _ when luck < 0.1f + terrain.Woods * 1.5f => SceneryKind.Tree,
        _ when luck > (terrain.Ridge < 8 || terrain.Shore < 3 ? 0.86f : 0.985f) => SceneryKind.Rocks,
        _ when luck <= 0.62f - terrain.Woods => null,
        _ when luck > 0.92f => SceneryKind.Sign,
        _ => Math.Abs(flowers - 0.5f) > 0.07f ? SceneryKind.Drift : SceneryKind.Thicket,
    };

    private static int VariantOf(SceneryKind kind, Vector2 at, float luck) => kind switch
    {
        SceneryKind.Grove => StandAt(at),
        SceneryKind.Tree when luck < 0.7f => StandAt(at),
        SceneryKind.Drift => FlowersAt(at) < 0.5f ? 1 : 2,
        _ => 1 + (int)(luck * Scenery.VariantsOf(kind)),
    };

    /// <summary>Trees of a kind stand together. Along its sides a tile has the first kind, so that woods run on into the next one.</summary>
    private static int StandAt(Vector2 at)
    {
        var within = Noise.Step(4, 20, TileShape.Half - Math.Max(Math.Abs(at.X), Math.Abs(at.Y)));
        return (within * (Raster.Swell(at.X / 36, at.Y / 36, 2, 71) - 0.5f), within * (Raster.Swell(at.X / 30, at.Y / 30, 2, 83) - 0.5f)) switch
        {
            ( < -0.06f, _) => 3,
            ( > 0.06f, _) => 2,
            (_, > 0.08f) => 4,
            _ => 1,
        };
    }

    /// <summary>Around a half nothing flowers in drifts; one kind does below that, and another above.</summary>
    private static float FlowersAt(Vector2 at) => Raster.Swell(at.X / 19, at.Y / 19, 2, 97);
}
