/*
 * Reports each RewardDrop row whose randomType cell is "1" while its odds cell is empty or "0",
 * comparing the cells as text and naming the row by its first two cells.
 */
using Tables;

namespace Content;

/// <summary>Rewards that are drawn by chance and have none.</summary>
internal sealed class OddsCheck : ICheck
{
    private const string Drawn = "1";

    public string Kind => "odds of";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var drops = sources.Tables["RewardDrop"];
        var (way, odds) = (drops.IndexOf(nameof(RewardDropDefine.randomType)), drops.IndexOf(nameof(RewardDropDefine.odds)));
        return drops.Rows.Where(row => row.Cells[way] == Drawn && row.Cells[odds] is "" or "0")
            .Select(row => new Mention($"{drops.Name}:{row.Cells[0]},{row.Cells[1]}", row.Place));
    }
}
