namespace Client;

/// <summary>The army of a map entity, whether it marches or is a garrison. Lengths are client units, times server seconds.</summary>
public interface IArmyData : IComponentTarget<Protomsg.ArmyData>
{
    long ArmyCount { get; set; }
    long ArmyCountMax { get; }
    long Anger { get; set; }
    long AngerMax { get; }

    /// <summary>Units by troop id.</summary>
    Dictionary<int, int> Soldiers { get; }
    float AttackAngle { get; }

    /// <summary>Bits of <see cref="ArmyStatus"/>.</summary>
    long EnumArmyStatus { get; }
    long TargetId { get; }
    int MainHeroId { get; }
    int DeputyHeroId { get; }
    float ArmyRadius { get; }
    ENMU_FORMATION_STATE State { get; }
    List<Vector2> MovePath { get; }
    int AutoMoveIndex { get; }
    float MoveSpeed { get; }
    long StartTime { get; }
    long ArrivalTime { get; }
    Vector2 InitTarget { get; }
    List<int>? MainHeroSkills { get; }
    List<int>? DeputyHeroSkills { get; }
}
