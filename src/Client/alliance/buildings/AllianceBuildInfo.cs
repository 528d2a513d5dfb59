using Protomsg;

namespace Client;

/// <summary>One entry of the alliance's list of buildings.</summary>
public sealed class AllianceBuildInfo(GuildBuildingListData building)
{
    public readonly long id = (long)building.EntityId;
    public readonly GuildBuildingListData data = building;
    public readonly AllianceBuildingTypeDefine? cfg = Data.Find<AllianceBuildingTypeDefine>((int)building.ConfigId);
}
