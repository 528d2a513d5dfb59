using Engine.UI;

namespace Client;

/// <summary>The elements of one HUD layer: their scale, and their order from the farthest to the nearest.</summary>
internal sealed class HudContainer(HUDLayer layer)
{
    /// <summary>So many elements without an order share a mesh: if one of them moves, all of it is put together anew.</summary>
    private const int ShelfRoom = 32;

    /// <summary>What has been hidden fades in, as it may be hidden again in the next frame.</summary>
    private const float ReturnSeconds = 0.2f;

    private readonly List<HUDUI> m_elements = [];
    private readonly List<HUDUI> m_sorted = [];
    private bool m_hasNew, m_hasCovered;
    private CanvasGroup? m_returning;

    public Vector3 Scale
    {
        get;
        set
        {
            field = value;
            foreach (var hud in m_elements)
            {
                if (!hud.bDispose)
                    hud.uiObj.OrNull()?.LocalScale = value;
            }
        }
    } = Vector3.One;

    private SceneObject? Root => CoreUtils.uiManager?.GetUILayer(UILayer.HUDLayer).Object.Find($"pl_{layer}");

    public void Add(HUDUI hud)
    {
        var shown = hud.uiObj!;
        var isSorted = hud.autoSorting || layer is HUDLayer.city_low or HUDLayer.city_top;
        shown.SetParent(isSorted || hud.sortingOrder != 0 ? Root : Shelf());
        shown.LocalScale = Scale;
        m_elements.Add(hud);
        if (isSorted)
        {
            m_sorted.Add(hud);
            m_hasNew = true;
        }
        else if (hud.sortingOrder != 0)
        {
            shown.SiblingIndex = hud.sortingOrder;
        }
    }

    public void Remove(HUDUI hud)
    {
        m_elements.Remove(hud);
        m_sorted.Remove(hud);
    }

    public void SetShown(bool isShown)
    {
        if (Root?.GetOrAdd<CanvasGroup>() is not { } group)
            return;

        group.BlocksRaycasts = isShown;
        m_returning = isShown ? group : null;
        if (!isShown)
            group.Alpha = 0;
    }

    /// <summary>Lets the layer fade in, if it has been hidden.</summary>
    public void Return()
    {
        m_returning?.Alpha = Returned(m_returning);
        if (m_returning is { Alpha: 1 })
            m_returning = null;
    }

    /// <summary>Hides the bubbles on which a plate of another layer lies. A bubble is an offset with its own plate as first child.</summary>
    public void KeepClear(RectTransform? plate)
    {
        if ((plate == null && !m_hasCovered) || Root?.Rect() is not { } root)
            return;

        var taken = plate?.BoundsIn(root);
        m_hasCovered = taken != null;
        foreach (var hud in m_elements)
        {
            if (hud is not { bDispose: false, IsActive: true, canvasGroup: { } group } || hud.uiObj.OrNull() is not { ChildCount: > 0 } bubble
                || bubble.GetChild(0) is not { ChildCount: > 0 } offset)
                continue;

            var isCovered = taken is { } place && offset.GetChild(0).Rect()?.BoundsIn(root).Overlaps(place) == true;
            (group.Alpha, group.BlocksRaycasts) = (isCovered ? 0 : Returned(group), !isCovered);
            m_hasCovered |= group.Alpha < 1;
        }
    }

    /// <summary>By insertion, which keeps equals in their order and costs one look at each element while nothing has overtaken.</summary>
    public void Sort()
    {
        m_elements.RemoveAll(static hud => hud.bDispose);
        m_sorted.RemoveAll(static hud => hud.bDispose);
        var hasChanged = m_hasNew;
        for (var i = 1; i < m_sorted.Count; i++)
        {
            for (var at = i; at > 0 && m_sorted[at - 1].yAxis < m_sorted[at].yAxis; at--)
                (m_sorted[at - 1], m_sorted[at], hasChanged) = (m_sorted[at], m_sorted[at - 1], true);
        }

        m_hasNew = false;
        for (var i = 0; hasChanged && i < m_sorted.Count; i++)
            m_sorted[i].uiObj!.SiblingIndex = i;
    }

    private static float Returned(CanvasGroup group) => Math.Min(group.Alpha + (Time.Delta / ReturnSeconds), 1);

    /// <summary>One with room for one more.</summary>
    private SceneObject? Shelf()
    {
        const string Name = "shelf";
        if (Root is not { } root)
            return null;

        foreach (var child in root.ChildSpan)
        {
            if (child.Name == Name && child.ChildCount < ShelfRoom)
                return child;
        }

        var shelf = new SceneObject(Name, root) { Layer = root.Layer };
        shelf.Add<RectTransform>().Stretch();
        shelf.Add<Canvas>();
        return shelf;
    }
}
