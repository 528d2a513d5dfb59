using static Client.BuildingUpdateAttr;

namespace Client;

/// <summary>What the levels of a type of building bring: the next one beside the present one, and all of them as a table.</summary>
public sealed class BuildingStatistics(EnumCityBuildingType type)
{
    private const int LevelTitle = 180310, PowerText = 180314;

    private readonly BuildingFigure[] m_figures = BuildingFigures.Of(type);

    public bool HasTable => m_figures.Length > 0;

    public List<string> Titles => [Text(LevelTitle), .. m_figures.Select(figure => Text(figure.TitleId)), Text(PowerText)];

    public long GetPower(int level) => BuildingRules.Power(Data, type, level);

    /// <summary>The rows beside the upgrade from a level, the power last; none if a table lacks one of the two levels.</summary>
    public List<BuildingUpdateAttr> AttrDataProcess(int level)
    {
        if (!HasTable || !HasLevel(level) || !HasLevel(level + 1))
            return [];

        // The scout camp's range comes last here, unlike in its table.
        var rows = m_figures.OrderBy(figure => figure.Kind == FigureKind.Area)
            .Select(figure => Compare(figure, level)).OfType<BuildingUpdateAttr>();
        var (power, gain) = (GetPower(level), GetPower(level + 1) - GetPower(level));
        return [.. rows, new(Text(PowerText), ClientUtils.FormatComma(power), ClientUtils.FormatComma(gain), Symbol.Plus)];
    }

    /// <summary>A row for each level from the first, with a cell for each of the <see cref="Titles"/>.</summary>
    public List<List<string>> ReadBuildLevelInfo() =>
        [.. Enumerable.Range(1, HasTable ? BuildingRules.MaxLevel(Data, type) : 0).TakeWhile(HasLevel).Select(CellsAt)];

    /// <summary>Null for an age that goes on.</summary>
    private static BuildingUpdateAttr? Compare(BuildingFigure figure, int level)
    {
        var (now, next) = (figure.At(level)!.Value, figure.At(level + 1)!.Value);
        var row = new BuildingUpdateAttr(Text(figure.NameId), figure.Format(now));
        return figure.Kind switch
        {
            _ when now == next => figure.Kind == FigureKind.Age ? null : row,
            FigureKind.Age => row with { addValue = figure.Format(next), symbol = Symbol.arrows1 },
            FigureKind.Area => row with { addValue = figure.Format(next), symbol = Symbol.arrows2 },
            _ => row with { addValue = figure.Format(Math.Abs(next - now)), symbol = next > now ? Symbol.Plus : Symbol.minus },
        };
    }

    private bool HasLevel(int level) => Array.TrueForAll(m_figures, figure => figure.At(level) != null);

    private List<string> CellsAt(int level) =>
        [ClientUtils.FormatComma(level), .. m_figures.Select(figure => figure.CellAt(level)), ClientUtils.FormatComma(GetPower(level))];
}
