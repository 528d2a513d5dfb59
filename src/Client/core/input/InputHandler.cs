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

    /// <summary>The newest window.</summary>
    public object? StandsFor => CoreUtils.uiManager?.Newest;

    /// <summary>On a march it selects all. Before the login there is no map.</summary>
    public bool TakesDoubleClick(Vector2 point) =>
        FindMediator<GlobalViewLevelMediator>() != null && MapPicking.At(point, isDragMoveOn: false).IsMarch;

    public void OnPointerDown(PointerEvent e) => InputManager.IsBgActived = true;

    public void OnPointerUp(PointerEvent e) => InputManager.IsBgActived = true;

    protected override void OnCreate() => Instance = this;
}
