/*
 * Puts a town in the world and a window over it whose buttons try out camera zooms and flying
 * gains. The town is made together with the mediator; InitData then registers the flight effects,
 * hands them this window's resource bar and turns the camera to the town. Each sample button
 * passes its own rectangle to its action, so that a gain can start from the button pressed. Open
 * swaps the hub for this window and the back button swaps them again, while OnRemove undoes the
 * registration and destroys the town.
 */
using Engine.UI;

namespace Client;

/// <summary>The sample of what lies over the world: bubbles over buildings, labels on the map, and gains that fly.</summary>
public sealed class UI_Sample_TownMediator(SceneObject go) : WindowMediator<UI_Sample_TownView>(go)
{
    private const int SampleItem = 502100001, SampleBookmark = 1000;
    private const float ZoomMilliseconds = 600;

    private static readonly UIInfo s_window = new(UI_Sample_TownView.VIEW_NAME, typeof(UI_Sample_TownView), UI.s_popWin);

    private readonly GlobalEffectMediator m_flights = new();
    /// <summary>
    /// Exists from construction on, since InitData reads its position to aim the camera. OnRemove
    /// has to destroy it.
    /// </summary>
    private readonly SceneObject m_town = Assets.Instantiate("SampleTown");

    public static void Open()
    {
        SampleWindows.Hub.Close();
        s_window.Show();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        Facade.RemoveMediator(m_flights.MediatorName);
        m_town.Destroy();
    }

    public override bool onMenuBackCallback()
    {
        Close();
        SampleWindows.Hub.Show();
        return true;
    }

    protected override void InitData()
    {
        Facade.RegisterMediator(m_flights);
        m_flights.ResourcesHUDChange(view.m_UI_Item_PlayerResources);
        var bar = view.m_UI_Item_PlayerResources;
        // The amounts are random and only painted into the labels; no player's stock is read.
        foreach (var counter in new[] { bar.m_UI_Model_food, bar.m_UI_Model_wood, bar.m_UI_Model_stone, bar.m_UI_Model_gold,
            bar.m_UI_Model_gem })
            counter.m_lbl_val_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(Dice.Range(500, 90_000));

        var camera = WorldMainCamera.Instance!;
        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        camera.ViewTerrainPos(m_town.Position.X, m_town.Position.Z, WorldMainCamera.INVALID_FLOAT_VALUE);
        // The opening view passes the invalid value as its time, where the buttons pass 600
        // milliseconds.
        Zoom("city_default", WorldMainCamera.INVALID_FLOAT_VALUE);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_back_GameButton.OnClick(() => onMenuBackCallback());
        Offer(view.m_btn1, _ => Zoom("city_default", ZoomMilliseconds));
        Offer(view.m_btn2, _ => Zoom("map_tactical", ZoomMilliseconds));
        Offer(view.m_btn3, from => m_flights.FlyUICurrency((int)EnumCurrencyType.denar, 20_000, from.Object.Position));
        Offer(view.m_btn4, from => m_flights.FlyItemEffect(SampleItem, 12_345, from));
        Offer(view.m_btn5, from => m_flights.FlyPowerUpEffect(view.m_img_soldier.Object, from, Vector3.One));
        Offer(view.m_btn6, from => m_flights.FlyMarkEffect(Data.Get<MapMarkerTypeDefine>(SampleBookmark), from));
        Offer(view.m_btn7, from => m_flights.FlyHeroStarUpEffect(SampleItem, from, view.m_img_soldier));
    }

    private static void Zoom(string preset, float milliseconds) =>
        WorldMainCamera.Instance!.SetCameraDxf(WorldMainCamera.Instance.getCameraDxf(preset), milliseconds);

    /// <summary>
    /// Hands the action the button's own root, which the flights take as their starting place.
    /// </summary>
    private static void Offer(ButtonSubView button, Action<RectTransform> action) =>
        button.OnClick(() => action(button.m_root_RectTransform));
}
