/*
 * Holds a list of currencies, items and soldiers that serves as a price or a reward, and converts
 * it to and from its stored form. The factories and operators all end in the constructor, which
 * drops zeros and refuses negative counts, while Fit guards the arithmetic before that. Instances
 * do not change; each operation makes a new one.
 */
using Google.Protobuf;

namespace Server;

/// <summary>
/// Kind decides what Id refers to: a currency type, an item or a kind of soldiers.
/// </summary>
internal readonly record struct Good(GoodKind Kind, int Id, long Count);

/// <summary>
/// A price or a reward. No count is below zero, and arithmetic that overflows is refused, so none can turn into its opposite.
/// </summary>
internal sealed class Goods
{
    public static readonly Goods None = new([]);

    /// <summary>
    /// The same thing may occur in several entries until Merged adds them up.
    /// </summary>
    private readonly Good[] _entries;

    public Goods(IEnumerable<Good> entries)
    {
        // Zeros are dropped before the check, so counts 5 and 0 leave one entry, while 5 and -1
        // are refused.
        _entries = [.. entries.Where(good => good.Count != 0)];
        Refusal.Unless(_entries.All(good => good.Count > 0), ErrorCode.KEcgeneralInvalidParameter);
    }

    public IReadOnlyList<Good> Entries => _entries;

    /// <summary>
    /// Joins the lists without adding counts, so nothing can overflow here.
    /// </summary>
    public static Goods operator +(Goods first, Goods second) => new([.. first._entries, .. second._entries]);

    /// <summary>
    /// Int128 holds any product of two longs, so Fit sees the exact result. Times 0 gives an empty
    /// list, and a negative factor is refused by the constructor unless the list is empty.
    /// </summary>
    public static Goods operator *(Goods goods, long times) =>
        new(goods._entries.Select(good => good with { Count = Fit((Int128)good.Count * times) }));

    public static Goods Of(CurrencyType currency, long count) => new([new Good(GoodKind.Currency, (int)currency, count)]);

    public static Goods Gems(long count) => Of(CurrencyType.KCurrencyTypeEmoney, count);

    public static Goods Of(Cost cost) =>
        Of(CurrencyType.KCurrencyTypeFood, cost.Food) + Of(CurrencyType.KCurrencyTypeWood, cost.Wood)
        + Of(CurrencyType.KCurrencyTypeStone, cost.Stone) + Of(CurrencyType.KCurrencyTypeGold, cost.Gold)
        + Gems(cost.Gems) + Item(cost.Item.Id, cost.Item.Count);

    public static Goods Item(int itemId, long count = 1) => new([new Good(GoodKind.Item, itemId, count)]);

    public static Goods Soldiers(int troopId, long count) => new([new Good(GoodKind.Soldiers, troopId, count)]);

    /// <summary>The entries "id*count" of a table's cell.</summary>
    public static Goods Of(GoodKind kind, IEnumerable<string> cell) =>
        new(cell.Select(Amount.Parse).Select(amount => new Good(kind, amount.Id, amount.Count)));

    public static Goods Of(IEnumerable<Resource> entries) =>
        new(entries.Select(entry => new Good((GoodKind)entry.ResType, (int)entry.SubType, (long)entry.Value)));

    /// <summary>
    /// An empty array is a valid message without entries and gives empty goods. Stored entries keep
    /// GoodKind as a number, so renumbering that enum would change what they mean.
    /// </summary>
    public static Goods FromBytes(byte[] bytes) => Of(ResourceSet.Parser.ParseFrom(bytes).Res);

    /// <summary>The sum of two counts.</summary>
    public static long Add(long first, long second) => Fit((Int128)first + second);

    /// <summary>So many thousandths of each entry, rounded down.</summary>
    public Goods Share(int perMille) => new(_entries.Select(good => good with { Count = Fit((Int128)good.Count * perMille / 1000) }));

    /// <summary>With equal things counted together, in the order in which each first occurs.</summary>
    public Goods Merged() => new(_entries.GroupBy(good => (good.Kind, good.Id))
        .Select(same => new Good(same.Key.Kind, same.Key.Id, same.Select(good => good.Count).Aggregate(Add))));

    public ResourceSet ToSet() => new()
    {
        Res = { _entries.Select(good => new Resource { ResType = (uint)good.Kind, SubType = (uint)good.Id, Value = (ulong)good.Count }) },
    };

    public byte[] ToBytes() => ToSet().ToByteArray();

    /// <summary>
    /// Lets negative results through, as Add also serves changes that take away; the constructor is
    /// what refuses them in goods.
    /// </summary>
    private static long Fit(Int128 count) =>
        count >= long.MinValue && count <= long.MaxValue ? (long)count : throw new Refusal(ErrorCode.KEcgeneralInvalidParameter);
}
