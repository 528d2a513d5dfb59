using static Client.CityObjData;

namespace Client;

/// <summary>Where the cells of a city of some side lie in its root's frame. Cells are counted from the middle.</summary>
public readonly record struct CityLayout(int Side)
{
    /// <summary>Lifts what lies on the ground clear of it.</summary>
    private const float Height = 0.01f;

    private bool IsOdd => int.IsOddInteger(Side);

    /// <summary>The cells on a side of a building.</summary>
    public static int GetBuildCellRow(EnumCityBuildingType type) => Data.Find<CityBuildingDefine>((int)type)?.size ?? 0;

    /// <summary>A little less than it covers, so that neighbours do not overlap.</summary>
    public static Vector2 GetBuildGirdSize(EnumCityBuildingType type) =>
        new((CITY_GRID_SIZE * GetBuildCellRow(type)) - CITY_GRID_SIZE_HALF);

    /// <summary>The first and the last cell of either axis.</summary>
    public (int Min, int Max) GetBound() => (-(Side / 2), (Side - 1) / 2);

    /// <summary>A cell's place in the map of cells; -1 outside. The keys of an odd side begin at 1.</summary>
    public int MakeCityGridKey(int x, int y)
    {
        var (min, max) = GetBound();
        return x < min || x > max || y < min || y > max ? -1 : x - min + (Side * (y - min)) + (Side % 2);
    }

    public (int x, int y) SplitCityGridLogicPos(int key)
    {
        var (row, column) = Math.DivRem(key - (Side % 2), Side);
        return (column - (Side / 2), row - (Side / 2));
    }

    /// <summary>The middle of a cell.</summary>
    public Vector3 ConvertMeshGirdToLocal(int x, int y) => MiddleOf(x, y, 1);

    /// <summary>Where a building stands whose lowest cell this is. The wall and the towers stand around the middle.</summary>
    public Vector3 ConvertCityObjTileToLocal(EnumCityBuildingType type, (int x, int y) cell) =>
        BuildingRules.TakesCells(type) ? MiddleOf(cell.x, cell.y, GetBuildCellRow(type)) : Vector3.Zero;

    /// <summary>The lowest cell of a building that stands there.</summary>
    public (int x, int y) ConvertCityObjLocalToTile(EnumCityBuildingType type, float x, float z)
    {
        var (size, isOdd) = (GetBuildCellRow(type), IsOdd);
        return BuildingRules.TakesCells(type) ? (Cell(x), Cell(z)) : (0, 0);

        int Cell(float local) => (int)(isOdd
            ? MathF.Floor(((local - (CITY_GRID_SIZE_HALF * size)) * CITY_GRID_SIZE_RECIPROCAL) + 0.55f)
            : MathF.Ceiling((local - (CITY_GRID_SIZE_HALF * (size + 1))) * CITY_GRID_SIZE_RECIPROCAL));
    }

    public bool IsCityOutBounds(Vector3 local)
    {
        var ((min, max), cell) = (GetBound(), local.XZ() / CITY_GRID_SIZE);
        return cell.X < min || cell.X > max || cell.Y < min || cell.Y > max;
    }

    private Vector3 MiddleOf(int x, int y, int size)
    {
        var half = CITY_GRID_SIZE_HALF * (IsOdd ? size - 1 : size);
        return new Vector3((CITY_GRID_SIZE * x) + half, Height, (CITY_GRID_SIZE * y) + half);
    }
}
