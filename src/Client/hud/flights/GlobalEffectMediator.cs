using Engine.UI;

namespace Client;

/// <summary>
/// Flies gains to where they are counted. The counters wait for the flights, so that a number changes when its icons land.
/// </summary>
public sealed partial class GlobalEffectMediator : GameMediator
{
    /// <summary>The flights that are under way.</summary>
    public static int IsPlayingPowerUpEffect, IsPlayingFoodEffect, IsPlayingWoodEffect, IsPlayingStoneEffect, IsPlayingGoldEffect,
        IsPlayingDenarEffect, IsPlayingConquerorMedalEffect;

    /// <summary>
    /// A gain comes a little before the reply that lets it fly. So long a counter waits before it looks whether something flies to it.
    /// </summary>
    public const double TakeOffSeconds = 0.15;

    private const string ActionPointIcon = "UE_ResFly_ActionPoint", VipPointIcon = "UE_ResFly_VipPoint";

    private Dictionary<string, SceneObject> m_icons = [];
    private UI_Item_PlayerResources_SubView? m_resourceView;

    private static SceneObject TipLayer => CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object;

    private static MainInterfaceView? MainScreen => FindMediator<MainInterfaceMediator>()?.view;

    /// <summary>The bar that was made last, while it is shown; else the main screen's.</summary>
    private UI_Item_PlayerResources_SubView? Bar =>
        m_resourceView?.gameObject.OrNull() is { ActiveInHierarchy: true } ? m_resourceView : MainScreen?.m_UI_Item_PlayerResources;

    /// <summary>A point of the scene, on the canvas.</summary>
    public static Vector2 GetUIPos(Vector3 worldPos) => GetUIPosFromScreen(GetUIPosFromWorld(worldPos));

    /// <summary>A point of the scene, on the screen.</summary>
    public static Vector2 GetUIPosFromWorld(Vector3 worldPos) =>
        WorldMainCamera.Instance?.GetCamera().WorldToScreenPoint(worldPos).AsVector2() ?? default;

    /// <summary>The position of a widget, on the canvas.</summary>
    public static Vector2 GetUIPosFromUICamera(Vector3 worldPos) =>
        GetUIPosFromScreen(CoreUtils.uiManager.GetUICamera().WorldToScreenPoint(worldPos).AsVector2());

    public static Vector2 GetUIPosFromScreen(Vector2 screenPos)
    {
        var local = Vector2.Zero;
        CoreUtils.uiManager.GetCanvas().RectTransform.ScreenToLocal(screenPos, CoreUtils.uiManager.GetUICamera(), ref local);
        return local;
    }

    /// <summary>Names the bar that currencies fly to; null for the main screen's.</summary>
    public void ResourcesHUDChange(UI_Item_PlayerResources_SubView? bar) => m_resourceView = bar;

    protected override void Listen()
    {
        OnRaw(CmdConstant.ResourcesHUDChange, notification => ResourcesHUDChange(notification.Body as UI_Item_PlayerResources_SubView));
        On(CmdConstant.OnTroopLineTip, () => AddTroopsLineTipEffect(MarchPos));
        On(CmdConstant.OnTroopLineStop, () => AddTroopsLineStopEffect(MarchPos));
    }

    protected override void InitData()
    {
        IsPlayingPowerUpEffect = IsPlayingFoodEffect = IsPlayingWoodEffect = IsPlayingStoneEffect = 0;
        IsPlayingGoldEffect = IsPlayingDenarEffect = IsPlayingConquerorMedalEffect = 0;

        var config = Data.Config;
        string[] icons =
        [
            config.flyingFoodRes, config.flyingWoodRes, config.flyingStoneRes, config.flyingGlodRes, config.flyingDenarRes,
            config.flyingMedalRes, ActionPointIcon, VipPointIcon,
        ];
        ClientUtils.PreLoadRes<SceneObject>(CoreUtils.uiManager.GetCanvas().Object, icons, loaded => m_icons = loaded);
    }

    /// <summary>A flight with the usual burst and approach.</summary>
    private static ItemFlyAniGroup NewFlight(Action? done) => ItemFlyAniGroup.Register()
        .SetAniTime(Data.Config.flyingTimePhase1 / 1000f, Data.Config.flyingTimePhase2 / 1000f)
        .SetAniDoneCallBack(done);

    private static Vector3 OnCanvas(Vector2 point) => new(point, 0);

    /// <summary>Makes an object fit to fly: placed from the canvas's middle, and no obstacle to taps.</summary>
    private static SceneObject TakeOff(SceneObject flyer)
    {
        var size = flyer.Rect()?.Size ?? default;
        flyer.SetParent(TipLayer);
        flyer.Rect()?.Set(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, size);
        flyer.Rect()?.Pivot = new Vector2(0.5f);
        flyer.GetOrAdd<CanvasGroup>().BlocksRaycasts = false;
        flyer.GetOrAdd<LayoutExemption>().Reason = "Its target may have slid off the screen";
        return flyer;
    }
}
