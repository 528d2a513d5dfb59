using static Client.WorldMainCamera;

namespace Client;

/// <summary>The view's momentum: it follows a drag, glides on after a fling, and meets the bounds with a stop or a spring.</summary>
internal sealed class CameraGlide(WorldMainCamera camera)
{
    private const float RecentMilliseconds = 100, DecayMilliseconds = 180, LongestMilliseconds = 2000, ReboundMilliseconds = 150;
    private const float Slowest = 0.0001f;

    /// <summary>How far beyond the bounds a spring lets the view go, for each unit of the zoom.</summary>
    private static readonly Vector2 s_springReach = new(0.0044444446f, 0.002962963f);

    /// <summary>How far beyond the bounds a drag stops without the spring; a glide brakes at twice that.</summary>
    private static readonly Vector2 s_stopMargin = new(5, 3);

    /// <summary>Each has taken the frame before it.</summary>
    private readonly Queue<(double Start, double End, float Length)> m_recentSteps = [];
    private Vector2 m_direction, m_velocity, m_reboundSpeed;
    private double m_releaseTime;

    public bool IsGliding => m_velocity != Vector2.Zero;

    /// <summary>How far the centre lies beyond the bounds on each axis, with its sign.</summary>
    private Vector2 Overshoot => camera.viewCenter - camera.Bounded(camera.viewCenter);

    public void Stop()
    {
        m_velocity = Vector2.Zero;
        m_recentSteps.Clear();
    }

    public void Drag(Vector2 step)
    {
        var allowed = camera.enableReboundXY ? CalcSlowDrag(step) : Vector2.ConditionalSelect(Outward(step, s_stopMargin), default, step);
        if (allowed == Vector2.Zero)
            return;

        camera.LookAt(camera.viewCenter + allowed, predict: true);
        ForgetOldSteps();
        m_recentSteps.Enqueue((NowMilliseconds - (Time.UnscaledDelta * 1000), NowMilliseconds, allowed.Length()));
        m_direction = Vector2.Normalize(camera.enableReboundXY ? step : allowed);
    }

    /// <summary>Goes on at the speed of the last tenth of a second.</summary>
    public void Release()
    {
        ForgetOldSteps();
        if (m_recentSteps.TryPeek(out var first) && NowMilliseconds > first.Start)
            m_velocity = m_direction * (float)(m_recentSteps.Sum(step => step.Length) / (NowMilliseconds - first.Start));
        m_releaseTime = NowMilliseconds;
        m_recentSteps.Clear();
    }

    /// <returns>Whether the view has moved.</returns>
    public bool Update(float milliseconds)
    {
        var step = GlideStep(milliseconds);
        if (camera.enableReboundXY)
            step = Vector2.ConditionalSelect(Vector2.Equals(Overshoot, Vector2.Zero), step, CalcRebound(milliseconds));
        if (step == Vector2.Zero)
            return false;

        camera.LookAt(camera.viewCenter + step, predict: true);
        var braked = m_velocity * 0.001f * milliseconds;
        if (!camera.enableReboundXY)
            m_velocity = Vector2.ConditionalSelect(Outward(m_velocity, 2 * s_stopMargin), braked, m_velocity);
        else if (Vector2.AnyWhereAllBitsSet(Outward(m_velocity, Vector2.Zero)))
            m_velocity = braked;
        return true;
    }

    private Vector2 GlideStep(float milliseconds)
    {
        var time = (float)(NowMilliseconds - m_releaseTime);
        var velocity = m_velocity * MathF.Exp(-time / DecayMilliseconds);
        if (time >= LongestMilliseconds || velocity.Length() <= Slowest)
            return m_velocity = Vector2.Zero;

        return camera.enableReboundXY ? CalcSlowDrag(velocity * milliseconds) : velocity * milliseconds;
    }

    /// <summary>The axes on which the centre is more than a margin beyond the bounds and the step leads farther out, as a mask.</summary>
    private Vector2 Outward(Vector2 step, Vector2 margin) => Vector2.GreaterThan(Overshoot * Vector2.CopySign(Vector2.One, step), margin);

    /// <summary>Damps what leads outwards, down to nothing at the spring's reach. The way back is free.</summary>
    private Vector2 CalcSlowDrag(Vector2 step)
    {
        var reach = s_springReach * Math.Max(1, camera.getCurrentCameraDxf());
        var room = Vector2.One - (Vector2.Min(Vector2.Abs(Overshoot), reach) / reach);
        return Vector2.ConditionalSelect(Outward(step, Vector2.Zero), room * room * 0.5f * step, step);
    }

    /// <summary>The step back to the bounds, at a speed that gets there in the rebound's time and never past them.</summary>
    private Vector2 CalcRebound(float milliseconds)
    {
        var beyond = Vector2.Abs(Overshoot);
        m_reboundSpeed = Vector2.ConditionalSelect(
            Vector2.GreaterThan(beyond, Vector2.Zero), Vector2.Max(m_reboundSpeed, beyond / ReboundMilliseconds), Vector2.Zero);
        return -Vector2.CopySign(Vector2.Min(beyond, m_reboundSpeed * milliseconds), Overshoot);
    }

    private void ForgetOldSteps()
    {
        while (m_recentSteps.TryPeek(out var step) && step.End < NowMilliseconds - RecentMilliseconds)
            m_recentSteps.Dequeue();
    }
}
