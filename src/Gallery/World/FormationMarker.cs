/*
 * Follows taps and keeps ring and route on the chosen formation. Input is read in the update,
 * while the late update copies the formation's position and goal.
 */
namespace Gallery;

/// <summary>A ring under the formation that was tapped last, and the way that lies ahead of it.</summary>
internal sealed class FormationMarker(Camera camera, LineRenderer route) : Component
{
    private const float TapLimit = 5;

    private Vector2 _pressedAt;

    public MarchingFormation? Chosen { get; set; }

    protected override void OnUpdate()
    {
        if (Input.PointerPressed)
            _pressedAt = Input.PointerPosition;

        // A press that travels more than TapLimit is a drag, which moves the map instead.
        var tapped = Input.PointerReleased && Vector2.Distance(_pressedAt, Input.PointerPosition) <= TapLimit;
        if (tapped && Picking.Raycast(camera.ScreenPointToRay(Input.PointerPosition), out var hit))
            Chosen = hit.Object.Get<MarchingFormation>();
    }

    protected override void OnLateUpdate()
    {
        if (Chosen.IsMissing())
            return;

        Object.Position = Chosen.Object.Position;
        route.SetPoints(Chosen.Object.Position, Chosen.Goal);
    }
}
