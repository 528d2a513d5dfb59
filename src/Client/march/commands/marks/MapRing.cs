namespace Client;

/// <summary>A ring on the ground that is loaded once and shown wherever it is needed. Until it has arrived it shows nothing.</summary>
internal sealed class MapRing
{
    private bool m_isDestroyed;

    public MapRing(string asset, Action<SceneObject>? loaded = null) => CoreUtils.assetService.Instantiate(asset, made =>
    {
        if (m_isDestroyed)
        {
            CoreUtils.assetService.Destroy(made);
            return;
        }

        made.SetActive(false);
        Object = made;
        loaded?.Invoke(made);
    });

    public SceneObject? Object { get => field.OrNull(); private set; }

    public bool IsShown => Object is { Active: true };

    /// <summary>Its clip starts anew.</summary>
    public void Show(Vector3 position, Vector3 scale)
    {
        if (Object is not { } ring)
            return;

        ring.SetActive(false);
        (ring.Position, ring.LocalScale) = (position, scale);
        ring.SetActive(true);
    }

    public void Hide() => Object?.SetActive(false);

    public void Destroy()
    {
        CoreUtils.assetService?.Destroy(Object);
        (Object, m_isDestroyed) = (null, true);
    }
}
