namespace Client;

/// <summary>The farmland's sprites, in the look of whichever province they are for. Any thread may ask.</summary>
internal sealed class FarmlandArt
{
    /// <summary>From afar, furrows would flicker with fewer.</summary>
    private const int MipLevels = 4;

    private static readonly string[] s_names =
    [
        "track", "rows", "grain", "soil", "garden", "stubble", "fallow", "hedge_1", "hedge_2", "hedge_3", "tree", "barn", "mill", "stack",
    ];

    private readonly Countries m_countries;
    private readonly Dictionary<(string Country, string Name), Sprite> m_sprites;

    public FarmlandArt(Countries countries)
    {
        m_countries = countries;
        m_sprites = (from country in countries.Names from name in s_names select (country, name))
            .ToDictionary(key => key, key => Assets.Require<Sprite>($"map_farmland[{key.country}_{key.name}]"));
        Page.MipLevels = MipLevels;
    }

    public Texture Page => m_sprites[(m_countries.Names[0], s_names[0])].Texture;

    public Sprite At(Vector2 place, string name) => m_sprites[(m_countries.NameAt(place.X, place.Y) ?? m_countries.Names[0], name)];
}
