/*
 * Holds the measures of the field, sets up new objects and moves them. InitComponent turns an
 * army's row into components, and the ones it sets decide which systems pick the entity up. Walk
 * is the step shared by MoveToSystem and BulletMoveToSystem.
 */
namespace Client;

/// <summary>The measures of the field, and what an object begins with.</summary>
public static class TDUtils
{
    public const float SeekRange = 500;

    /// <summary>The column of the tables' grid at which the enemy's waves enter.</summary>
    public const int LogicXMax = 22;

    public static readonly Vector2 RightPos = new(13, 0), LeftPos = new(-13, 0);

    private const int MsPerTick = TickFrameManager.MsPerTick;
    private const float StartHealth = 10;

    public static void InitComponent(EcsEntity e, CreateTDObjectData data)
    {
        // An unknown army leaves the entity without any components, so no system touches it.
        if (e.IsNull || Data.Find<TdArmyInfoDefine>(data.configId) is not { } row)
            return;

        // From units a second to units a step: 5 becomes 5 / 1000 * 10 = 0.05.
        var speed = row.moveSpeed / 1000f * MsPerTick;
        // Milliseconds rounded up to whole steps: 1005 gives (1005 + 9) / 10 = 101.
        long attackSpeed = (row.atkSpeed + MsPerTick - 1) / MsPerTick;
        var mode = (EAttackMode)row.atkMode;

        e.Set(new PosValueComponent { Pos = data.pos });
        e.Set(new CampComponent { Camp = data.isAlly ? ETDCamp.MyCamp : ETDCamp.Enemy });
        // Without health an object can be neither sought nor struck, as both systems ask for the
        // component.
        if (row.hp >= 1)
            e.Set(new HealthValueComponent { HP = StartHealth });
        if (row.moveSpeed != 0)
            e.Set(new SpeedValueComponent { Speed = speed });
        else
            e.Set(default(FixedPosComponent));
        // AISeekSystem looks for the range component before it gives a target, so a unit without
        // attack only walks.
        if (row.atk >= 1)
        {
            e.Set(default(AttackCDValueComponent));
            e.Set(new AttackSpeedValueComponent { Speed = attackSpeed });
            e.Set(new AttackRangeValueComponent { AttackMode = mode, AttackRange = row.atkRange });
        }

        if ((ETDArmyType)row.armyType != ETDArmyType.Bullet)
            e.Set(default(SeekTargetComponent));
        e.Set(new ObjectInfoComponent
        {
            BaseAttack = row.atk, BaseHP = row.hp, BaseAttackRange = row.atkRange, BaseAttackSpeed = attackSpeed, BaseAttackMode = mode,
            BaseMoveSpeed = speed, BaseBulletId = mode == EAttackMode.Remote ? row.bulletId : 0,
        });
    }

    /// <summary>One step towards a place. True on arriving; a step that ends exactly there arrives with the next one.</summary>
    internal static bool Walk(ref Vector2 pos, Vector2 to, float speed)
    {
        var heading = Normalized(to - pos);
        var next = pos + (heading * speed);
        // A step past the goal turns the direction round, which makes the dot product negative.
        // From 0 to 1 at 0.4 the steps give 0.4, 0.8 and then 1.2, which is set back to 1.
        var hasArrived = heading == Vector2.Zero || Vector2.Dot(heading, Normalized(to - next)) < 0;
        pos = hasArrived ? to : next;
        return hasArrived;
    }

    /// <summary>
    /// Tiny lengths count as none, which avoids dividing by zero and lets Walk see that it is
    /// there.
    /// </summary>
    private static Vector2 Normalized(Vector2 way) => way.Length() is var length and > 1e-5f ? way / length : Vector2.Zero;
}
