using Engine.UI;

namespace Client;

/// <summary>What a part of the main screen makes way for.</summary>
public enum MainCover
{
    /// <summary>A pop-up over the map, which would lie on half of its words.</summary>
    PopUp,

    /// <summary>A window that brings the player's head with it, and has no room for the rest.</summary>
    Head,
}

/// <summary>Fades, and takes no taps, while something that would cover half of it is on screen.</summary>
public sealed class MakesWay : Component
{
    private const float Seconds = 0.15f;

    public MainCover cover;

    private CanvasGroup m_group = null!;
    private RectTransform m_place = null!;
    private Func<UIInfo, bool> m_isCover = null!;

    protected override void OnStart() =>
        (m_group, m_place, m_isCover) = (Object.GetOrAdd<CanvasGroup>(), Object.Rect()!, cover == MainCover.Head ? BringsHead : LiesOver);

    protected override void OnLateUpdate()
    {
        var isCovered = CoreUtils.uiManager.IsOnScreen(m_isCover);
        m_group.BlocksRaycasts = !isCovered;
        m_group.Alpha = Mathf.MoveTowards(m_group.Alpha, isCovered ? 0 : 1, Time.Delta / Seconds);
    }

    private static bool BringsHead(UIInfo window) => window == UI.s_playerResUI;

    /// <summary>A pop-up has its panel at the place that it points at.</summary>
    private bool LiesOver(UIInfo window) => window.IsPopUpOverMap && window.uiObj!.Find("pl_pos") is { ChildCount: > 0 } place
        && place.GetChild(0).Rect() is { } panel && panel.BoundsIn(m_place).Overlaps(m_place.Rect);
}
