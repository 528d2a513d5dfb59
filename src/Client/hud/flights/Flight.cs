using Engine.UI;

namespace Client;

/// <summary>What all flights to a counter or button begin with.</summary>
internal static class Flight
{
    public static SceneObject TipLayer => CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object;

    public static MainInterfaceView? MainScreen => FindMediator<MainInterfaceMediator>()?.view;

    /// <summary>With the usual burst and approach.</summary>
    public static ItemFlyAniGroup NewFlight(Action? done) => ItemFlyAniGroup.Register()
        .SetAniTime(Data.Config.flyingTimePhase1 / 1000f, Data.Config.flyingTimePhase2 / 1000f)
        .SetAniDoneCallBack(done);

    public static Vector3 OnCanvas(Vector2 point) => new(point, 0);

    /// <summary>Makes an object fit to fly: placed from the canvas's middle, and no obstacle to taps.</summary>
    public static SceneObject TakeOff(SceneObject flyer)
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
