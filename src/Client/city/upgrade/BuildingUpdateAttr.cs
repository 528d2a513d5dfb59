namespace Client;

/// <summary>One value of a building, and what the next level makes of it.</summary>
/// <param name="Name">Its label.</param>
/// <param name="curValue">As it is shown.</param>
/// <param name="addValue">The change, or the next value; empty if it stays.</param>
/// <param name="symbol">How the two are joined.</param>
public sealed record BuildingUpdateAttr(string Name, string curValue, string addValue = "", BuildingUpdateAttr.Symbol symbol = 0)
{
    private const int GainText = 180356, LossText = 180362, ReplacementText = 180363, AreaText = 180364;

    public enum Symbol
    {
        Plus = 1,
        minus,

        /// <summary>The next value replaces it.</summary>
        arrows1,

        /// <summary>Both are the sides of a square.</summary>
        arrows2,
    }

    public string Shown => (addValue, symbol) switch
    {
        ("", _) => curValue,
        (_, Symbol.Plus) => Text(GainText, curValue, addValue),
        (_, Symbol.minus) => Text(LossText, curValue, addValue),
        (_, Symbol.arrows1) => Text(ReplacementText, curValue, addValue),
        _ => Text(AreaText, curValue, curValue, addValue, addValue),
    };
}
