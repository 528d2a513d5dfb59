namespace Client;

/// <summary>
/// The server tells only how long a healing takes. This shares the time out among its rows, which then fill one after another.
/// </summary>
public sealed class HealingProgress
{
    private readonly IReadOnlyList<Row> m_rows;

    /// <summary>The ranks get their share by their weight, and the rows within a rank by theirs.</summary>
    public HealingProgress(IReadOnlyList<Row> rows, long duration)
    {
        (m_rows, Shares) = (rows, new long[rows.Count]);
        var ranks = Enumerable.Range(0, rows.Count).GroupBy(i => rows[i].Rank).OrderBy(rank => rank.Key < 2).ToList();
        var (weightOfAll, rest) = (rows.Sum(row => row.Weight), duration);
        foreach (var rank in ranks)
        {
            var weight = rank.Sum(i => rows[i].Weight);
            var share = rank == ranks[^1] ? rest : PartOf(duration, weight, weightOfAll);
            rest -= share;
            foreach (var i in rank)
                Shares[i] = weight > 0 ? PartOf(share, rows[i].Weight, weight) : share / rank.Count();
        }
    }

    /// <summary>The seconds of each row.</summary>
    public long[] Shares { get; }

    /// <summary>The row that is being healed after so many seconds; the number of rows once all are full.</summary>
    public int CurrentRow(long elapsed)
    {
        var row = 0;
        while (row < Shares.Length && (elapsed -= Shares[row]) >= 0)
            row++;
        return row;
    }

    public long Healed(int row, long elapsed)
    {
        var inRow = elapsed - Shares.Take(row).Sum();
        return inRow < 0 ? 0 : inRow >= Shares[row] ? m_rows[row].Count : PartOf(m_rows[row].Count, inRow, Shares[row]);
    }

    private static long PartOf(long whole, long part, long all) => all > 0 ? (long)((Int128)whole * part / all) : 0;

    /// <param name="Seconds">What one of its soldiers takes without any bonus.</param>
    public sealed record Row(int Rank, long Count, int Seconds)
    {
        public long Weight => Count * Seconds;
    }
}
