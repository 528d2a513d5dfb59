using Protomsg;

namespace Client;

// The small components that others read without knowing the entity's class.

public interface IBattleStatusData : IComponentTarget<BattleStatusData>
{
    bool isFight { get; }
}

public interface ICollectData : IComponentTarget<CollectData>
{
    /// <summary>The march that gathers here; 0 for none.</summary>
    long CollectArmyObjectId { get; }
}

public interface IEntityTypeData : IComponentTarget<EntityTypeData>
{
    int ConfigId { get; }
}

public interface IGuildBuildingData : IComponentTarget<GuildBuildingData>
{
    MapBuildingStatus BuildingStatus { get; }
    int Durable { get; }
    int DurableLimit { get; }
}

public interface IGuildCollectData : IComponentTarget<GuildCollectData>
{
    long RemainResourceCount { get; }
    List<CollectData> CollectDataList { get; }

    /// <summary>When the two were received, in server seconds.</summary>
    long RequestTime { get; }
}

public interface IMoveData : IComponentTarget<MoveData>
{
    /// <summary>Where it is now, in client units.</summary>
    Vector2 GetMovePos();

    /// <summary>The point of the path at which its present leg begins.</summary>
    int GetMoveIndex();
}

public interface IMultiStrikeData
{
    int MultiStrike { get; }

    void Set(MultiStrikeData data, bool isAdd);
}
