namespace Client;

/// <summary>Dresses a building's model as resting, selected or in hand.</summary>
internal static class BuildingMaterials
{
    private const string Moving = "city_building_move";
    private const int LiftedOrder = 1000;

    private static bool IsNight => DayNightManager.Instance is { isNight: true };

    private static string Selected => IsNight ? "city_building_selected_night" : "city_building_selected";

    public static void BuildResetMat(this CityBuildingLogic model) =>
        model.UpdatedMaterial((IsNight ? DayNightMask.NightMat : DayNightMask.DayMat) + (model.IsRoad() ? "_road" : ""), () =>
        {
            model.StopBuildingAnim();
            model.SetCanChangeLight(true);
        });

    public static void BuildSelectedMat(this CityBuildingLogic model) => model.UpdatedMaterial(Selected, () => model.SetCanChangeLight(true));

    /// <summary>It bounces above everything else.</summary>
    public static void BuildMoveMat(this CityBuildingLogic model) => model.UpdatedMaterial(Moving, () =>
    {
        model.SetMaskSpriteFloat("_Bouncing", 2);
        model.SetCanChangeLight(false);
    }, LiftedOrder);

    /// <summary>A road of a selected line, which lies still.</summary>
    public static void RoadLineMat(this CityBuildingLogic model) => model.UpdatedMaterial(Moving);
}
