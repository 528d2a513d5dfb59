namespace Client;

/// <summary>
/// Holds back what has arrived, so that the game can be tried as those play it who live far from their server: each answer takes a little more
/// or less than the given time, and now and then the line stalls.
/// </summary>
internal sealed class SlowLine(double seconds)
{
    private const double Jitter = 0.5, StallSeconds = 1.5, StallChance = 0.02;

    private readonly Random m_dice = new(1);
    private readonly Queue<(NetPackInfo Frame, double Due)> m_held = new();
    private double m_lastDue;

    public bool IsEmpty => m_held.Count == 0;

    /// <summary>What has arrived together is delivered together, and nothing overtakes what came before.</summary>
    public void Hold(Queue<NetPackInfo> arrived)
    {
        if (arrived.Count == 0)
            return;

        var way = seconds * (1 + (Jitter * ((m_dice.NextDouble() * 2) - 1)));
        if (m_dice.NextDouble() < StallChance)
            way += StallSeconds;
        m_lastDue = Math.Max(m_lastDue, Time.RealNow + way);
        while (arrived.TryDequeue(out var frame))
            m_held.Enqueue((frame, m_lastDue));
    }

    public void TakeDue(Queue<NetPackInfo> due)
    {
        while (m_held.TryPeek(out var next) && next.Due <= Time.RealNow)
            due.Enqueue(m_held.Dequeue().Frame);
    }
}
