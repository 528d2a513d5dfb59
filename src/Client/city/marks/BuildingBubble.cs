namespace Client;

/// <summary>A bubble of which there is one at most, over whichever building it is told.</summary>
/// <param name="asset">Its template.</param>
/// <param name="height">How far above its target it stands, in canvas units.</param>
/// <param name="fill">Runs whenever a new one has loaded.</param>
/// <param name="farthest">The zoom up to which it is shown.</param>
public sealed class BuildingBubble<TView>(string asset, float height, Action<TView> fill, float farthest = HUDUI.CityDxf)
    where TView : GameView
{
    /// <summary>Null while none is shown or loading.</summary>
    public HUDUI? Hud { get => field is { bDispose: false } ? field : null; private set; }

    /// <summary>One that is there already stays; without a target it goes.</summary>
    public void ShowOver(SceneObject? target)
    {
        if (Hud?.StaysOver(target) ?? target == null)
            return;

        Hide();
        if (target != null)
        {
            Hud = HUDUI.Register(asset, typeof(TView), HUDLayer.city_top, target).SetCameraLodDist(0, farthest)
                .SetScaleAutoAnchor(true).SetPosOffset(new Vector2(0, height)).SetInitCallback(hud => fill((TView)hud.gameView!)).Show();
        }
    }

    public void Hide() => Hud?.Close();
}
