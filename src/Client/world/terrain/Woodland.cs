using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// Where the woods of the tiles' shapes really grow. The shapes repeat, so the kingdom's chart gathers them into great forests and
/// leaves open country with a few copses between. The land's shader reads the same chart.
/// </summary>
internal sealed class Woodland
{
    private const byte Copse = 80, Forest = 200;

    private readonly int m_width, m_height;
    private readonly byte[] m_density;

    /// <summary>Any thread may read the chart.</summary>
    /// <param name="file">The chart's picture.</param>
    public Woodland(string file)
    {
        var chart = Texture.Load(file);
        (m_width, m_height, m_density) = (chart.Width, chart.Height, new byte[chart.Width * chart.Height]);
        var colours = MemoryMarshal.Cast<byte, Color32>(chart.Pixels);
        for (var i = 0; i < m_density.Length; i++)
            m_density[i] = colours[i].R;
    }

    public bool IsWooded(Vector3 place) => At(place) > Copse;

    public bool IsForest(Vector3 place) => At(place) > Forest;

    /// <summary>In open country most trees give way, and flowers cover the ground where a stand of them would be.</summary>
    public Scenery? Thin(Scenery scenery, Vector3 place)
    {
        if (scenery.Kind is not (SceneryKind.Grove or SceneryKind.Tree) || IsWooded(place))
            return scenery;

        var luck = (int)((place.X * 977) + (place.Z * 613)) % 100;
        return luck switch
        {
            < 8 when scenery.Variant != Scenery.Glade => scenery with { Kind = SceneryKind.Tree },
            < 90 when IsMeadow(place) => new Scenery(SceneryKind.Drift, 1 + (scenery.Variant % 2)),
            < 45 => new Scenery(SceneryKind.Thicket, 1 + (luck % 4)),
            _ => null,
        };
    }

    /// <summary>Flowers grow together, with calm ground between, or the country would look sprinkled.</summary>
    private static bool IsMeadow(Vector3 place) => MathF.Sin((place.X * 0.13f) + (2 * MathF.Sin(place.Z * 0.05f)))
        + MathF.Sin((place.Z * 0.17f) + (2 * MathF.Sin(place.X * 0.07f))) > 0.3f;

    /// <summary>Other maps than the kingdom keep all their woods.</summary>
    private float At(Vector3 place)
    {
        var size = new Vector2(m_width, m_height);
        var at = (new Vector2(place.X, place.Z) / (MapTiles.WorldWidth * MapTiles.TileWidth) * size) - new Vector2(0.5f);
        if (at.X > m_width || at.Y > m_height)
            return byte.MaxValue;

        at = Vector2.Clamp(at, Vector2.Zero, size - new Vector2(1.001f));
        var (x, y) = ((int)at.X, (int)at.Y);
        return float.Lerp(Row(y), Row(y + 1), at.Y - y);

        float Row(int row) => float.Lerp(m_density[(row * m_width) + x], m_density[(row * m_width) + x + 1], at.X - x);
    }
}
