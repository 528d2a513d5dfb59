namespace Client;

/// <summary>
/// How the kingdom is drawn from afar: what the tiles have straight is bent as by a free hand, and at last lone mountains gather in uplands.
/// The land's shader reads the same picture.
/// </summary>
internal sealed class FreeHand
{
    /// <summary>The camera's first level with it, and that from which it is quite free.</summary>
    public const int FirstLevel = 4, FreestLevel = 5;

    /// <summary>In client units.</summary>
    public const float Farthest = Still;

    /// <summary>Of the shift, before that.</summary>
    private const float FirstShare = 0.35f;

    /// <summary>The byte that stands for no shift.</summary>
    private const byte Still = 128;

    private const float World = MapTiles.WorldWidth * MapTiles.TileWidth;

    private const string PicturePath = "textures/map_freehand.png";

    /// <summary>The first far tile of all begins it, a level or two before it is needed: decoding takes longer than a frame has.</summary>
    private readonly Task<Texture> m_reading = ReadPicture(Assets.FindFile(PicturePath) ?? throw AssetKinds.NoFile(PicturePath));

    /// <returns>Where a thing is drawn; null if it is left out.</returns>
    public Vector3? Draw(Scenery thing, Vector3 place, int lod)
    {
        if (lod < FirstLevel || place.X >= World || place.Z >= World)
            return place;

        var picture = m_reading.Result;
        var at = Vector2.Clamp(new Vector2(place.X, place.Z) / World * picture.Size, Vector2.Zero, picture.Size - Vector2.One);
        var shift = picture.GetPixel((int)at.X, (int)at.Y);
        return thing.Kind <= SceneryKind.Hill && (shift.B == 0 || (shift.B < Still && lod >= FreestLevel)) ? null
            : place + (new Vector3(shift.R - Still, 0, shift.G - Still) * (lod < FreestLevel ? FirstShare : 1));
    }

    private static Task<Texture> ReadPicture(string file) => Workers.Watch(Task.Run(() => Texture.Load(file)));
}
