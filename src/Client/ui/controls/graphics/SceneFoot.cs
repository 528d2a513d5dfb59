using Engine.UI;

namespace Client;

/// <summary>The painted foot of a window, as wide as it is told. It begins below the rows of the list beside it, and fades when they leave it little room.</summary>
public sealed class SceneFoot : Component
{
    private const float LeastRoom = 120, Fading = 40, FadeSeconds = 0.25f;

    private Image m_scene = null!;
    private RectTransform m_parent = null!;
    private ScrollRect? m_list;
    private RectTransform? m_edge;
    private bool m_hadRows;

    protected override void OnStart()
    {
        (m_scene, m_parent) = (Get<Image>()!, Object.Parent!.Rect()!);
        m_list = m_parent.Object.GetInChildren<ScrollRect>(includeInactive: true);
        m_edge = Object.Find("img_edge")?.Rect();
        if (m_scene.Sprite is { Size: { X: > 0 } picture })
            m_scene.RectTransform.Height = m_scene.RectTransform.Width * picture.Y / picture.X;
    }

    protected override void OnLateUpdate()
    {
        if (m_list is not { IsDestroyed: false, Content: { } rows } || m_edge == null)
            return;

        var foot = m_scene.RectTransform.BoundsIn(m_parent);
        var room = rows.Object.ActiveInHierarchy ? Math.Min(rows.BoundsIn(m_parent).Min.Y - foot.Min.Y, foot.Height) : foot.Height;
        m_scene.FillAmount = room / foot.Height;
        m_scene.Color = m_scene.Color with { A = Fade(Math.Clamp((room - LeastRoom) / Fading, 0, 1)) };
        m_edge.AnchoredPosition = new Vector2(0, room);
        m_edge.Object.Active = m_scene.Color.A > 0 && room > m_edge.Height && room < foot.Height;
    }

    /// <summary>A row that opens or joins takes much of the room at once. Before the first rows nobody knows how much there is.</summary>
    private float Fade(float alpha)
    {
        if (m_list!.Object.Get<ListFiller>() is { IsWaiting: true })
            return 0;

        var step = m_hadRows ? Time.UnscaledDelta / FadeSeconds : 1;
        m_hadRows = true;
        return Mathf.MoveTowards(m_scene.Color.A, alpha, step);
    }
}
