namespace Tables;

/// <summary>Which soldiers a player has, where they are trained, and how many the hospitals hold.</summary>
public static class SoldierRules
{
    public const int Types = 4, Ranks = 5;

    /// <summary>The barracks of the types follow each other from this type of building on.</summary>
    private const int FirstBarracks = (int)EnumCityBuildingType.Barracks;

    public static int StandardId(int type, int rank) => 10_000 + (type * 100) + rank;

    /// <summary>The soldier whom a civilisation trains for a type and rank: its special one, or else the standard one.</summary>
    public static int IdFor(ITables tables, int civilisation, int type, int rank)
    {
        foreach (var id in tables.Find<ChooseInfluenceDefine>(civilisation)?.featureArms ?? [])
        {
            if (tables.Find<TroopDefine>(id) is { } special && (special.type, special.rank) == (type, rank))
                return id;
        }

        return StandardId(type, rank);
    }

    /// <summary>0 for a building that trains nobody.</summary>
    public static int TypeTrainedIn(int buildingType) =>
        buildingType is >= FirstBarracks and < FirstBarracks + Types ? buildingType - FirstBarracks + 1 : 0;

    /// <summary>The type of building that trains a type of soldiers; 0 if none does.</summary>
    public static int BarracksOf(int type) => type is >= 1 and <= Types ? FirstBarracks + type - 1 : 0;

    public static CityBarracksLvDefine? Barracks(ITables tables, int type, int level) =>
        tables.Find<CityBarracksLvDefine>((type * 100) + level);

    /// <summary>Each hospital's beds are raised by the bonus, a fraction, and rounded up by themselves.</summary>
    public static long HospitalCapacity(ITables tables, IEnumerable<int> levels, float bonus) =>
        levels.Sum(level => (long)MathF.Ceiling((1 + bonus) * (tables.Find<CityHospitalLvDefine>(level)?.armyCnt ?? 0)));
}
