/*
 * Keeps a single effect object and hangs it on whichever parent was attached last. The first
 * attachment starts an asynchronous load, and Take places the result by the parent and scale that
 * hold when it arrives, not those that started it. Detaching hides the object but keeps it for
 * reuse.
 */
namespace Client;

/// <summary>One ring or marker that is loaded once and moves from object to object with the selection.</summary>
public sealed class MapObjectSelectEffect(string assetName)
{
    private SceneObject? m_parent, m_selectEffect;
    private float m_scale = 1;
    private bool m_isLoading, m_isDestroyed;

    public void AttachTransform(SceneObject parent, float scale)
    {
        if (parent == m_parent)
            return;

        (m_parent, m_scale, m_isDestroyed) = (parent, scale, false);
        if (m_selectEffect.Exists())
        {
            InternalAttach(m_selectEffect);
        }
        else if (!m_isLoading)
        {
            // Blocks a second load: attachments made meanwhile only change the fields that Take
            // will read.
            m_isLoading = true;
            CoreUtils.assetService.Instantiate(assetName, Take);
        }
    }

    public void UnAttach()
    {
        m_parent = null;
        if (m_selectEffect.Exists())
            InternalAttach(m_selectEffect);
    }

    /// <summary>The next attachment loads another.</summary>
    public void Destroy()
    {
        CoreUtils.assetService?.Destroy(m_selectEffect.OrNull());
        (m_parent, m_selectEffect, m_isDestroyed) = (null, null, true);
    }

    private void Take(SceneObject effect)
    {
        m_isLoading = false;
        // Destroy cannot cancel a running load, so the late arrival is dropped here, unless a new
        // attachment has cleared the flag and can use it.
        if (m_isDestroyed)
            CoreUtils.assetService.Destroy(effect);
        else
            InternalAttach(m_selectEffect = effect);
    }

    /// <summary>Without a parent it waits unseen.</summary>
    private void InternalAttach(SceneObject effect)
    {
        effect.SetParent(m_parent.OrNull());
        effect.SetActive(m_parent.Exists());
        (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, new Vector3(m_scale));
    }
}
