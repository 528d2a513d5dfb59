using System.Globalization;

namespace Client;

/// <summary>What buildings look like in each age and civilisation.</summary>
internal static class BuildingTemplates
{
    private const int FirstMerchantModel = 211011;
    private const int LastMerchantModel = 216015;

    private static long Civilisation => Proxy<PlayerProxy>().GetCivilization();

    private static EnumAgeType ShownAge => Proxy<CityBuildingProxy>().ShownAge;

    /// <summary>The template of a building in any city; empty if there is none.</summary>
    public static string Of(EnumCityBuildingType type, long civilization, EnumAgeType age) => RowOf(type, civilization, age)?.modelId ?? "";

    /// <summary>In the player's city. The courier station looks different while the merchant is there.</summary>
    public static string Own(EnumCityBuildingType type) => RowOf(type, Civilisation, ShownAge) switch
    {
        null => "",
        { modelId2: not "" } row when IsMerchants(row) && Proxy<StoreProxy>().IsMysteryShopOpen => row.modelId2,
        var row => row.modelId,
    };

    /// <summary>The same; a road's template is the one that joins the roads around its cell.</summary>
    public static string Own(EnumCityBuildingType type, (int x, int y) cell) =>
        BuildingRules.IsRoad(type) ? Proxy<CityRoadProxy>().GetModelIdByType(Own(type), cell) : Own(type);

    public static string Scaffold(EnumCityBuildingType type)
    {
        var template = RowOf(type, Civilisation, ShownAge)?.levelUpModelId ?? "";
        if (DebugLogSetting.DevDebug && template.Length == 0)
            Log.Warning($"建筑脚手架未配置。BuildID:{Key(type, Civilisation, ShownAge)}");
        return template;
    }

    /// <summary>The template of its picture in windows.</summary>
    public static string Picture(EnumCityBuildingType type)
    {
        var row = RowOf(type, Civilisation, CityAges.Now);
        if (row == null)
            Log.Error($"配置表错误 请检查BuildingModelData表是否有ID:{Key(type, Civilisation, CityAges.Now)}");
        return row?.imgRes ?? "";
    }

    public static string Picture(EnumCityBuildingType type, EnumAgeType age) => RowOf(type, Civilisation, age)?.imgRes ?? "";

    public static bool IsMerchants(CityModelDataDefine row) => row.ID is >= FirstMerchantModel and <= LastMerchantModel;

    private static string Key(EnumCityBuildingType type, long civilization, EnumAgeType age) => $"{type:D}{civilization}{age:D}";

    private static CityModelDataDefine? RowOf(EnumCityBuildingType type, long civilization, EnumAgeType age) =>
        int.TryParse(Key(type, civilization, age), CultureInfo.InvariantCulture, out var key) ? Data.Find<CityModelDataDefine>(key) : null;
}
