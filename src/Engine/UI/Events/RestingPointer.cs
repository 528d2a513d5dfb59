namespace Engine.UI;

/// <summary>What becomes of a press.</summary>
internal enum PressWorth
{
    Full,

    /// <summary>It may begin a drag, and is no tap.</summary>
    NoTap,

    /// <summary>It was meant for what was there before, or is the second half of a double click: nothing, unless it drags or is held.</summary>
    Nothing,
}

/// <summary>
/// Whoever taps on at the same place means what he has tapped there, until he can have seen what has come up instead. So nothing takes a tap
/// in its first moment under a resting pointer. An order that has come up so, or has become dearer, takes none until the player has moved the
/// pointer or what lies under it, or has waited for a while.
/// </summary>
internal sealed class RestingPointer
{
    /// <summary>How far a resting hand strays from one tap to the next, in pixels of a window of the usual size.</summary>
    private const float LeastReach = 10;

    /// <summary>Nobody sees something, understands it and taps on it sooner.</summary>
    private const double ReactionSeconds = 0.7;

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

    /// <summary>What lies under the pointer has been there long enough for the player to mean it.</summary>
    public bool IsSeen => Time.UnscaledNow - (World == null ? _shownTime : Math.Max(_shownTime, _tapTime)) >= ReactionSeconds;

    /// <summary>In a large window all is larger, and so is the way to something else.</summary>
    private static float Reach =>
        LeastReach * Math.Max(1, Math.Min((float)Screen.Width / Screen.DefaultWidth, (float)Screen.Height / Screen.DefaultHeight));

    /// <summary>If it lies under the pointer. What a tap has changed there does not show in the UI.</summary>
    private IBackgroundCatcher? World => _shown.Element?.Get<IBackgroundCatcher>();

    private bool IsResting => _pressTime > double.NegativeInfinity;

    private bool IsCalm =>
        Time.UnscaledNow - Math.Max(_shownTime, _tapTime) >= CalmSeconds && Time.UnscaledNow - _pressTime >= PauseSeconds;

    /// <summary>Called every frame.</summary>
    /// <returns>What this frame's press is worth, if there is one.</returns>
    public PressWorth Worth()
    {
        Watch(Input.PointerPosition);
        if (Input.IsLatePress)
            return UIRaycast.Top(Input.PointerPosition).Object?.Get<IBackgroundCatcher>() != null ? PressWorth.Full : PressWorth.NoTap;
        return Input.PointerPressed ? Press(Input.PointerPosition) : PressWorth.Full;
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
        if (IsCalm || _shown.Button != HeldBack)
            HeldBack = null;
    }

    private PressWorth Press(Vector2 pointer)
    {
        if (!IsResting)
            _shown.Read(pointer);
        var worth = WorthAt(pointer);
        (_place, _pressTime) = (pointer, Time.UnscaledNow);
        if (worth != PressWorth.Full)
        {
            HeldBack = _shown.IsOrder ? _shown.Button : null;
            return worth;
        }

        _tapped.Read(pointer);
        if (double.IsNegativeInfinity(_tapTime) || _shown.IsOrder)
            _order.Read(pointer);
        _tapTime = Time.UnscaledNow;
        return worth;
    }

    private PressWorth WorthAt(Vector2 pointer)
    {
        if (!IsResting)
            return PressWorth.Full;

        if (World is { } world)
            return IsSeen || world.TakesDoubleClick(pointer) ? PressWorth.Full : PressWorth.Nothing;
        if (!_shown.IsOtherThan(_tapped) || (_shown.IsOrder && !_shown.IsOtherThan(_order)))
            return PressWorth.Full;
        if (!IsSeen && _shown.Element?.Get<InputField>() == null)
            return PressWorth.Nothing;
        return _shown.IsOrder && !IsCalm ? PressWorth.NoTap : PressWorth.Full;
    }

    private void Forget()
    {
        _pressTime = _tapTime = _shownTime = double.NegativeInfinity;
        HeldBack = null;
    }
}
