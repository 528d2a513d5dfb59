namespace Client;

/// <summary>Has all trails below it drawn just above their canvas.</summary>
public class UITrailOrder : Component
{
    protected override void OnStart() => CanvasOrder.Lift<Trail>(Object, includeInactive: true);
}
