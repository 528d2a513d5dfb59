namespace Engine.UI;

/// <summary>What becomes of a press.</summary>
internal enum PressWorth
{
    Full,

    /// <summary>It is a tap, and whatever must not be done twice by a double click can tell.</summary>
    SecondHalf,

    /// <summary>It may begin a drag, and is no tap.</summary>
    NoTap,

    /// <summary>It was meant for what was there before: nothing, unless it drags or is held.</summary>
    Nothing,
}

/// <summary>
/// Decides whether a press is a tap. Whoever taps on at the same place means what he has tapped there, until he can have seen what has come up
/// instead. So nothing takes a tap in its first moment under a resting pointer. An order that has come up so, or has become dearer, takes none
/// until the player has moved the pointer or what lies under it, or has waited for a while. Times are those of the player's hand and of what he
/// sees, however long the program takes for a frame.
/// </summary>
internal sealed class RestingPointer
{
    /// <summary>How far a resting hand strays from one tap to the next, in pixels of a window of the usual size.</summary>
    private const float LeastReach = 10;

    /// <summary>Nobody sees something, understands it and taps on it sooner.</summary>
    private const double ReactionSeconds = 0.3;

    /// <summary>Whoever taps again sooner goes on with what he has begun, and has not looked.</summary>
    private const double HasteSeconds = 0.7;

    /// <summary>Longer than the rhythm in which people tap on. What has been seen for so long is tapped on purpose.</summary>
    private const double CalmSeconds = 1.2;

    /// <summary>Whoever has been refused, and waits so long before he taps again, means it.</summary>
    private const double PauseSeconds = 0.8;

    /// <summary>What comes up so long after a tap is no answer to it.</summary>
    private const double WatchSeconds = 5;

    /// <summary>Nobody is refused for longer, however fast he taps.</summary>
    private const double MostSeconds = 10;

    /// <summary>What was tapped last, and the last order: between two taps on that there may be one on its result.</summary>
    private readonly Offer _tapped = new(), _order = new();
    private Offer _shown = new(), _next = new();

    private Vector2 _place;
    private double _tapTime, _pressTime, _shownTime;

    /// <summary>Of the last tap that was no second half.</summary>
    private double _firstHalfTime;

    public RestingPointer() => Forget();

    /// <summary>The order that has just refused a tap.</summary>
    public Button? HeldBack
    {
        get => field.OrNull();
        private set
        {
            if (value == field)
                return;

            field.OrNull()?.IsHeldBack = false;
            field = value;
            value?.IsHeldBack = true;
        }
    }

    /// <summary>The player can mean what lies under the pointer.</summary>
    public bool IsSeen => WorthAt(_place, Time.UnscaledNow) != PressWorth.Nothing;

    /// <summary>In a large window all is larger, and so is the way to something else.</summary>
    private static float Reach =>
        LeastReach * Math.Max(1, Math.Min((float)Screen.Width / Screen.DefaultWidth, (float)Screen.Height / Screen.DefaultHeight));

    private bool IsResting => _pressTime > double.NegativeInfinity;

    /// <summary>Called every frame.</summary>
    /// <returns>What this frame's press is worth, if there is one.</returns>
    public PressWorth Worth()
    {
        Watch(Input.PointerPosition);
        if (Input.IsLatePress)
            return UIRaycast.Top(Input.PointerPosition).Object?.Get<IBackgroundCatcher>() != null ? PressWorth.Full : PressWorth.NoTap;
        return Input.PointerPressed ? Press(Input.PointerPosition, Input.PressTime) : PressWorth.Full;
    }

    private void Watch(Vector2 pointer)
    {
        if (!IsResting)
            return;

        var isMoved = Input.WheelTurned || EventDispatcher.IsDragging || Vector2.Distance(pointer, _place) > Reach;
        if (isMoved || Time.UnscaledNow - _pressTime > WatchSeconds || Time.UnscaledNow - _tapTime > MostSeconds)
        {
            Forget();
            return;
        }

        _next.Read(pointer);
        (_shown, _next) = (_next, _shown);
        if (_shown.IsOtherThan(_next))
            _shownTime = Time.UnscaledNow;
        if (IsCalmAt(Time.UnscaledNow) || _shown.Button != HeldBack)
            HeldBack = null;
    }

    private PressWorth Press(Vector2 pointer, double time)
    {
        if (!IsResting)
            _shown.Read(pointer);
        var worth = WorthAt(pointer, time);
        (_place, _pressTime) = (pointer, time);
        if (worth is PressWorth.NoTap or PressWorth.Nothing)
        {
            HeldBack = _shown.IsOrder ? _shown.Button : null;
            return worth;
        }

        _tapped.Read(pointer);
        if (double.IsNegativeInfinity(_tapTime) || _shown.IsOrder)
            _order.Read(pointer);
        _tapTime = time;
        if (worth == PressWorth.Full)
            _firstHalfTime = time;
        return worth;
    }

    private PressWorth WorthAt(Vector2 pointer, double time)
    {
        if (!IsResting)
            return PressWorth.Full;

        // What a tap has changed in the world does not show in the UI.
        if (_shown.Element?.Get<IBackgroundCatcher>() is { } world)
            return IsSeenAt(time) || world.TakesDoubleClick(pointer) ? PressWorth.Full : PressWorth.Nothing;
        if (!_shown.IsOtherThan(_tapped) || (_shown.IsOrder && !_shown.IsOtherThan(_order)))
            return time - _firstHalfTime < PointerEvent.DoubleClickSeconds ? PressWorth.SecondHalf : PressWorth.Full;
        if (!IsSeenAt(time) && _shown.Element?.Get<InputField>() == null)
            return PressWorth.Nothing;
        return _shown.IsOrder && !IsCalmAt(time) ? PressWorth.NoTap : PressWorth.Full;
    }

    private bool IsSeenAt(double time) => time - _shownTime >= ReactionSeconds && time - _tapTime >= HasteSeconds;

    private bool IsCalmAt(double time) => time - Math.Max(_shownTime, _tapTime) >= CalmSeconds && time - _pressTime >= PauseSeconds;

    private void Forget()
    {
        _pressTime = _tapTime = _firstHalfTime = _shownTime = double.NegativeInfinity;
        HeldBack = null;
    }
}
