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

/// <summary>Fades while something that would cover half of it is on screen.</summary>
public sealed class MakesWay : Component
{
    private const float Seconds = 0.15f;

    public MainCover cover;

    private CanvasGroup m_group = null!;

    protected override void OnStart() => m_group = Object.GetOrAdd<CanvasGroup>();

    protected override void OnLateUpdate()
    {
        var isCovered = cover == MainCover.Head
            ? UI.s_playerResUI.IsActive
            : CoreUtils.uiManager.IsOnScreen(static window => window.IsPopUpOverMap);
        m_group.Alpha = Mathf.MoveTowards(m_group.Alpha, isCovered ? 0 : 1, Time.Delta / Seconds);
    }
}
