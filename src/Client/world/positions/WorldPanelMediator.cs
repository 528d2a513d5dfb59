/*
 * Shows the map position of the camera's centre as it moves, with buttons for zoom and lightning.
 * BindUIEvent subscribes OnWorldViewChange to the camera and OnRemove must take it off again.
 */
namespace Client;

/// <summary>A developer's panel over the map: where the camera is, a way down to the city's zoom, and a burst of lightning.</summary>
public sealed class WorldPanelMediator(SceneObject go) : WindowMediator<WorldPanelView>(go)
{
    private const float HomeDxf = 250, ZoomTime = 1000, FlashFade = 0.2f;

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    public override void OnRemove()
    {
        base.OnRemove();
        // Goes past World, which assumes an instance, because the camera may already be gone here.
        WorldMainCamera.Instance?.RemoveViewChange(OnWorldViewChange);
    }

    protected override void BindUIEvent()
    {
        view.m_m_btn_home_GameButton.OnClick(() => World.SetCameraDxf(HomeDxf, ZoomTime));
        view.m_m_btn_test1_GameButton.OnClick(Thunder);
        World.AddViewChange(OnWorldViewChange);
        // Fills the label before the camera first moves; the handler ignores dxf, so 0 will do.
        OnWorldViewChange(World.viewCenter.X, World.viewCenter.Y, 0);
    }

    private void OnWorldViewChange(float x, float y, float dxf) =>
        view.m_m_WorldPos_LanguageText.text = $"X:{PosHelper.ClientUnitToClientPos(x)}Y:{PosHelper.ClientUnitToClientPos(y)}";

    private void Thunder()
    {
        for (var flashes = Dice.Range(3, 6); flashes > 0; flashes--)
        {
            // Each flash draws its own delay, so they are not evenly spaced and may overlap.
            After(Dice.Range(0, 2f),
                () => DayNightManager.Instance?.UpdateThunderLighting(Color.White, Color.White, Dice.Range(0.1f, 2), FlashFade, FlashFade));
        }
    }
}
