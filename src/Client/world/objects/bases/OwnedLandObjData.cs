using Protomsg;

namespace Client;

/// <summary>An entity that a player or an alliance can hold. The kinds that are ever held declare <see cref="IEntityOwnerData"/>.</summary>
public abstract class OwnedLandObjData : LandObjDataBase
{
    public int headId, headFrameID;
    public string guildFullName = "";

    public virtual string playerName { get; set; } = "";

    /// <summary>0 without a player.</summary>
    public long playerRid { get; set; }

    /// <summary>0 without an alliance.</summary>
    public virtual long guildId { get; set; }

    public virtual string guildAbbName { get; set; } = "";

    /// <summary>The alliance's flag: cloth, its colour, charge and its colour, a byte each from the highest.</summary>
    public virtual int guildIcon { get; set; }

    /// <summary>It is the local player's; of a rally, also that the player has joined it.</summary>
    public bool isPlayerHave { get; set; }

    public int HeadId => headId;

    public int HeadFrameID => headFrameID;

    public string PlayerName => playerName;

    public long PlayerRid => playerRid;

    public long GuildId => guildId;

    public string GuildFullName => guildFullName;

    public string GuildAbbName => guildAbbName;

    public bool IsPlayerHave => isPlayerHave;

    public void Set(EntityOwnerData data)
    {
        (headId, headFrameID) = TroopHelp.ParseHeadIdAndFrame(data.PlayerHead, headId, headFrameID);
        playerName = data.PlayerName;
        guildId = (long)data.GuildId;
        playerRid = (long)data.PlayerId;
        guildFullName = data.GuildName;
        guildAbbName = data.GuildShortName;
        guildIcon = (int)data.GuildIcon;
        isPlayerHave = playerRid != 0 && playerRid == Proxy<PlayerProxy>().Rid;
    }
}
