/*
 * Keeps the player's balances as plain numbers. Take overwrites them from a base notice, Set
 * overwrites one of them by its type, and Of reads one back for comparing or showing. Gems are
 * held in two parts, free and paid, which Gems adds up.
 */
using Protomsg;
using static Protomsg.CurrencyType;

namespace Client;

/// <summary>What the player can pay with. Its setters tell nobody.</summary>
internal sealed class Purse
{
    private const int GuildPointIndex = 6;
    private const int FullCurrencyCount = 8;

    public long Food { get; set; }

    public long Wood { get; set; }

    public long Stone { get; set; }

    public long Gold { get; set; }

    public long FreeGems { get; set; }

    public long PaidGems { get; set; }

    /// <summary>Points of the player's own in the alliance.</summary>
    public long AlliancePoints { get; set; }

    public long Gems => FreeGems + PaidGems;

    /// <summary>
    /// A type without a case gives 0, so 0 does not prove that the player has none of it.
    /// </summary>
    public long Of(CurrencyType type) => type switch
    {
        KCurrencyTypeEmoney => Gems,
        KCurrencyTypeGold => Gold,
        KCurrencyTypeFood => Food,
        KCurrencyTypeWood => Wood,
        KCurrencyTypeStone => Stone,
        _ => 0,
    };

    public void Take(MsgGS2CLPlayerBaseNotice msg)
    {
        Food = (long)msg.Food;
        Wood = (long)msg.Wood;
        Stone = (long)msg.Stone;
        Gold = (long)msg.Gold;
        FreeGems = (long)msg.Emoney;
        PaidGems = (long)msg.Payemoney;
        // A shorter list leaves AlliancePoints as it was instead of reading past the end.
        if (msg.Currencies.Count >= FullCurrencyCount)
            AlliancePoints = (long)msg.Currencies[GuildPointIndex];
    }

    /// <summary>
    /// KCurrencyTypeEmoney writes the free part alone, while Of gives the sum for it. With 30 free
    /// and 20 paid gems Of gives 50; setting that 50 back would make the sum 70.
    /// </summary>
    public void Set(CurrencyType type, long value)
    {
        switch (type)
        {
            case KCurrencyTypeEmoney:
                FreeGems = value;
                break;
            case KCurrencyTypeGold:
                Gold = value;
                break;
            case KCurrencyTypeFood:
                Food = value;
                break;
            case KCurrencyTypeWood:
                Wood = value;
                break;
            case KCurrencyTypeStone:
                Stone = value;
                break;
            case KCurrencyTypePersonalPoint:
                AlliancePoints = value;
                break;
            case KCurrencyTypeFeeEmoney:
                PaidGems = value;
                break;
        }
    }
}
