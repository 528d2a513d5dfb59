/*
 * Advances a flight by one frame per Update, on a clock that its items share. Burst throws an item
 * out until it slows or its time is up, UpdateRssItem then computes its path to the target, and
 * Approach follows that path until arrival. The m_timeShift of a moving item is the clock value at
 * which its current step began, so positions come from elapsed time. When nothing flies any more,
 * RssAniDone destroys the objects and leaves the manager.
 */
using Engine.UI;

namespace Client;

public partial class ItemFlyAniGroup
{
    // In the world an object fades out over this last share of its approach.
    private const float FadeShare = 0.1f;

    private float m_tClock;

    private Vector3 Target => m_is2D ? m_targetPos : m_targetPos_world;

    public void Update(float deltaTime)
    {
        m_tClock += deltaTime;
        var (oneMayStart, isFlying, arrivesNow, arrivedBefore) = (true, false, false, false);
        for (var i = 0; i < m_rssAniItems.Count; i++)
        {
            var item = m_rssAniItems[i];
            if (item.m_step == ItemFlyAniItem.Bursting)
                Burst(item, ref oneMayStart);
            else if (item.m_step == ItemFlyAniItem.Approaching)
                arrivesNow |= Approach(item, deltaTime);
            else
                arrivedBefore = true;
            // An arrival still counts as flying, so the flight ends in a later update and the last
            // arrival can still trigger the reach callback.
            isFlying |= arrivesNow || item.m_step is ItemFlyAniItem.Bursting or ItemFlyAniItem.Approaching;
        }

        if (!isFlying)
            RssAniDone();
        else if (arrivesNow && !arrivedBefore)
            Guard.Each(m_startReachCallback);
    }

    private void Burst(ItemFlyAniItem item, ref bool mayStart)
    {
        // A negative m_timeShift marks an item that has not started. One item at most starts per
        // update, so a long frame does not release several together.
        if (item.m_timeShift < 0 && mayStart && m_tClock >= item.m_startFrame)
        {
            mayStart = false;
            item.m_timeShift = m_tClock;
            if (item.m_gameObject.OrNull()?.Get<Animation>() is { Clips.Clips: [var first, ..] } animation)
                animation.Play(first.Name);
        }

        var seconds = m_tClock - item.m_timeShift;
        var hasSlowed = false;
        if (item.m_timeShift > 0)
        {
            Place(item, item.PositionAfter(seconds));
            var speed = item.m_v0 + item.m_a * seconds;
            // A speed of zero or below does not count as slowed; then the burst ends by time.
            hasSlowed = speed > 0 && speed < m_step1VT;
        }

        if (!hasSlowed && seconds <= m_step1TotalClock)
            return;

        item.m_step = ItemFlyAniItem.Approaching;
        item.m_step2LeftClock = m_step2TotalClock;
        // Runs before the path is computed, so an object or target that the callback replaces is
        // taken into account.
        Guard.Each(m_stepOneDoneCallback);
        UpdateRssItem(item);
    }

    /// <summary>Chooses the acceleration with which the object is on the target exactly when its approach ends.</summary>
    private void UpdateRssItem(ItemFlyAniItem item)
    {
        var (speed, duration) = (m_step1VT, item.m_step2LeftClock);
        // An item whose burst began this late keeps its present speed and pays for the burst out
        // of its approach: with 0.5 seconds of approach and 0.3 elapsed, 0.2 remain.
        if (item.m_timeShift >= m_step1TotalClock)
        {
            var elapsed = m_tClock - item.m_timeShift;
            (speed, duration) = (item.m_v0 + elapsed * item.m_a, MathF.Max(0, duration - elapsed));
        }

        item.m_spos = PositionOf(item);
        item.m_dir = Target - item.m_spos;
        // Solves distance = speed * t + a * t² for a: distance 300, speed 1 and t 0.5 give 299.5 /
        // 0.25 = 1198.
        item.m_a = duration > 0 ? (item.m_dir.Length() - duration * speed) / (duration * duration) : 0;
        item.m_v0 = speed;
        item.m_step2LeftClock = duration;
        item.m_timeShift = m_tClock;
    }

    /// <returns>Whether the object has arrived.</returns>
    private bool Approach(ItemFlyAniItem item, float deltaTime)
    {
        var seconds = m_tClock - item.m_timeShift;
        var hasArrived = seconds >= item.m_step2LeftClock;
        var flyer = item.m_gameObject.OrNull();
        Place(item, hasArrived ? Target : item.PositionAfter(seconds));
        if (m_is2D)
            flyer?.LocalScale += m_scaleSpeed * deltaTime;
        else if (flyer?.GetInChildren<PolygonImage>() is { } image)
            image.Color = image.Color.WithAlpha(hasArrived ? 0 : MathF.Min(1, (1 - seconds / item.m_step2LeftClock) / FadeShare));

        if (!hasArrived)
            return false;

        item.m_step = ItemFlyAniItem.Arrived;
        if (m_step2DoneCallback == null)
            flyer?.SetActive(false);
        Guard.Each(m_step2DoneCallback);
        return true;
    }

    private void RssAniDone()
    {
        Guard.Each(m_beforeDestroyCallback);
        // Start times count from zero, so a restarted group needs a fresh clock.
        m_tClock = 0;
        ClearData();

        // Before the callback, which may start this group again.
        ClientUtils.rssAnimationManager.RemoveAnimationGroup(this);
        Guard.Each(m_resAniDoneCallback);
    }

    private Vector3 PositionOf(ItemFlyAniItem item) =>
        m_is2D ? new Vector3(item.m_gameObject.Rect()?.AnchoredPosition ?? Vector2.Zero, 0) : item.m_gameObject.Position;

    private void Place(ItemFlyAniItem item, Vector3 position)
    {
        if (item.m_gameObject.IsMissing())
            return;

        if (m_is2D)
            item.m_gameObject.Rect()?.AnchoredPosition = position.AsVector2();
        else
            item.m_gameObject.Position = position;
    }
}
