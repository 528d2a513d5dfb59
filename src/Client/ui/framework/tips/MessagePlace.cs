using Engine.UI;

namespace Client;

/// <summary>
/// Keeps a message off all that is read or pressed: it stands where its template puts it and, while a window is open, on a line of its own
/// at the screen's lower edge.
/// </summary>
public sealed class MessagePlace : UIComponent
{
    private const float LineHeight = 35;
    private const int NoLine = -1;

    private static readonly Vector2 s_lowerEdge = new(0.5f, 0);
    private static readonly List<MessagePlace> s_shown = [];

    /// <summary>These leave the top of the map free.</summary>
    private static readonly UIInfo[] s_small = [UI.s_moveCity, UI.s_createMainTroops, UI.s_finger2];

    /// <summary>These have no mask, yet the upper edge is theirs.</summary>
    private static readonly UIInfo[] s_large = [UI.s_captainSummon, UI.s_warDetial, UI.s_Charge, UI.s_AllianceCreateBuildRes];

    private Vector2 m_anchor, m_position;
    private int m_line = NoLine;

    public static bool IsWindowOpen => CoreUtils.uiManager?.IsOnScreen(CoversTheTop) == true;

    /// <summary>The build menu reaches down to the lower edge and leaves the upper one free.</summary>
    private static bool IsUpperEdgeTaken =>
        CoreUtils.uiManager?.IsOnScreen(window => window != UI.s_buildCity && CoversTheTop(window)) == true;

    protected override void OnEnable() => s_shown.Add(this);

    protected override void OnDisable() => s_shown.Remove(this);

    protected override void OnStart()
    {
        (m_anchor, m_position) = (RectTransform.AnchorMin, RectTransform.AnchoredPosition);
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        if (!IsUpperEdgeTaken)
        {
            m_line = NoLine;
            Put(m_anchor, m_position + BesideChat());
            return;
        }

        if (m_line == NoLine)
            m_line = FreeLine();
        Put(s_lowerEdge, new Vector2(0, m_line * LineHeight + RectTransform.Height * RectTransform.Pivot.Y));
    }

    private static bool CoversTheTop(UIInfo window) => window switch
    {
        { maskStatus: EnumMaskStatus.kTouchCloseAlpha } => false,
        { info.layer: UILayer.WindowLayer } => !s_small.Contains(window),
        _ => window.maskStatus is EnumMaskStatus.kOnlyShow or EnumMaskStatus.kTouchClose || s_large.Contains(window),
    };

    /// <summary>The chat fills one side of the screen, so messages stand in the middle of the rest.</summary>
    private static Vector2 BesideChat()
    {
        if (!UI.s_chat.IsActive || UI.s_chat.uiObj!.Find("pl_content")?.Rect() is not { } chat)
            return default;

        var isLeft = chat.AnchorMin.X < 0.5f;
        return new Vector2((isLeft ? chat.Width : -chat.Width) / 2, 0);
    }

    private void Put(Vector2 anchor, Vector2 position) => RectTransform.Set(anchor, anchor, position, RectTransform.SizeDelta);

    /// <summary>The lowest line without a message of another kind. Those of one kind have one place, and take turns there.</summary>
    private int FreeLine()
    {
        var line = 0;
        while (s_shown.Exists(other => other.m_line == line && (other.m_anchor, other.m_position) != (m_anchor, m_position)))
            line++;
        return line;
    }
}
