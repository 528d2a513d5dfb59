namespace Engine;

/// <summary>
/// A state machine over the clips of a file. It is always in one state, which keeps writing its last frame after its end. Switched off,
/// it leaves the pose as it is; when its object is switched off and on, it begins again with the default state.
/// </summary>
public sealed class Animator : Component, ITicked
{
    private readonly Dictionary<AnimatorState, ClipPlayback> _playbacks = [];
    private Dictionary<string, int>? _integers;
    private ClipSet? _clips;
    private AnimatorState? _state;
    private ClipPlayback? _playback;
    private int _deactivations;

    public ClipSet? Clips
    {
        get => _clips;
        set
        {
            _clips = value;
            _playbacks.Clear();
            Forget();
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>Whether state and parameters survive the object being switched off.</summary>
    public bool KeepState { get; set; }

    /// <summary>Whether the time scale is ignored.</summary>
    public bool UnscaledTime { get; set; }

    /// <summary>Null only without clips.</summary>
    public AnimatorState? CurrentState => Entered ?? (_clips is { States: [var first, ..] } ? first : null);

    /// <summary>Runs of the current state so far: 1 at its end, and counting on.</summary>
    public float NormalizedTime => Entered is null ? 0 : _playback!.NormalizedTime;

    private AnimatorState? Entered
    {
        get
        {
            CatchUpWithObject();
            return _state;
        }
    }

    /// <summary>The seconds of the clip with that name, or 0.</summary>
    public float GetClipLength(string? name) => _clips?.FindClip(name)?.Length ?? 0;

    /// <summary>Enters a state, unless it is unknown or the object inactive; the pose follows with the frame's animations.</summary>
    /// <param name="stateName">The state.</param>
    /// <param name="layer">There is one layer, 0; -1 means any.</param>
    /// <param name="normalizedTime">Where to begin, from 0 to 1. Without it a state that is current is left alone.</param>
    public void Play(string? stateName, int layer = -1, float? normalizedTime = null)
    {
        if (layer > 0 || _clips?.FindState(stateName) is not { } state || !(Object.ActiveInHierarchy || KeepState))
            return;
        if (state != Entered || normalizedTime is not null)
            Enter(state, normalizedTime ?? 0);
    }

    /// <summary>Stores a parameter and enters the state, if any, that waits for this value of it.</summary>
    public void SetInteger(string name, int value)
    {
        CatchUpWithObject();
        _integers ??= [];
        if (_integers.TryGetValue(name, out var old) && old == value)
            return;

        _integers[name] = value;
        Play(_clips?.States.FirstOrDefault(state => state.Condition == (name, value))?.Name);
    }

    /// <summary>Moves on and poses the object inside the call; 0 seconds only pose it.</summary>
    public void Advance(float seconds)
    {
        if (EnsureState())
            AdvanceState(_state!, _playback!, seconds);
    }

    void ITicked.Tick()
    {
        if (EnsureState())
            AdvanceState(_state!, _playback!, _playback!.Share(UnscaledTime ? Time.UnscaledDelta : Time.Delta));
    }

    protected override void OnRunningChanged() => Ticker.Animations.Add(this);

    private bool EnsureState()
    {
        if (Entered is null && CurrentState is { } first)
            Enter(first, 0);
        return _state is not null;
    }

    private void AdvanceState(AnimatorState state, ClipPlayback playback, float seconds)
    {
        if (!playback.Advance(seconds * Speed * state.Speed))
            return;

        foreach (var behaviour in state.Behaviours)
            behaviour.OnUpdate(this, state, playback.NormalizedTime);
        if (_state == state && playback.HasRunOnce && _clips!.FindState(state.Next) is { } next)
            Enter(next, 0);
    }

    private void Enter(AnimatorState state, float normalizedTime)
    {
        Leave();
        if (!_playbacks.TryGetValue(state, out _playback))
            _playbacks[state] = _playback = new ClipPlayback(this, state.Clip);
        _state = state;
        _playback.Start(normalizedTime * state.Clip.Length);
        foreach (var behaviour in state.Behaviours)
            behaviour.OnEnter(this, state);
    }

    private void Leave()
    {
        if (_state is not { } state)
            return;

        _state = null;
        _playback!.Interrupt();
        foreach (var behaviour in state.Behaviours)
            behaviour.OnExit(this, state);
    }

    /// <summary>Hooks do not reach a disabled component, so it counts how often its object went off instead.</summary>
    private void CatchUpWithObject()
    {
        if (_deactivations == Object.Deactivations)
            return;

        _deactivations = Object.Deactivations;
        if (!KeepState)
            Forget();
    }

    private void Forget()
    {
        Leave();
        _integers?.Clear();
    }
}
