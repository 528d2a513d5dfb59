using System.Globalization;
using Tables;

namespace Benchmarks;

/// <summary>What each kind of request, and time itself, has brought and taken of the four resources, month by month.</summary>
internal sealed class Ledger
{
    private const int Month = 30;

    private readonly SortedDictionary<(int Month, string Entry), Cost> _changes = [];
    private Cost _held;
    private int _days;

    /// <summary>For how many days the last month's income would bring what is held, of each resource.</summary>
    public string DaysHeld
    {
        get
        {
            var (month, income) = (_changes.Keys.LastOrDefault().Month, default(Cost));
            foreach (var (key, change) in _changes.Where(each => each.Key.Month == month))
                income = income.Each(change, (sum, more) => sum + Math.Max(0, more));
            var days = Math.Max(1, _days + 1 - ((month - 1) * Month));
            return $"food {Show(_held.Food, income.Food)}, wood {Show(_held.Wood, income.Wood)}, stone {Show(_held.Stone, income.Stone)}, "
                + $"gold {Show(_held.Gold, income.Gold)}";

            string Show(long held, long gained) => (held * (double)days / Math.Max(1, gained)).ToString("0.#", CultureInfo.InvariantCulture);
        }
    }

    /// <param name="day">From 0 on.</param>
    /// <param name="entry">What has happened since the last time.</param>
    /// <param name="held">What there is now.</param>
    public void Note(int day, string entry, Cost held)
    {
        var change = held.Each(_held, (now, before) => now - before);
        (_held, _days) = (held, day);
        var key = (1 + (day / Month), entry);
        if (change != default)
            _changes[key] = _changes.GetValueOrDefault(key).Each(change, (sum, more) => sum + more);
    }

    /// <summary>In thousands.</summary>
    public override string ToString() => string.Join('\n', _changes
        .Select(each => (each.Key, Sum: each.Value.Each(sum => sum / 1000)))
        .Select(row => $"| {row.Key.Month} | {row.Key.Entry} | {row.Sum.Food} | {row.Sum.Wood} | {row.Sum.Stone} | {row.Sum.Gold} |")
        .Prepend("| month | by | food k | wood k | stone k | gold k |\n|---|---|---|---|---|---|"));
}
