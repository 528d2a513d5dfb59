namespace Client;

/// <summary>Takes a list's content to a position at a steady speed, and stops exactly on it.</summary>
internal sealed class AutoScroller
{
    private bool autoScroll;
    private (float Speed, float Remaining, float Target, float Start) autoScrollParam;

    public bool IsRunning => autoScroll;

    public void Start(float from, float to, float seconds)
    {
        autoScroll = true;
        autoScrollParam = ((to - from) / seconds, seconds, to, from);
    }

    public void Stop() => autoScroll = false;

    /// <summary>Gives the position after another frame.</summary>
    public float Advance(float current, float seconds)
    {
        var (speed, remaining, target, start) = autoScrollParam;
        var next = current + speed * seconds;
        autoScrollParam.Remaining -= seconds;
        autoScroll = remaining > seconds && (next - target) * (target - start) < 0;
        return autoScroll ? next : target;
    }
}
