/*
 * Gives each unit without a target something to do, by writing components that other systems act
 * on. A target in reach is struck by AIAttackSystem later in the same step; a goal is walked to by
 * MoveToSystem, which has already run, in the next one. A unit with a target leaves the filter
 * until AIAttackSystem takes the target away.
 */
namespace Client;

/// <summary>Units choose the nearest living enemy: to strike it if it is in reach, else to go there.</summary>
public sealed class AISeekSystem : EcsSystem
{
    /// <summary>
    /// Nearer than this, a unit that cannot strike gets no new goal.
    /// </summary>
    private const float CloseEnough = 0.5f;

    private readonly EcsFilter m_seekers, m_candidates;

    public AISeekSystem(EcsWorld world, TDSharedData shared) : base(world, shared)
    {
        m_seekers = WithBut<SeekTargetComponent, AttackTargetComponent>();
        m_candidates = With<CampComponent, PosValueComponent, HealthValueComponent>();
    }

    public override void Run()
    {
        // One list serves all seekers, because the loop only writes components that this filter
        // does not look at.
        var candidates = m_candidates.Pass();
        foreach (var id in m_seekers.Pass())
        {
            var camp = World.Get<CampComponent>(id).Camp;
            var target = Nearest(candidates, camp, World.Get<PosValueComponent>(id).Pos, out var distance);
            // With nobody in sight each camp heads for the other's end. Fixed units get this goal
            // too, but have no SpeedValueComponent, so MoveToSystem passes them over.
            if (target < 0)
                World.Get<MoveToComponent>(id).ToPos = camp == ETDCamp.Enemy ? Shared.LeftPos : Shared.RightPos;
            else if (World.Has<AttackRangeValueComponent>(id) && distance < World.Get<AttackRangeValueComponent>(id).AttackRange)
                World.Get<AttackTargetComponent>(id).TargetId = target;
            else if (distance > CloseEnough && !World.Has<FixedPosComponent>(id))
                World.Get<MoveToComponent>(id).ToPos = World.Get<PosValueComponent>(target).Pos;
        }
    }

    private int Nearest(ReadOnlySpan<int> candidates, ETDCamp camp, Vector2 from, out float best)
    {
        var found = -1;
        // Starting at the seek range makes it the limit: an enemy at exactly that distance is not
        // found. Of two equally near, the first in the list wins, since only a smaller distance
        // replaces it.
        best = Shared.SeekRange;
        foreach (var id in candidates)
        {
            // The camp test also keeps a unit from finding itself.
            if (World.Get<CampComponent>(id).Camp == camp || World.Get<HealthValueComponent>(id).HP <= 0)
                continue;

            var distance = Vector2.Distance(from, World.Get<PosValueComponent>(id).Pos);
            if (distance < best)
                (found, best) = (id, distance);
        }

        return found;
    }
}
