namespace Client;

/// <summary>
/// How the kingdom is drawn from farthest away: what the tiles have straight is bent as by a free hand, and lone mountains gather in uplands.
/// The land's shader reads the same picture.
/// </summary>
internal sealed class FreeHand
{
    /// <summary>The camera's first level with it.</summary>
    public const int FirstLevel = 5;

    /// <summary>The byte that stands for no shift.</summary>
    private const byte Still = 128;

    private const float World = MapTiles.WorldWidth * MapTiles.TileWidth;

    private readonly Texture m_picture = Assets.Require<Texture>("map_freehand");

    /// <returns>Where a thing is drawn; null if it is left out.</returns>
    public Vector3? Draw(Scenery thing, Vector3 place)
    {
        if (place.X >= World || place.Z >= World)
            return place;

        var at = Vector2.Clamp(new Vector2(place.X, place.Z) / World * m_picture.Size, Vector2.Zero, m_picture.Size - Vector2.One);
        var shift = m_picture.GetPixel((int)at.X, (int)at.Y);
        return thing.Kind <= SceneryKind.Hill && shift.B < Still ? null : place + new Vector3(shift.R - Still, 0, shift.G - Still);
    }
}
