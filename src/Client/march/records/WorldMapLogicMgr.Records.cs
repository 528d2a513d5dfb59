// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

public sealed partial class WorldMapLogicMgr
{
    /// <summary>
    /// Null until AddRecordHandlers has run, like the other handlers here, which is why callers
    /// reach it with ?.
    /// </summary>
    public IMapBuildingFightHandler? MapBuildingFightHandler { get; internal set; }

    public IUpdateDataMgr? UpdateDataMgr { get; internal set; }

    public IUpdateMapDataHandler? UpdateMapDataHandler { get; internal set; }

    public IGuardianHandler? GuardianHandler { get; internal set; }

    public IBattleRemainSoldiersHandler? BattleRemainSoldiersHandler { get; internal set; }

    partial void AddRecordHandlers()
    {
        MapBuildingFightHandler = AddHandler<MapBuildingFightHandler>();
        // UpdateMapDataHandler uses this one without a null check, so it has to be set no later
        // than the first record is handled. Keep it ahead of that handler.
        UpdateDataMgr = AddHandler<UpdateDataMgr>();
        UpdateMapDataHandler = AddHandler<UpdateMapDataHandler>();
        GuardianHandler = AddHandler<GuardianHandler>();
        BattleRemainSoldiersHandler = AddHandler<BattleRemainSoldiersHandler>();
    }
}
