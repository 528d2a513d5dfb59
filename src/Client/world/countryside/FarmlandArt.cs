namespace Client;

/// <summary>The farmland's sprites, in the look of whichever province they are for.</summary>
internal sealed class FarmlandArt(Countries countries)
{
    /// <summary>From afar, furrows would flicker with fewer.</summary>
    private const int MipLevels = 4;

    private readonly Dictionary<(string Country, string Name), Sprite> m_known = [];

    public Texture Page => Of(countries.First, "track").Texture;

    public Sprite At(Vector2 place, string name) => Of(countries.NameAt(place.X, place.Y) ?? countries.First, name);

    private Sprite Of(string country, string name)
    {
        if (m_known.TryGetValue((country, name), out var sprite))
            return sprite;

        m_known[(country, name)] = sprite = Assets.Require<Sprite>($"map_farmland[{country}_{name}]");
        if (sprite.Texture.MipLevels != MipLevels)
            sprite.Texture.MipLevels = MipLevels;
        return sprite;
    }
}
