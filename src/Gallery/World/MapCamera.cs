/*
 * Describes the view by a ground point and a distance, and derives the camera's position from
 * them. Dragging and pinching both end in Show, the only place that changes the view and keeps it
 * within bounds. Hold turns "this ground belongs under that pointer" into a new centre, and Pinch
 * zooms first and then holds.
 */
namespace Gallery;

/// <summary>
/// Keeps a tilted camera over the ground. Dragging holds the ground under the pointer; a pinch, which the wheel makes, zooms.
/// </summary>
public sealed class MapCamera : Component
{
    public const float Tilt = 45;
    public const float Nearest = 20;
    public const float Farthest = 520;

    private static readonly Plane s_ground = new(Vector3.UnitY, 0);

    private Camera _camera = null!;
    private Vector3 _grabbed;

    /// <summary>The point on the ground in the middle of the picture.</summary>
    public Vector3 Center { get; private set; }

    public float Distance { get; private set; }

    public void Show(Vector3 center, float distance)
    {
        var reach = new Vector3(Landscape.Reach, 0, Landscape.Reach);
        // The bounds have 0 for Y, which also presses the centre onto the ground.
        Center = Vector3.Clamp(center, -reach, reach);
        Distance = Math.Clamp(distance, Nearest, Farthest);
        // Uses the object's direction, so the tilt must be set before.
        Object.Position = Center - Object.Forward * Distance;
    }

    protected override void OnCreate()
    {
        _camera = Object.GetOrAdd<Camera>();
        Object.Angles = new Vector3(Tilt, 0, 0);
    }

    protected override void OnUpdate()
    {
        if (Input.PointerPressed)
            _grabbed = GroundAt(Input.PointerPosition);
        else if (Input.PointerHeld)
            Hold(_grabbed, Input.PointerPosition);
        else if (Input.TouchCount == 2)
            Pinch(Input.GetTouch(0), Input.GetTouch(1));
    }

    private void Pinch(Touch first, Touch second)
    {
        var middle = (first.Position + second.Position) / 2;
        var ground = GroundAt(middle);
        var before = Vector2.Distance(first.Position - first.Delta, second.Position - second.Delta);
        // Fingers that move from 100 to 200 apart halve the distance.
        Show(Center, Distance * before / Vector2.Distance(first.Position, second.Position));
        // Zooming has shifted the ground under the fingers, so it is pulled back.
        Hold(ground, middle);
    }

    /// <summary>
    /// If ground at X = 10 was grabbed and X = 7 is now under the pointer, the centre moves by 3.
    /// </summary>
    private void Hold(Vector3 ground, Vector2 screenPoint) => Show(Center + ground - GroundAt(screenPoint), Distance);

    private Vector3 GroundAt(Vector2 screenPoint)
    {
        var ray = _camera.ScreenPointToRay(Vector2.Clamp(screenPoint, Vector2.Zero, Screen.Size));
        // A ray that misses the ground falls back to the centre.
        return ray.Hits(s_ground, out var distance) ? ray.GetPoint(distance) : Center;
    }
}
