namespace Client;

/// <summary>What the player's hand does to the world camera.</summary>
[Flags]
public enum CameraGesture
{
    Click = 1,
    Drag = 2,
    Zoom = 4,
    All = Click | Drag | Zoom,
}
