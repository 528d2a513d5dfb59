using SprotoType;

namespace Client;

/// <summary>Opens the window of an alliance building on the reinforcements of a member's city.</summary>
public sealed class CityReinforceInfo
{
    public GuildMemberInfoEntity? targetGuildMemberInfoEntity;
    public MapObjectInfoEntity? targetMapObjectInfoEntity;
    public int type;
    public Role_GetCityReinforceInfo.response? response;
}
