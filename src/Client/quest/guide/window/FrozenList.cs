using Engine.UI;

namespace Client;

/// <summary>The list that must not scroll while a guide points at one of its rows.</summary>
internal sealed class FrozenList
{
    private ScrollRect? m_list;
    private (bool Horizontal, bool Vertical) m_scrolls;

    public void Freeze(SceneObject? node)
    {
        Release();
        if (node.OrNull()?.Get<ScrollRect>() is not { } list)
            return;

        (m_list, m_scrolls) = (list, (list.Horizontal, list.Vertical));
        (list.Horizontal, list.Vertical) = (false, false);
    }

    public void Release()
    {
        if (m_list.OrNull() is { } list)
            (list.Horizontal, list.Vertical) = m_scrolls;
        m_list = null;
    }
}
