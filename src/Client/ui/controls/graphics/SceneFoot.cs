using Engine.UI;

namespace Client;

/// <summary>The painted foot of a window, as wide as it is told. It begins below the rows of the list beside it, and fades when they leave it little room.</summary>
public sealed class SceneFoot : Component
{
    private const float LeastRoom = 120, Fading = 40;

    private Image m_scene = null!;
    private RectTransform m_parent = null!;
    private RectTransform? m_rows, m_edge;

    protected override void OnStart()
    {
        (m_scene, m_parent) = (Get<Image>()!, Object.Parent!.Rect()!);
        m_rows = m_parent.Object.GetInChildren<ScrollRect>(includeInactive: true)?.Content;
        m_edge = Object.Find("img_edge")?.Rect();
        if (m_scene.Sprite is { Size: { X: > 0 } picture })
            m_scene.RectTransform.Height = m_scene.RectTransform.Width * picture.Y / picture.X;
    }

    protected override void OnLateUpdate()
    {
        if (m_rows.IsMissing() || m_edge == null)
            return;

        var foot = m_scene.RectTransform.BoundsIn(m_parent);
        var room = m_rows!.Object.ActiveInHierarchy ? Math.Min(m_rows.BoundsIn(m_parent).Min.Y - foot.Min.Y, foot.Height) : foot.Height;
        m_scene.FillAmount = room / foot.Height;
        m_scene.Color = m_scene.Color with { A = Math.Clamp((room - LeastRoom) / Fading, 0, 1) };
        m_edge.AnchoredPosition = new Vector2(0, room);
        m_edge.Object.Active = room > LeastRoom && room < foot.Height;
    }
}
