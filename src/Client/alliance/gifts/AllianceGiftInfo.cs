using Protomsg;

namespace Client;

/// <summary>A box that every member may open once before it expires. Times are server seconds.</summary>
public sealed class AllianceGiftInfo(GuildGiftInfo gift)
{
    public readonly long id = (long)gift.Id;
    public readonly GuildGiftType type = gift.Type;
    public readonly string fromName = gift.FromName;
    public readonly int shopId = (int)gift.ShopId;
    public readonly int giftId = (int)gift.GiftId;
    public readonly long sendTime = (long)gift.SendTime;
    public readonly long expireTime = (long)gift.ExpireTime;

    /// <summary>Hidden by the player's last removal of opened and expired gifts.</summary>
    public bool isDelete;
}
