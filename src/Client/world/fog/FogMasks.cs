namespace Client;

/// <summary>The textures that tell the fog's shader of each tile, and of the country around it. The engine uploads what has changed once a frame.</summary>
internal sealed class FogMasks(int tiles)
{
    public const float MaskClear = 0, MaskHas = 0.5f;

    /// <summary>Pixels along a tile, and tiles along a pixel of <see cref="Around"/>.</summary>
    private const int ScaleSize = 2, Country = 2;

    public int Tiles => tiles;

    /// <summary>Clear, fogged, or a little more while a tile is highlighted.</summary>
    public Texture Density { get; } = new(tiles * ScaleSize, tiles * ScaleSize, TextureFormat.Alpha);

    /// <summary>The step of the pulse where scouts are exploring; else 0.</summary>
    public Texture Exploring { get; } = new(tiles * ScaleSize, tiles * ScaleSize, TextureFormat.Alpha);

    /// <summary>
    /// How much of the country is fogged: it tells the far view of the border long before a tile does, and the land what is hidden.
    /// </summary>
    public Texture Around { get; } = new(tiles / Country, tiles / Country, TextureFormat.Alpha) { MipLevels = 3 };

    public void Bind(params ReadOnlySpan<Material> materials)
    {
        foreach (var material in materials)
        {
            material.SetTexture("_MaskTex", Exploring);
            material.SetTexture("_MaskTexAlpha", Density);
        }

        ShaderGlobals.Values.SetTexture("_FogAround", Around);
    }

    public void SetPixel(int x, int y, float density, int exploring = 0)
    {
        foreach (var pixel in new FogBlock(x * ScaleSize, y * ScaleSize, ScaleSize))
        {
            Density.SetPixel(pixel.x, pixel.y, Color.White.WithAlpha(density));
            Exploring.SetPixel(pixel.x, pixel.y, Color32.White with { A = (byte)exploring });
        }

        Measure(x / Country, y / Country);
    }

    public void Paint(Func<int, int, bool> hasFog)
    {
        Color32 fogged = Color.White.WithAlpha(MaskHas);
        var line = new byte[Density.Width];
        for (var y = 0; y < tiles; y++)
        {
            for (var x = 0; x < tiles; x++)
                line.AsSpan(x * ScaleSize, ScaleSize).Fill(hasFog(x, y) ? fogged.A : default);
            for (var row = 0; row < ScaleSize; row++)
                Density.SetPixels(0, (y * ScaleSize) + row, Density.Width, 1, line);
        }

        Exploring.Fill(default);
        foreach (var (x, y) in new FogBlock(0, 0, tiles / Country))
            Measure(x, y);
    }

    public void Destroy()
    {
        Density.Destroy();
        Exploring.Destroy();
        Around.Destroy();
    }

    private void Measure(int x, int y)
    {
        if (x >= Around.Width || y >= Around.Height)
            return;

        var fogged = 0;
        foreach (var tile in new FogBlock(x * Country, y * Country, Country))
            fogged += Density.GetPixel(tile.x * ScaleSize, tile.y * ScaleSize).A > 0 ? 1 : 0;
        Around.SetPixel(x, y, Color.White.WithAlpha((float)fogged / (Country * Country)));
    }
}
