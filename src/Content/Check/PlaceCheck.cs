using Tables;

namespace Content;

/// <summary>
/// Places of a ranking that win nothing, though later ones do, since their band is missing or written upside down; and those that two bands
/// would give a prize.
/// </summary>
internal sealed class PlaceCheck : ICheck
{
    public string Kind => "prize";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var tables = new SourceTables(sources.Tables);
        return
        [
            .. Gaps<ActivityRankDefine>(row => (row.id, row.targetMin, row.rank)),
            .. Gaps<EvolutionRankRewardDefine>(row => (row.id, row.rankMin, row.rankMax)),
            .. Gaps<AllianceDonateRankingDefine>(row => (row.type, row.targetMin, row.targetMax)),
        ];

        IEnumerable<Mention> Gaps<T>(Func<T, (int Ranking, int First, int Last)> bandOf)
            where T : class
        {
            foreach (var bands in tables.WithSources<T>().Select(row => (Band: bandOf(row.Row), row.Source)).GroupBy(row => row.Band.Ranking))
            {
                var next = 1;
                foreach (var ((ranking, first, last), source) in bands.OrderBy(row => Math.Min(row.Band.First, row.Band.Last)))
                {
                    if (first > next || last < first)
                        yield return new Mention($"for place {next} of {TableNames.Of(typeof(T))}:{ranking}", source.Place);
                    else if (first < next)
                        yield return new Mention($"of its own for place {first} of {TableNames.Of(typeof(T))}:{ranking}", source.Place);
                    next = Math.Max(first, last) + 1;
                }
            }
        }
    }
}
