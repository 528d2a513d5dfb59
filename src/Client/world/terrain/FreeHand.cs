namespace Client;

/// <summary>
/// How the kingdom is drawn from afar: what the tiles have straight is bent as by a free hand, and at last lone mountains gather in uplands.
/// The land's shader reads the same picture.
/// </summary>
internal sealed class FreeHand
{
    /// <summary>The camera's first level with it, and that from which it is quite free.</summary>
    public const int FirstLevel = 4, FreestLevel = 5;

    /// <summary>Of the shift, before that.</summary>
    private const float FirstShare = 0.35f;

    /// <summary>The byte that stands for no shift.</summary>
    private const byte Still = 128;

    private const float World = MapTiles.WorldWidth * MapTiles.TileWidth;

    private readonly Texture m_picture = Assets.Require<Texture>("map_freehand");

    /// <returns>Where a thing is drawn; null if it is left out.</returns>
    public Vector3? Draw(Scenery thing, Vector3 place, int lod)
    {
        if (lod < FirstLevel || place.X >= World || place.Z >= World)
            return place;

        var at = Vector2.Clamp(new Vector2(place.X, place.Z) / World * m_picture.Size, Vector2.Zero, m_picture.Size - Vector2.One);
        var shift = m_picture.GetPixel((int)at.X, (int)at.Y);
        return thing.Kind <= SceneryKind.Hill && shift.B < Still && lod >= FreestLevel ? null
            : place + (new Vector3(shift.R - Still, 0, shift.G - Still) * (lod < FreestLevel ? FirstShare : 1));
    }
}
