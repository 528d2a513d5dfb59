namespace Client;

/// <summary>The steps of a film that are still to come. None of them happens once the film has ended.</summary>
internal sealed class FilmClock
{
    private readonly List<Timer> m_timers = [];

    public void After(double seconds, Action action)
    {
        m_timers.RemoveAll(static timer => timer.IsDone);
        m_timers.Add(Timer.Start(seconds, action));
    }

    public void Stop()
    {
        m_timers.ForEach(static timer => timer.Cancel());
        m_timers.Clear();
    }
}
