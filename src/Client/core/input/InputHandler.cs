using Engine.UI;

namespace Client;

/// <summary>The catcher behind all windows. What reaches it is a touch on the background, and it marks the frame so.</summary>
public sealed class InputHandler : Component, IBackgroundCatcher, IPressTarget, IReleaseTarget
{
    public static InputHandler? Instance
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>On a march it selects all. There is no map without a login.</summary>
    public bool TakesDoubleClick(Vector2 point) => FindProxy<TinyHudProxy>() != null && MapPicking.At(point, isDragMoveOn: false).IsMarch;

    public void OnPointerDown(PointerEvent e) => InputManager.IsBgActived = true;

    public void OnPointerUp(PointerEvent e) => InputManager.IsBgActived = true;

    protected override void OnCreate() => Instance = this;
}
