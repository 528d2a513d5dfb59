/*
 * Alternates between a pause and a burst, both counted down by Step, which leaves the check of
 * IsRunning to its caller. When the pause runs out, BeginBurst queues blows with random places and
 * delays, and later Steps play each as its delay ends.
 */
using System.Runtime.InteropServices;

namespace Client;

/// <summary>The bursts of hit effects in front of one formation. Times are milliseconds.</summary>
internal sealed class HitBursts
{
    private const float BurstLength = 1500;

    private readonly List<(Vector3 Place, float Delay)> m_pending = [];
    private float m_burstLeft, m_pauseLeft;

    public bool IsRunning { get; private set; }

    public void Start(float pause) => (IsRunning, m_burstLeft, m_pauseLeft) = (true, 0, pause);

    public void Stop()
    {
        IsRunning = false;
        m_pending.Clear();
    }

    public void Step(SceneObject formation, AtkEffectParam settings, float radius, string effect)
    {
        var passed = Time.Delta * 1000;
        if (m_burstLeft <= 0)
        {
            if ((m_pauseLeft -= passed) <= 0)
                BeginBurst(settings, radius);
            return;
        }

        (m_burstLeft, m_pauseLeft) = (m_burstLeft - passed, settings.roundInterval);
        // Runs backwards, so that RemoveAt shifts no entry still to be visited.
        for (var i = m_pending.Count - 1; i >= 0; i--)
        {
            // The span reaches the stored tuple itself; the list's indexer would return a copy.
            if ((CollectionsMarshal.AsSpan(m_pending)[i].Delay -= passed) > 0)
                continue;

            FigureEffects.Play(effect, formation.TransformPoint(m_pending[i].Place), formation.Angles.Y, formation);
            m_pending.RemoveAt(i);
        }
    }

    private void BeginBurst(AtkEffectParam settings, float radius)
    {
        m_burstLeft = BurstLength;
        var blows = Dice.Value <= settings.roundTrigger ? Dice.Range(settings.roundMin, settings.roundMax + 1) : 0;
        for (var blow = 1; blow <= blows; blow++)
        {
            var (aside, ahead) = (Dice.Range(-0.5f, 0.5f) * settings.width, radius + Dice.Range(settings.disMin, settings.disMax));
            // At 50 to 100 ms, the third blow falls after 150 to 300. A delay that outlasts the
            // burst resumes only in the next one.
            m_pending.Add((new Vector3(aside, 0, ahead), blow * Dice.Range(settings.singleIntervalMin, settings.singleIntervalMax)));
        }
    }
}
