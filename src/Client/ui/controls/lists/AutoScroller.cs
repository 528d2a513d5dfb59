namespace Client;

/// <summary>Takes a list's content to a position at a steady speed, and stops exactly on it.</summary>
internal sealed class AutoScroller
{
    private bool m_autoScroll;
    private (float Speed, float Remaining, float Target, float Start) m_autoScrollParam;

    public bool IsRunning => m_autoScroll;

    public void Start(float from, float to, float seconds)
    {
        m_autoScroll = true;
        m_autoScrollParam = ((to - from) / seconds, seconds, to, from);
    }

    public void Stop() => m_autoScroll = false;

    /// <summary>Gives the position after another frame.</summary>
    public float Advance(float current, float seconds)
    {
        var (speed, remaining, target, start) = m_autoScrollParam;
        var next = current + speed * seconds;
        m_autoScrollParam.Remaining -= seconds;
        m_autoScroll = remaining > seconds && (next - target) * (target - start) < 0;
        return m_autoScroll ? next : target;
    }
}
