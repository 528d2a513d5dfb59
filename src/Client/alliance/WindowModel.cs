namespace Client;

/// <summary>The picture of a building or place in a slot of a window. A slot that is filled again keeps or replaces it.</summary>
public sealed class WindowModel
{
    private string m_asset = "";
    private SceneObject? m_shown;

    /// <param name="holder">Gets the picture as its child.</param>
    /// <param name="asset">Nothing is shown for an empty one.</param>
    /// <param name="ready">Runs at each call, once the picture is there.</param>
    public void Show(SceneObject holder, string asset, Action<SceneObject>? ready = null)
    {
        if (asset == m_asset)
        {
            if (m_shown.Exists())
                ready?.Invoke(m_shown);
            return;
        }

        m_asset = asset;
        if (m_shown.Exists())
            CoreUtils.assetService.Destroy(m_shown);
        m_shown = null;
        if (asset == "")
            return;

        CoreUtils.assetService.Instantiate(asset, made =>
        {
            // The slot may have been filled again, or have gone, since it asked.
            if (!holder.Exists() || m_asset != asset || m_shown.Exists())
            {
                CoreUtils.assetService.Destroy(made);
                return;
            }

            made.SetParent(holder);
            (made.LocalPosition, made.LocalScale, made.Name) = (Vector3.Zero, Vector3.One, asset);
            m_shown = made;
            ready?.Invoke(made);
        });
    }
}
