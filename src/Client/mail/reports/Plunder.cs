/*
 * Adds up food, wood, stone and gold from a list of resources. In drops whatever is not one of
 * these currencies before it calls Of, so a mail's other goods do not cut the sum short. Of takes
 * its list unfiltered and stops at the first foreign entry.
 */
using Protomsg;

namespace Client;

/// <summary>Resources that have been carried off.</summary>
public readonly record struct Plunder(long Food, long Wood, long Stone, long Gold)
{
    private const int Currency = 1;

    /// <summary>Those among a mail's goods.</summary>
    public static Plunder In(ResourceSet? goods) => Of((goods?.Res ?? []).Select(good => new MailResource(good))
        .Where(good => good is { ResType: Currency, ResId: >= (int)CurrencyType.KCurrencyTypeGold and <= (int)CurrencyType.KCurrencyTypeStone }));

    /// <summary>An entry that is none of the four ends the sum.</summary>
    public static Plunder Of(IEnumerable<MailResource> resources)
    {
        var sum = default(Plunder);
        foreach (var resource in resources)
        {
            // With 100 food, 50 wood, an entry of another type and 30 gold, the result is 100 food
            // and 50 wood; the gold is not reached.
            if (resource.ResType != Currency)
            {
                Log.Error($"目标资源类型错误{resource.ResType}");
                break;
            }

            switch ((CurrencyType)resource.ResId)
            {
                case CurrencyType.KCurrencyTypeFood:
                    sum = sum with { Food = sum.Food + resource.Count };
                    break;
                case CurrencyType.KCurrencyTypeWood:
                    sum = sum with { Wood = sum.Wood + resource.Count };
                    break;
                case CurrencyType.KCurrencyTypeStone:
                    sum = sum with { Stone = sum.Stone + resource.Count };
                    break;
                case CurrencyType.KCurrencyTypeGold:
                    sum = sum with { Gold = sum.Gold + resource.Count };
                    break;
                default:
                    Log.Error($"currency目标资源类型错误{resource.ResId}");
                    // Returns outright, since a break here would leave only the switch and go on
                    // with the next entry.
                    return sum;
            }
        }

        return sum;
    }
}
