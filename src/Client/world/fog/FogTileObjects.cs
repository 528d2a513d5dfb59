/*
 * Keeps a pool of fog tile objects, keyed by tile while shown. Create takes an idle object or
 * loads one, and Release hides it and puts it back for reuse.
 */
namespace Client;

/// <summary>The tiles that are drawn as objects of their own, at the low levels. Those that are left serve again.</summary>
internal sealed class FogTileObjects
{
    private static readonly ShaderProperty s_cloudColor = "_CloudColor";

    private readonly Dictionary<(int x, int y), SceneObject> m_shown = [];
    private readonly Stack<SceneObject> m_idle = new();

    public SceneObject? Parent { get; set; }

    public void SetColor(int x, int y, Color color) =>
        m_shown.GetValueOrDefault((x, y))?.Get<Renderer>()?.Properties.SetColor(s_cloudColor, color);

    /// <summary>
    /// With an idle object the action runs before Create returns; otherwise it runs once loading
    /// ends.
    /// </summary>
    public void Create(int x, int y, Action<SceneObject>? action)
    {
        if (m_idle.TryPop(out var idle))
            Place(idle);
        else
            CoreUtils.assetService.Instantiate("fog_tile", Place);

        void Place(SceneObject tile)
        {
            // An object already on this tile goes back to the pool first; overwriting its entry
            // would lose it.
            Release(x, y);
            m_shown[(x, y)] = tile;
            // A reused object still has its last colour.
            SetColor(x, y, Color.White);
            tile.SetActive(true);
            tile.SetParent(Parent);
            action?.Invoke(tile);
        }
    }

    public void Release(int x, int y)
    {
        if (!m_shown.Remove((x, y), out var tile))
            return;

        tile.SetActive(false);
        m_idle.Push(tile);
    }

    /// <summary>
    /// The keys are copied because Release removes entries along the way.
    /// </summary>
    public void ReleaseAll() => m_shown.Keys.ToList().ForEach(tile => Release(tile.x, tile.y));

    public void Destroy()
    {
        foreach (var tile in m_shown.Values.Concat(m_idle))
            CoreUtils.assetService?.Destroy(tile.OrNull());
        Forget();
    }

    /// <summary>For objects that have gone with their scene.</summary>
    public void Forget()
    {
        m_shown.Clear();
        m_idle.Clear();
    }
}
