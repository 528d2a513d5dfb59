using System.Globalization;
using System.Text;

namespace Client;

/// <summary>The cells of a city in each age, as <see cref="CityGrid.FilePath"/> gives them. An age without a line has no cells.</summary>
public sealed class CityGridFile
{
    private readonly int[][] m_ages = [];

    /// <param name="scrambled">Null if the file could not be read. It is unscrambled in place.</param>
    public CityGridFile(byte[]? scrambled)
    {
        if (scrambled == null)
            return;

        CoreUtils.Decrypt(scrambled);
        var lines = Encoding.UTF8.GetString(scrambled).Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        m_ages = Array.ConvertAll(lines, line => Array.ConvertAll(line.Split(','), ParseCell));
    }

    public IReadOnlyList<int>? Cells(EnumAgeType age) => m_ages.ElementAtOrDefault((int)age - 1);

    public int Side(EnumAgeType age) => (int)MathF.Sqrt(Cells(age)?.Count ?? 0);

    /// <summary>A copy in which the codes of fixed buildings follow directly on the reserved states.</summary>
    public int[] Map(EnumAgeType age) =>
    [
        .. (Cells(age) ?? []).Select(cell => cell > CityObjData.CITY_BUILDING_TYPE_OFFSET
            ? cell - CityObjData.CITY_BUILDING_TYPE_OFFSET + CityObjData.CITY_GRID_RESERVED_OFFSET
            : cell),
    ];

    /// <summary>A copy in which the cells of fixed buildings are free.</summary>
    public int[] EmptyMap(EnumAgeType age) =>
        Array.ConvertAll(Map(age), cell => cell > CityObjData.CITY_GRID_RESERVED_OFFSET ? CityObjData.CITY_GRID_STATE_NORMAL : cell);

    private static int ParseCell(string text)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out var cell))
            Log.Error($"城墙网格数据读取错误！数据：{text}");
        return cell;
    }
}
