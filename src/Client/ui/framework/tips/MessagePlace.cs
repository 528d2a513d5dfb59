using Engine.UI;

namespace Client;

/// <summary>
/// Keeps a message off all that is read or pressed: it stands where its template puts it and, while a window is open, on the one line that
/// windows leave free at the screen's lower edge; the mall's is in its head. Messages take turns there, the newest answer first, and the
/// time of those that nobody has seen yet stands still.
/// </summary>
public sealed class MessagePlace : UIComponent
{
    private const float OutOfView = -300;

    /// <summary>The middle of the mall's head, between its title and the gems, under the screen's upper edge.</summary>
    private const float MallHead = 50;

    /// <summary>How far down a place's name leaves the mark that points home, and the band, uncovered.</summary>
    private const float BelowMark = 98;

    private static readonly Vector2 s_lowerEdge = new(0.5f, 0), s_upperEdge = new(0.5f, 1);
    private static readonly List<MessagePlace> s_shown = [];

    /// <summary>These leave the top of the map free.</summary>
    private static readonly UIInfo[] s_small = [UI.s_createMainTroops, UI.s_finger2];

    /// <summary>These have no mask, yet the upper edge is theirs.</summary>
    private static readonly UIInfo[] s_large =
    [
        UI.s_CreateCharacter, UI.s_captainSummon, UI.s_warDetial, UI.s_Charge, UI.s_AllianceCreateBuildRes,
    ];

    public MessageKind kind;

    /// <summary>How far it goes up while a pop-up over the map would lie under it, and no place's name stands there.</summary>
    public float overPopUps;

    /// <summary>It has changed between its own place and the line of the windows, or has other room there.</summary>
    public Action? onMoved;

    /// <summary>It grows with its text, while this object keeps its height around the plate's middle.</summary>
    private const string Plate = "img_bg";

    private RectTransform? m_plate;
    private Vector2 m_anchor, m_position;
    private bool m_isBelowMark, m_isOnLine, m_hasHadTurn;
    private float m_room;

    public static bool IsWindowOpen => CoreUtils.uiManager?.IsOnScreen(CoversTheTop) == true;

    /// <summary>It stands out of view until the window closes or its turn comes, and can be read as long as before.</summary>
    public bool IsTimeStill { get; private set; }

    /// <summary>The build menu reaches down to the lower edge and leaves the upper one free.</summary>
    private static bool IsUpperEdgeTaken =>
        CoreUtils.uiManager?.IsOnScreen(window => window != UI.s_buildCity && CoversTheTop(window)) == true;

    /// <summary>The whole width of the screen's lower edge is a message's own.</summary>
    public static bool IsWidthFree => IsUpperEdgeTaken && !IsMallInFront;

    /// <summary>How much of the screen's width the chat leaves, which fills one side of it.</summary>
    public static float RoomBesideChat => CoreUtils.uiManager.GetCanvas().RectTransform.Width - (Chat?.Width ?? 0);

    private static RectTransform? Chat => UI.s_chat.IsActive ? UI.s_chat.uiObj!.Find("pl_content")?.Rect() : null;

    /// <summary>
    /// The ribbon over somebody's city names the place too, and what has been tapped on the map matters more than where it lies.
    /// </summary>
    private static bool IsPlaceNamed => UI.s_shareCityView.IsActive || UI.s_createMainTroops.IsActive
        || FindMediator<TroopHUDMediator>()?.GetSelectHudUI() != null || IsPopUpOpen;

    private static bool IsPopUpOpen => CoreUtils.uiManager.IsOnScreen(window => window.IsPopUpOverMap);

    /// <summary>Its pages reach down to the lower edge.</summary>
    private static bool IsMallInFront =>
        UI.s_Charge.IsActive && !CoreUtils.uiManager.IsOnScreen(window => CoversTheTop(window) && LiesOver(window, UI.s_Charge));

    protected override void OnEnable() => s_shown.Add(this);

    protected override void OnDisable() => s_shown.Remove(this);

