using System.Globalization;

namespace Client;

// The ages: how large the city is in each, and what its buildings look like.
public sealed partial class CityBuildingProxy
{
    private const int FirstMerchantModel = 211011;
    private const int LastMerchantModel = 216015;

    /// <summary>The age that the player's buildings wear: the last one while its change waits to be shown.</summary>
    public EnumAgeType ShownAge => AgeChange ? GetAgeType() - 1 : GetAgeType();

    private CityGridFile Grid =>
        field ??= new CityGridFile(CoreUtils.assetService.LoadFile(Path.Combine(AppFolders.Content, CityGrid.FilePath), readHotfix: true));

    /// <param name="level">Of a town hall; 0 for the player's.</param>
    public EnumAgeType GetAgeType(long level = 0) => AgeRules.AgeOf(Data, level == 0 ? Player.Level : level);

    public bool NewAgeByLevel(long level) => AgeRules.StartsAnAge(Data, level);

    public bool LastlevelOfAge(long level) => AgeRules.AgeOf(Data, level + 1) != AgeRules.AgeOf(Data, level);

    /// <summary>An age that the table lacks gets the first one's row.</summary>
    public CityAgeSizeDefine GetCityAgeSizeDefineByAge(EnumAgeType age)
    {
        if (AgeRules.RowOf(Data, age) is { } row)
            return row;

        CoreUtils.logService.Error("CityAgeSize配置获取错误！ ID：{0}", age);
        return AgeRules.RowOf(Data, EnumAgeType.StoneAge)!;
    }

    public CityAgeSizeDefine GetCityAgeSizeDefine() => GetCityAgeSizeDefineByAge(GetAgeType());

    public int GetCityAgeSizeByAge(EnumAgeType age) => GetCityAgeSizeDefineByAge(age).size;

    /// <inheritdoc cref="GetAgeType"/>
    public int GetCityAgeSize(long level = 0) => GetCityAgeSizeByAge(GetAgeType(level));

    public bool CitySizeIsOddNumber() => int.IsOddInteger(GetCityAgeSize());

    /// <summary>The cells as the file has them, of the current age without one; null if it has no such line.</summary>
    public IReadOnlyList<int>? GetCityMapSizeByAge(EnumAgeType? age = null) => Grid.Cells(age ?? GetAgeType());

    public int GetCitySize() => Grid.Side(GetAgeType());

    /// <summary>With the wall.</summary>
    public int GetCityOutSize() => GetCitySize() + 2;

    public int GetCityAgeMaxSize() => (int)MathF.Sqrt(Data.All<DefaultLandformDefine>().Count);

    public int[] MakeCityMap(EnumAgeType? age = null) => Grid.Map(age ?? GetAgeType());

    public int[] MakeCityMapEmpty(EnumAgeType? age = null) => Grid.EmptyMap(age ?? GetAgeType());

    /// <summary>The template of a building in any city; empty if there is none.</summary>
    public string GetModelIdByType(EnumCityBuildingType type, long civilization, EnumAgeType age) =>
        ModelRow(type, civilization, age)?.modelId ?? "";

    /// <summary>In the player's city. The courier station looks different while the merchant is there.</summary>
    public string GetModelIdByType(EnumCityBuildingType type) => ModelRow(type, Player.GetCivilization(), ShownAge) switch
    {
        null => "",
        { modelId2: not "" } row when ModelDefineIsMysteryShop(row) && Proxy<StoreProxy>().IsMysteryShopOpen => row.modelId2,
        var row => row.modelId,
    };

    /// <summary>The same; a road's template is the one that joins the roads around its cell.</summary>
    public string GetModelIdByType(EnumCityBuildingType type, (int x, int y) cell) =>
        IsRoad(type) ? Roads.GetModelIdByType(GetModelIdByType(type), cell) : GetModelIdByType(type);

    /// <summary>The template of the scaffold.</summary>
    public string GetStagingByType(EnumCityBuildingType type)
    {
        var template = ModelRow(type, Player.GetCivilization(), ShownAge)?.levelUpModelId ?? "";
        if (DebugLogSetting.DevDebug && template.Length == 0)
            Log.Warning($"建筑脚手架未配置。BuildID:{ModelKey(type, Player.GetCivilization(), ShownAge)}");
        return template;
    }

    /// <summary>The template of its picture in windows.</summary>
    public string GetImgIdByType(EnumCityBuildingType type)
    {
        var row = ModelRow(type, Player.GetCivilization(), GetAgeType());
        if (row == null)
            CoreUtils.logService.Error("配置表错误 请检查BuildingModelData表是否有ID:{0}", ModelKey(type, Player.GetCivilization(), GetAgeType()));
        return row?.imgRes ?? "";
    }

    public string GetImgIdByType(EnumCityBuildingType type, EnumAgeType age) => ModelRow(type, Player.GetCivilization(), age)?.imgRes ?? "";

    public bool ModelDefineIsMysteryShop(CityModelDataDefine row) => row.ID is >= FirstMerchantModel and <= LastMerchantModel;

    private static string ModelKey(EnumCityBuildingType type, long civilization, EnumAgeType age) => $"{type:D}{civilization}{age:D}";

    private static CityModelDataDefine? ModelRow(EnumCityBuildingType type, long civilization, EnumAgeType age) =>
        int.TryParse(ModelKey(type, civilization, age), CultureInfo.InvariantCulture, out var key)
            ? Data.Find<CityModelDataDefine>(key)
            : null;
}
