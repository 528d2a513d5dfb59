using Protomsg;

namespace Client;

/// <summary>The player and the alliance that hold a map entity.</summary>
public interface IEntityOwnerData : IComponentTarget<EntityOwnerData>
{
    int HeadId { get; }
    int HeadFrameID { get; }
    string PlayerName { get; }
    long PlayerRid { get; }
    long GuildId { get; }
    string GuildFullName { get; }
    string GuildAbbName { get; }

    /// <summary>It is the local player's.</summary>
    bool IsPlayerHave { get; }
}
