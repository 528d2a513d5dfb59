namespace Client;

/// <summary>Dresses a building's model as resting, selected or in hand.</summary>
internal static class BuildingMaterials
{
    private const string Moving = "city_building_move";
    private const int LiftedOrder = 1000;

    /// <summary>A building that cannot stay is as red as the cells that shine through it.</summary>
    private static readonly Color s_blocked = new(1, 0.5f, 0.45f);

    private static bool IsNight => DayNightManager.Instance is { isNight: true };

    private static string Selected => IsNight ? "city_building_selected_night" : "city_building_selected";

    public static void BuildResetMat(this CityBuildingLogic model)
    {
        model.Dress((IsNight ? DayNightMask.NightMat : DayNightMask.DayMat) + (model.IsRoad() ? "_road" : ""), followsLight: true);
        model.StopBuildingAnim();
    }

    public static void BuildSelectedMat(this CityBuildingLogic model) => model.Dress(Selected, followsLight: true);

    /// <summary>It bounces above everything else.</summary>
    public static void BuildMoveMat(this CityBuildingLogic model, bool isBlocked)
    {
        model.SetCanChangeLight(false);
        model.UpdatedMaterial(Moving, () => model.SetMaskSpriteFloat("_Bouncing", 2), LiftedOrder);
        model.FindBuildSprite()?.Color = isBlocked ? s_blocked : Color.White;
    }

    /// <summary>A road of a selected line, which lies still.</summary>
    public static void RoadLineMat(this CityBuildingLogic model) => model.Dress(Moving, followsLight: false);

    private static void Dress(this CityBuildingLogic model, string material, bool followsLight)
    {
        model.SetCanChangeLight(followsLight);
        model.UpdatedMaterial(material);
        model.FindBuildSprite()?.Color = Color.White;
    }
}
