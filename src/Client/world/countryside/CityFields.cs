namespace Client;

/// <summary>The fields of a city. Where something stands in the way there is only half of one, or none.</summary>
internal sealed class CityFields(Vector2 city)
{
    private readonly List<Plot[]> m_plan = FieldPlan.Around(city).ConvertAll(plot => plot.Parts.ToArray());
    private readonly Dictionary<Plot[], (Plot Plot, Patch Patch)> m_sown = [];

    public IEnumerable<Patch> Patches => m_sown.Values.Select(each => each.Patch);

    public void Sow(Sower sower, Predicate<Plot> isFree)
    {
        foreach (var parts in m_plan)
        {
            if (Array.Find(parts, isFree) is not { } plot)
                m_sown.Remove(parts);
            else if (m_sown.TryGetValue(parts, out var known) && known.Plot == plot)
                known.Patch.IsLeft = false;
            else
                m_sown[parts] = (plot, sower.Sow(plot));
        }
    }
}
