using Protomsg;

namespace Client;

/// <summary>A chest that the alliance's key points have earned. Times are server seconds.</summary>
public sealed class AllianceTreasureInfo(TreasureInfo treasure)
{
    public readonly long id = (long)treasure.Id;
    public readonly int treasureId = (int)treasure.TreasureId;
    public readonly long sendTime = (long)treasure.SendTime;
    public readonly long expireTime = (long)treasure.ExpireTime;
}
