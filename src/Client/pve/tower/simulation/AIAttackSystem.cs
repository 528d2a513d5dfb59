/*
 * Lets each living unit with a target strike it once its cooldown is over. AISeekSystem, which
 * runs just before in a step, supplies the targets. No health changes here: a close strike adds to
 * the target's HarmValueComponent, which HealthSystem takes off at the start of the next step, and
 * a remote one sends out a bullet for BulletMoveToSystem.
 */
namespace Client;

/// <summary>Units strike the target that they have, as often as they can, and give it up when it is dead or out of reach.</summary>
public sealed class AIAttackSystem : EcsSystem
{
    /// <summary>
    /// Units a step; at 10 ms a step that is about 30 a second.
    /// </summary>
    private const float BulletSpeed = 0.29999998f;

    private readonly EcsFilter m_attackers;

    /// <summary>
    /// Bullets have a target too, but no health, which keeps them out of this filter.
    /// </summary>
    public AIAttackSystem(EcsWorld world, TDSharedData shared) : base(world, shared) =>
        m_attackers = With<AttackTargetComponent, HealthValueComponent>();

    public override void Run()
    {
        foreach (var id in m_attackers.Pass())
        {
            var target = World.Get<AttackTargetComponent>(id).TargetId;
            var range = World.Get<AttackRangeValueComponent>(id);
            // Without the component the unit matches the filters of AISeekSystem and MoveToSystem
            // again, so it can choose anew and walk.
            if (!IsInRange(id, target, range.AttackRange))
            {
                World.Remove<AttackTargetComponent>(id);
                continue;
            }

            ref var next = ref World.Get<AttackCDValueComponent>(id).NextTick;
            // With a Speed of 100, a strike in step 50 sets next to 150, and steps 51 to 149 are
            // passed over. A new unit has 0 here and may strike at once.
            if (Shared.Tick < next)
                continue;

            next = Shared.Tick + World.Get<AttackSpeedValueComponent>(id).Speed;
            // Harm is added, not set, so attackers of the same step count together: 5 and 7 make
            // 12.
            if (range.AttackMode == EAttackMode.Close)
                World.Get<HarmValueComponent>(target).Harm += World.Get<ObjectInfoComponent>(id).BaseAttack;
            else if (range.AttackMode == EAttackMode.Remote)
                Fire(id, target);
        }
    }

    /// <summary>
    /// The Has tests must come first, as they guard the reads after them. A distance equal to the
    /// range still counts, though AISeekSystem picks only targets closer than that.
    /// </summary>
    private bool IsInRange(int id, int target, float range) => World.Has<HealthValueComponent>(target) && World.Has<PosValueComponent>(target)
        && World.Get<HealthValueComponent>(target).HP > 0
        && Vector2.Distance(World.Get<PosValueComponent>(id).Pos, World.Get<PosValueComponent>(target).Pos) <= range;

    private void Fire(int id, int target)
    {
        var bullet = World.NewEntity();
        var (info, from) = (World.Get<ObjectInfoComponent>(id), World.Get<PosValueComponent>(id).Pos);
        bullet.Set(new HarmValueComponent { Harm = info.BaseAttack });
        bullet.Set(new AttackTargetComponent { TargetId = target });
        bullet.Set(new SpeedValueComponent { Speed = BulletSpeed });
        // The target's position at the moment of firing; the bullet does not follow it afterwards.
        bullet.Set(new MoveToComponent { ToPos = World.Get<PosValueComponent>(target).Pos });
        bullet.Set(new PosValueComponent { Pos = from });
        Shared.tdBattleProxy.LstBulletID_ReadyToCreate.Add(new CreateTDObjectByEntityData(bullet, from, info.BaseBulletId));
    }
}
