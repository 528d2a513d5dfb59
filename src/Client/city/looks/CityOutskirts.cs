namespace Client;

/// <summary>Plants the fields and groves around a wall, the same at every start. Places are in cells, from the city's middle.</summary>
public sealed class CityOutskirts : Component
{
    private const int Seed = 11;
    private const float Spacing = 1.25f;

    /// <summary>How far they reach from the middle of the smallest city.</summary>
    private const float Reach = 36;

    /// <summary>What trees keep clear of the wall, of the ways from the gates and of farmland.</summary>
    private const float Clearing = 2.4f;

    /// <summary>Along a near side, as a share of its half, and outwards from it.</summary>
    private static readonly Vector2[] s_plots = [new(0.36f, 3.4f), new(-0.36f, 3.6f), new(0.66f, 4.4f)];

    public float halfSide;

    /// <summary>The first makes most groves, the second the others; the rest stand singly.</summary>
    public Sprite[] trees = [];

    /// <summary>Before the two near sides in turn.</summary>
    public Sprite[] farmland = [];

    private Vector3? m_plantedAt;

    /// <summary>A field of sprites holds places of the world, so it is planted again when the city has moved.</summary>
    protected override void OnLateUpdate()
    {
        if (m_plantedAt != Object.Position && Object.Parent is { } wall && Get<SpriteField>() is { } field)
            Plant(field, wall);
    }

    private static float Waves(Vector2 at) =>
        (MathF.Sin(at.X + (1.7f * MathF.Sin(at.Y * 0.8f))) + MathF.Sin(at.Y + (1.3f * MathF.Cos(at.X)))) / 2;

    private void Plant(SpriteField field, SceneObject wall)
    {
        m_plantedAt = Object.Position;
        field.Clear();
        var plots = Enumerable.Range(0, farmland.Length).Select(PlotOf).ToList();
        foreach (var (sprite, plot) in farmland.Zip(plots))
            Put(sprite, plot, 1);

        var random = new Random(Seed);
        var reach = Reach + ((halfSide - 15) / 2);
        for (var x = -reach; x < reach; x += Spacing)
        {
            for (var y = -reach; y < reach; y += Spacing)
            {
                var place = new Vector2(x + (random.NextSingle() * Spacing), y + (random.NextSingle() * Spacing));
                var (chance, kind, size) = (random.NextSingle(), random.NextSingle(), random.NextSingle());
                if (chance < Density(place, reach) && plots.TrueForAll(plot => Vector2.Distance(plot, place) > Clearing + 0.8f))
                    Put(KindAt(place, kind), place, 0.9f + (size * 0.5f));
            }
        }

        void Put(Sprite sprite, Vector2 place, float scale) =>
            field.Add(sprite, Vector3.Transform(new Vector3(place.X, 0, place.Y) * CityObjData.CITY_GRID_SIZE, wall.LocalToWorld), scale);
    }

    private Vector2 PlotOf(int index)
    {
        var plot = s_plots[index / 2 % s_plots.Length];
        return index % 2 == 0 ? new Vector2(plot.X * halfSide, -halfSide - plot.Y) : new Vector2(-halfSide - plot.Y, plot.X * halfSide);
    }

    /// <summary>The woods thicken away from the wall and thin out again towards the open land.</summary>
    private float Density(Vector2 place, float reach)
    {
        var fromWall = MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Y)) - halfSide;
        var isGateway = (place.X < 0 && MathF.Abs(place.Y - 0.5f) < Clearing) || (place.Y < 0 && MathF.Abs(place.X - 0.5f) < Clearing);
        if (fromWall < Clearing || isGateway)
            return 0;

        var thickness = Math.Clamp((Waves(place * 0.3f) * 0.75f) + 0.05f + (fromWall * 0.035f), 0.035f, 0.8f);
        return thickness * Math.Clamp((reach - place.Length()) / 7, 0, 1);
    }

    private Sprite KindAt(Vector2 place, float draw) => draw < 0.22f
        ? trees[2 + (int)(draw / 0.22f * (trees.Length - 2))]
        : trees[Waves(place * 0.16f) + draw > 0.85f ? 1 : 0];
}
