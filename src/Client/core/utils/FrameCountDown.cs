/*
 * Register puts a countdown in the waiting list of a shared FrameManager, whose OnUpdate drives it
 * from then on. Each update moves the waiting countdowns into the running list, ticks them by
 * UpdateFrame, then drops those that are done. Completion, cancelling and the owner's end all stop
 * a countdown through isDone, but only completion calls back.
 */
namespace Client;

/// <summary>Calls back once after a number of frames.</summary>
public sealed class FrameCountDown
{
    private static FrameManager? s_manager;

    private readonly Action? m_onComplete;
    private readonly Handle m_autoDestroyOwner;

    private FrameCountDown(int duration, Action? onComplete, Component? autoDestroyOwner)
    {
        frameCount = duration;
        m_onComplete = onComplete;
        m_autoDestroyOwner = new Handle(autoDestroyOwner);
    }

    /// <summary>The frames left.</summary>
    public int frameCount { get; private set; }

    public bool isCompleted { get; private set; }

    public bool isCancelled { get; private set; }

    public bool isOwnerDestroyed => m_autoDestroyOwner.HasEnded;

    public bool isDone => isCompleted || isCancelled || isOwnerDestroyed;

    /// <param name="autoDestroyOwner">Ends the countdown silently when it goes.</param>
    public static FrameCountDown Register(int duration, Action? onComplete, Component? autoDestroyOwner = null)
    {
        // Reuses a manager found in the scene before making a persistent one.
        if (s_manager.IsMissing())
            s_manager = Scene.FindComponent<FrameManager>() ?? new SceneObject("FrameManager") { Persistent = true }.Add<FrameManager>();

        var countDown = new FrameCountDown(duration, onComplete, autoDestroyOwner);
        s_manager.RegisterTimer(countDown);
        return countDown;
    }

    public void Cancel()
    {
        if (!isDone)
            isCancelled = true;
    }

    private void UpdateFrame()
    {
        // A duration of 3 goes 2, 1, 0 and completes on the third tick; zero or less completes on
        // the first.
        if (isDone || --frameCount > 0)
            return;

        // Set before the callback, so one that throws is not called again, and Cancel inside it
        // changes nothing.
        isCompleted = true;
        m_onComplete?.Invoke();
    }

    /// <summary>Ticks all countdowns, in the order of their registration.</summary>
    public sealed class FrameManager : Component
    {
        private readonly List<FrameCountDown> m_timers = [];
        /// <summary>
        /// Holds new countdowns until the next update, so one registered by a callback is not
        /// ticked in the same pass.
        /// </summary>
        private readonly List<FrameCountDown> m_timersToAdd = [];

        public void RegisterTimer(FrameCountDown timer) => m_timersToAdd.Add(timer);

        public void CancelAllTimers()
        {
            m_timers.ForEach(timer => timer.Cancel());
            m_timers.Clear();
            m_timersToAdd.Clear();
        }

        public void UpdateAllFramers()
        {
            m_timers.AddRange(m_timersToAdd);
            m_timersToAdd.Clear();
            // By index, since a callback may empty the list through CancelAllTimers, which simply
            // ends the loop.
            for (var i = 0; i < m_timers.Count; i++)
            {
                // One failing callback does not keep the later countdowns from their tick.
                try
                {
                    m_timers[i].UpdateFrame();
                }
                catch (Exception error)
                {
                    CoreUtils.LogCaught(error);
                }
            }

            m_timers.RemoveAll(static timer => timer.isDone);
        }

        protected override void OnUpdate() => UpdateAllFramers();
    }
}
