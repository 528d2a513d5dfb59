using Protomsg;

namespace Client;

/// <summary>What the chat knows of one player, and when it learnt it. The names are as players typed them.</summary>
public sealed class ContactInfo
{
    public long rid { get; set; }

    public string? name { get; set; }

    /// <summary>"head|frame", or the name of a picture.</summary>
    public string? headID { get; set; }

    /// <summary>The alliance's tag.</summary>
    public string? guildName { get; set; }

    public long guildID { get; set; }

    /// <summary>See <see cref="ChatPeople.RankAndOffice"/>.</summary>
    public int guildPosition { get; set; }

    public long timeStamp { get; set; }

    public void UpdateInfo(long playerId, string? playerName, string? head, long guildId, string? tag, int position) =>
        SetInfo(playerId, playerName, head, guildId, tag, position, 0);

    /// <summary>A time of 0 means now.</summary>
    public void SetInfo(long playerId, string? playerName, string? head, long guildId, string? tag, int position, long createTime)
    {
        (rid, name, headID, guildID, guildName, guildPosition) = (playerId, playerName, head, guildId, tag, position);
        timeStamp = createTime == 0 ? ServerNow : createTime;
    }

    /// <summary>A message that is older than what is known changes nothing.</summary>
    public void SetInfo(ChatMessage message)
    {
        if (message.CreateTime >= timeStamp && message.Sender is { } it)
            SetInfo((long)it.PlayerId, it.PlayerName, it.Head, (long)it.GuildId, it.GuildName, (int)it.GuildPosition, message.CreateTime);
    }

    public void SetInfo(PrivateSenderInfo info)
    {
        var peer = info.PeerInfo;
        UpdateInfo((long)peer.PlayerId, peer.PlayerName, peer.Head, (long)peer.GuildId, peer.GuildName, guildPosition);
    }

    public void SetInfo(PlayerLordInfo lord)
    {
        var tag = lord.GuildId == 0 || lord.GuildShortName.Length > 0 ? lord.GuildShortName : guildName;
        UpdateInfo((long)lord.PlayerId, lord.Name, lord.Head, (long)lord.GuildId, tag, guildPosition);
    }

    /// <summary>From the local player's alliance, whose record holds that player's rank alone.</summary>
    public void UpdateGuildInfo(PlayerGuildInfo alliance)
    {
        (guildName, guildID) = (alliance.GuildShortName, (long)alliance.GuildId);
        if (rid == (long)alliance.PlayerId)
            guildPosition = ChatPeople.RankAndOffice(alliance.Position, alliance.Official);
    }
}