    protected override void OnStart()
    {
        (m_isOnLine, m_room) = (IsUpperEdgeTaken, RoomBesideChat);
        (m_anchor, m_position, m_plate) = (RectTransform.AnchorMin, RectTransform.AnchoredPosition, Object.Find(Plate)?.Rect());
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        var (isLineNeeded, room) = (IsUpperEdgeTaken, RoomBesideChat);
        if ((isLineNeeded, room) != (m_isOnLine, m_room))
        {
            (m_isOnLine, m_room) = (isLineNeeded, room);
            onMoved?.Invoke();
        }

        var isWaiting = kind == MessageKind.Place ? isLineNeeded || IsPlaceNamed : isLineNeeded && !HasTurn();
        m_hasHadTurn |= (isLineNeeded || kind == MessageKind.Place) && !isWaiting;

        // A place that has been named already is no news any more once the player has turned to something else.
        if (isWaiting && m_hasHadTurn && kind == MessageKind.Place)
            Object.Destroy();

        // What answered an earlier tap must not come back after the answer to a later one: it may no longer be true.
        IsTimeStill = isWaiting && !(m_hasHadTurn && kind == MessageKind.Answer);
        if (isWaiting)
            Put(s_lowerEdge, new Vector2(0, OutOfView));
        else if (isLineNeeded && IsMallInFront)
            Put(s_upperEdge, new Vector2(0, (RectTransform.Height * (RectTransform.Pivot.Y - 0.5f)) - MallHead));
        else if (isLineNeeded)
            Put(s_lowerEdge, new Vector2(0,
                (Math.Max(m_plate?.Height ?? 0, RectTransform.Height) / 2) + (RectTransform.Height * (RectTransform.Pivot.Y - 0.5f))));
        else
            Put(m_anchor, m_position + BesideChat() + new Vector2(0, StandsBelowMark() ? -BelowMark : IsPopUpOpen ? overPopUps : 0));
    }

    private static bool LiesOver(UIInfo window, UIInfo other) => window.info.layer == other.info.layer
        ? window.uiObj!.SiblingIndex > other.uiObj!.SiblingIndex
        : window.info.layer > other.info.layer;

    private static bool CoversTheTop(UIInfo window) => window switch
    {
        { maskStatus: EnumMaskStatus.kTouchCloseAlpha } => false,
        { info.layer: UILayer.WindowLayer } => !s_small.Contains(window),
        _ => window.maskStatus is EnumMaskStatus.kOnlyShow or EnumMaskStatus.kTouchClose || s_large.Contains(window),
    };

    /// <summary>Beside the chat, messages stand in the middle of what it leaves.</summary>
    private Vector2 BesideChat() =>
        Chat is { } chat ? new Vector2(((chat.AnchorMin.X < 0.5f ? chat.Width : -chat.Width) / 2) - m_position.X, 0) : default;

    /// <summary>It does not move up again while it is read.</summary>
    private bool StandsBelowMark() => m_isBelowMark = m_isBelowMark || (kind == MessageKind.Place
        && Object.GetInChildren<LanguageText>() is { } name && FindMediator<MapUIiconMyCityMediator>()?.Covers(name.RectTransform) == true);

    private void Put(Vector2 anchor, Vector2 position)
    {
        var isElsewhere = (anchor, position.Y) != (RectTransform.AnchorMin, RectTransform.AnchoredPosition.Y);
        RectTransform.Set(anchor, anchor, position, RectTransform.SizeDelta);
        if (isElsewhere)
            Object.Get<AutoPlayAndDestroyTip>()?.PlayShowAni();
    }

    /// <summary>Messages of one template relieve each other in one place, so they have their turn together.</summary>
    private bool HasTurn()
    {
        // A speech lies on that line.
        if (UI.s_NPCDialog.IsActive || UI.s_captainSummon.IsActive)
            return false;

        var first = this;
        foreach (var other in s_shown)
        {
            if (other.kind <= first.kind)
                first = other;
        }
        return (first.m_anchor, first.m_position) == (m_anchor, m_position);
    }
}
