namespace Client;

/// <summary>The small pools of marshes, which nothing but the land's shader knows. This asks the same patches, on any thread.</summary>
internal sealed class Pools
{
    private const string PatchesPath = "textures/ground_patches.png";

    /// <summary>Ground that is less covered lies under water, or on its rim.</summary>
    private const float Rim = 0.03f;

    private readonly Countries m_countries;

    /// <summary>How bare the ground of a province is, if that has pools.</summary>
    private readonly Dictionary<string, float> m_bareness = [];

    /// <summary>Only a marsh has them decoded.</summary>
    private readonly Lazy<Texture> m_patches;

    public Pools(Countries countries)
    {
        var patches = Assets.FindFile(PatchesPath) ?? throw AssetKinds.NoFile(PatchesPath);
        (m_countries, m_patches) = (countries, new Lazy<Texture>(() => Texture.Load(patches)));

        // The pictures of provinces that are far away stay in their files.
        var unread = new Texture(1, 1);
        foreach (var country in countries.Names)
        {
            var file = $"land_{country}{MaterialFile.Extension}";
            var ground = MaterialFile.Load(Assets.FindNamed(file) ?? throw AssetKinds.NoFile(file), _ => unread);
            if (ground.GetFloat("_Pools") > 0)
                m_bareness[country] = ground.GetFloat("_Bare");
        }
    }

    public bool Cover(Vector2 point) => m_countries.NameAt(point.X, point.Y) is { } country
        && m_bareness.TryGetValue(country, out var bareness)
        && float.Lerp((0.65f * PatchAt(point / 67)) + (0.35f * PatchAt(point / 293)), PatchAt(new Vector2(point.Y, point.X) / 27), 0.6f)
            < bareness + Rim;

    /// <summary>Whether one reaches into the field or its hedges.</summary>
    public bool Touch(Plot plot)
    {
        const float Step = 0.5f, Hedges = 0.3f;
        var reach = Vector2.One + (new Vector2(Hedges) / plot.Size);
        var (along, across) = (MathF.Ceiling(plot.Size.X / Step), MathF.Ceiling(plot.Size.Y / Step));
        for (var x = 0; x <= along; x++)
        {
            for (var y = 0; y <= across; y++)
            {
                if (Cover(plot.At(reach.X * ((2 * x / along) - 1), reach.Y * ((2 * y / across) - 1))))
                    return true;
            }
        }

        return false;
    }

    /// <summary>The picture repeats.</summary>
    private float PatchAt(Vector2 at)
    {
        var picture = m_patches.Value;
        var (x, y) = ((at.X - MathF.Floor(at.X)) * picture.Width, (at.Y - MathF.Floor(at.Y)) * picture.Height);
        return picture.GetPixel((int)x, (int)y).G / 255f;
    }
}
