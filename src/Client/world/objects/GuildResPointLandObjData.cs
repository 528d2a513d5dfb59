using Protomsg;

namespace Client;

/// <summary>A resource point that yields to the alliance in whose territory it lies.</summary>
public sealed class GuildResPointLandObjData : OwnedLandObjData, IAllMarchDot, IEntityOwnerData, IGuildResourceDotData
{
    public MapBuildingActive buildingActive;

    /// <summary>The first known id gives the kind, for good.</summary>
    public override int configId
    {
        set
        {
            base.configId = value;
            if (objectType == RssType.None)
                objectType = LandObjUtil.Convert_RssTypeGuild(value);
        }
    }

    public void Set(GuildResourceDotData data) =>
        (guildId, buildingActive, guildAbbName) = ((long)data.GuildId, data.Active, data.GuildShortName);
}
