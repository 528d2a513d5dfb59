/*
 * Tints the building at start and registers a bubble over it that lives in the city_top layer.
 * Fill runs as the bubble's init callback and sets its text and tap handler; the tap leads to
 * Choose.
 */
namespace Client;

/// <summary>A building of the sample town, with a bubble. A tap on that chooses the building and harvests it.</summary>
public sealed class SampleBuilding : Component
{
    public string bubble = "", words = "";
    public Color color;

    protected override void OnStart()
    {
        Get<CityBuildingLogic>()!.SetChildrenColor(color);
        HUDManager.Instance!.ShowHud(HUDUI.Register(bubble, null, HUDLayer.city_top, Object)
            .SetCameraLodDist(0, HUDUI.CityDxf).SetScaleAutoAnchor(true).SetPosOffset(new Vector2(0, 56)).SetInitCallback(Fill));
    }

    private void Fill(HUDUI hud)
    {
        hud.uiObj!.GetInChildren<LanguageText>()?.text = words;
        hud.uiObj.GetInChildren<GameButton>()!.OnClick(Choose);
    }

    private void Choose()
    {
        // The selected material stays until the callback given to the flying food puts
        // map_building back.
        var logic = Get<CityBuildingLogic>()!;
        logic.PlayBuildingSelectedAnim();
        logic.UpdatedMaterial("city_building_selected");
        Global<GlobalEffectMediator>()
            .FlyUICurrencyFromWorld(EnumCurrencyType.food, 5000, Object.Position, () => logic.UpdatedMaterial("map_building"));
    }
}
