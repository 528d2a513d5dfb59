using Engine.UI;

namespace Client;

/// <summary>
/// The order of things that come, go and are sorted while the player taps them. As long as the pointer rests on their list each keeps its
/// place: what has gone stays, greyed, and what is new comes last. The list is put in order when the pointer has left it.
/// </summary>
public sealed class SteadyRows : Component
{
    [NotCopied]
    private List<Row> m_rows = [];

    /// <param name="things">As they are to stand when nobody points at them.</param>
    /// <param name="keyOf">What a row is about, and what its button does if that can change. With another offer it counts as gone.</param>
    /// <param name="putInOrder">Shows the same things again.</param>
    /// <param name="isNew">The player has asked for other things, such as those of another tab.</param>
    /// <returns>What to show.</returns>
    public List<T> Arrange<T>(IEnumerable<T> things, Func<T, (object Thing, object? Offer)> keyOf, Action putInOrder, bool isNew)
    {
        var wanted = things.Select(thing => new Row(keyOf(thing), thing, IsGone: false)).ToList();
        m_rows = isNew || !PointerRest.IsOn(Object) ? wanted : KeepPlaces(wanted);
        PointerRest.WhenLeft(Object, m_rows.Select(row => row.Key).SequenceEqual(wanted.Select(row => row.Key)) ? null : putInOrder);
        return m_rows.ConvertAll(row => (T)row.Value!);
    }

    public bool IsGone(int index) => m_rows[index].IsGone;

    /// <summary>Greys the row of what has gone, and takes its taps away.</summary>
    public void Mark(SceneObject? row, int index) => row?.SetFaded(IsGone(index));

    private List<Row> KeepPlaces(List<Row> wanted)
    {
        var (found, known) = (new Dictionary<object, Row>(), m_rows.Select(row => row.Key.Thing).ToHashSet());
        foreach (var row in wanted)
            found.TryAdd(row.Key, row);
        return
        [
            .. m_rows.Select(row => found.GetValueOrDefault(row.Key) ?? row with { IsGone = true }),
            .. wanted.Where(row => !known.Contains(row.Key.Thing)),
        ];
    }

    private sealed record Row((object Thing, object? Offer) Key, object? Value, bool IsGone);
}
