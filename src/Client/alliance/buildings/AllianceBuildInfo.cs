using Protomsg;

namespace Client;

/// <summary>One entry of the alliance's list of buildings.</summary>
public sealed class AllianceBuildInfo(GuildBuildingListData building)
{
    public readonly long id = (long)building.EntityId;
    public readonly GuildBuildingListData data = building;
    public readonly AllianceBuildingTypeDefine? cfg = Data.Find<AllianceBuildingTypeDefine>((int)building.ConfigId);

    private readonly AllianceBuildInfoUI m_phase = new()
    {
        buildingStatus = building.BuildingStatus,
        buildBeginTime = (long)building.BuildBeginTime,
        buildEndTime = (long)building.BuildEndTime,
        constructionValue = building.ConstructionValue,
        durable = building.Hp,
        burnSpeed = (int)building.BurnSpeed,
        durableLimit = (int)building.DurableLimit,
    };

    public bool IsUnderConstruction => data.BuildingStatus == MapBuildingStatus.KMapBuildingStatusBuild;

    /// <summary>Of the work, in percent.</summary>
    public int PercentBuilt => m_phase.PercentBuilt(cfg?.construction_value ?? 0);

    /// <summary>What fire and repair have left of it by now, in percent.</summary>
    public int PercentDurable =>
        data.DurableLimit == 0 ? 0 : (int)Math.Floor(m_phase.DurabilityNow(cfg?.return_hp ?? 0) / data.DurableLimit * 100);
}
