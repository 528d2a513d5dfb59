using Engine.UI;

namespace Client;

/// <summary>Keeps a label at the time left until a server time. It reads the clock, so it neither drifts nor misses a jump.</summary>
internal sealed class CountdownLabel : Component
{
    private Timer? m_timer;

    public void Run(Text label, long endTime, Action? done, Func<long, string>? format)
    {
        var shown = -1L;

        long Show()
        {
            var left = Math.Max(0, endTime - ServerNow);
            if (left != shown)
                label.text = format?.Invoke(left) ?? ClientUtils.FormatCountDown((int)Math.Min(left, int.MaxValue));
            return shown = left;
        }

        void Tick()
        {
            if (Show() > 0)
                return;

            Stop();
            done?.Invoke();
        }

        Stop();
        Show();
        m_timer = Timer.Start(0, Tick, looped: true, owner: this);
    }

    public void Stop() => m_timer?.Cancel();
}
