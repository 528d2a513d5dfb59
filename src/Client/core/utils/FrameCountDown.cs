namespace Client;

/// <summary>Calls back once after a number of frames.</summary>
public sealed class FrameCountDown
{
    private static FrameManager? _manager;

    private readonly Action? _onComplete;
    private readonly Handle _autoDestroyOwner;

    private FrameCountDown(int duration, Action? onComplete, Component? autoDestroyOwner)
    {
        frameCount = duration;
        _onComplete = onComplete;
        _autoDestroyOwner = new Handle(autoDestroyOwner);
    }

    /// <summary>The frames left.</summary>
    public int frameCount { get; private set; }

    public bool isCompleted { get; private set; }

    public bool isCancelled { get; private set; }

    public bool isOwnerDestroyed => _autoDestroyOwner.HasEnded;

    public bool isDone => isCompleted || isCancelled || isOwnerDestroyed;

    /// <param name="autoDestroyOwner">Ends the countdown silently when it goes.</param>
    public static FrameCountDown Register(int duration, Action? onComplete, Component? autoDestroyOwner = null)
    {
        if (_manager.IsMissing())
            _manager = Scene.FindComponent<FrameManager>() ?? new SceneObject("FrameManager") { Persistent = true }.Add<FrameManager>();

        var countDown = new FrameCountDown(duration, onComplete, autoDestroyOwner);
        _manager.RegisterTimer(countDown);
        return countDown;
    }

    public void Cancel()
    {
        if (!isDone)
            isCancelled = true;
    }

    private void UpdateFrame()
    {
        if (isDone || --frameCount > 0)
            return;

        isCompleted = true;
        _onComplete?.Invoke();
    }

    /// <summary>Ticks all countdowns, in the order of their registration.</summary>
    public sealed class FrameManager : Component
    {
        private readonly List<FrameCountDown> _timers = [];
        private readonly List<FrameCountDown> _timersToAdd = [];

        public void RegisterTimer(FrameCountDown timer) => _timersToAdd.Add(timer);

        public void CancelAllTimers()
        {
            _timers.ForEach(timer => timer.Cancel());
            _timers.Clear();
            _timersToAdd.Clear();
        }

        public void UpdateAllFramers()
        {
            _timers.AddRange(_timersToAdd);
            _timersToAdd.Clear();
            for (var i = 0; i < _timers.Count; i++)
            {
                try
                {
                    _timers[i].UpdateFrame();
                }
                catch (Exception error)
                {
                    CoreUtils.LogCaught(error);
                }
            }

            _timers.RemoveAll(static timer => timer.isDone);
        }

        protected override void OnUpdate() => UpdateAllFramers();
    }
}
