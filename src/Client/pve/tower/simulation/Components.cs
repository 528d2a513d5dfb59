namespace Client;

/// <summary>Where it is on the field's plane.</summary>
public struct PosValueComponent
{
    public Vector2 Pos;
}

public struct CampComponent
{
    public ETDCamp Camp;
}

public struct HealthValueComponent
{
    public float HP;
}

/// <summary>What a target has yet to suffer, or a bullet to do.</summary>
public struct HarmValueComponent
{
    public float Harm;
}

public struct SpeedValueComponent
{
    /// <summary>Units a step.</summary>
    public float Speed;
}

/// <summary>It never walks.</summary>
public struct FixedPosComponent;

public struct MoveToComponent
{
    public Vector2 ToPos;
}

/// <summary>It looks for enemies.</summary>
public struct SeekTargetComponent;

public struct AttackTargetComponent
{
    public int TargetId;
}

public struct AttackRangeValueComponent
{
    public EAttackMode AttackMode;
    public float AttackRange;
}

public struct AttackSpeedValueComponent
{
    /// <summary>Steps from one attack to the next.</summary>
    public long Speed;
}

public struct AttackCDValueComponent
{
    /// <summary>The first step in which it may attack again.</summary>
    public long NextTick;
}

/// <summary>A dead unit, or a spent bullet.</summary>
public struct DeathComponent
{
    public long DisposeTick;
}

/// <summary>What its row gives it.</summary>
public struct ObjectInfoComponent
{
    public ETDArmyType Occupation;
    public float BaseAttack, BaseHP, BaseAttackRange, BaseAttackSpeed, BaseMoveSpeed;
    public EAttackMode BaseAttackMode;
    public int BaseBulletId;
}
