/*
 * Casts a ray through the screen point and reports which scene object was pressed, tapped or
 * released. A press remembers the collider that stands highest, and the release looks for that
 * same collider among its hits to tell a tap from a release elsewhere. Both do nothing while the
 * UI is touched or there is no main camera.
 */
namespace Client;

// Presses and releases on scene objects. An object is known by the name of its collider's parent.
public sealed partial class InputManager
{
    private const string ColliderLayer = "RaycastCollider";

    private string m_touch3DGameobjectId = "";
    private Handle? m_touch3DCollider;
    private SceneTouchHandler? m_onTouchBegan3DCheckAction;
    private SceneTouchHandler? m_on3DCheckAction;
    private SceneTouchHandler? m_onTouchEnded3DCheckAction;
    private SceneTouchHandler? m_onTouch3DReleaseOutside;

    /// <summary>
    /// Replaces all four handlers at once; a null switches that event off.
    /// </summary>
    public void SetTouch3DEvent(
        SceneTouchHandler? began, SceneTouchHandler? check, SceneTouchHandler? ended, SceneTouchHandler? releaseOutside)
    {
        m_onTouchBegan3DCheckAction = began;
        m_on3DCheckAction = check;
        m_onTouchEnded3DCheckAction = ended;
        m_onTouch3DReleaseOutside = releaseOutside;
    }

    public List<RayHit> RayCashHit3D(int x, int y, out int index)
    {
        var hits = Camera.Main is { } camera
            ? Picking.RaycastAll(camera.ScreenPointToRay(new Vector2(x, y)), Layers.Mask(ColliderLayer))
            : [];
        index = -1;
        for (var i = 0; i < hits.Count; i++)
        {
            // Compares the positions of the objects, not the points hit. On a tie the first stays:
            // heights 1, 4, 4 give index 1.
            if (index < 0 || hits[i].Object.Position.Y > hits[index].Object.Position.Y)
                index = i;
        }

        return hits;
    }

    private void CheckSceneAtPress(int x, int y)
    {
        if (IsTouchedUI() || Camera.Main == null)
            return;

        var hits = RayCashHit3D(x, y, out var index);
        ForgetPressedObject();
        if (index < 0)
        {
            // Empty names tell the handler that the press met no scene object.
            m_onTouchBegan3DCheckAction?.Invoke(x, y, "", "");
        }
        else if (hits[index] is { Parent: { } parent, Object: var collider })
        {
            m_touch3DGameobjectId = parent.Name;
            m_touch3DCollider = new Handle(collider);
            m_onTouchBegan3DCheckAction?.Invoke(x, y, parent.Name, collider.Name);
        }
    }

    private void CheckSceneAtRelease(int x, int y)
    {
        if (IsTouchedUI() || Camera.Main == null)
            return;

        // Copied first, because the fields are cleared before any handler runs.
        var (pressed, pressedId) = (m_touch3DCollider, m_touch3DGameobjectId);
        ForgetPressedObject();
        var lastId = "";
        foreach (var hit in RayCashHit3D(x, y, out _).Where(hit => hit.Parent != null))
        {
            lastId = hit.Parent!.Name;
            // Every hit is tried, so a tap counts even if another object now stands higher.
            // Without a remembered press nothing matches.
            if (hit.Object != pressed?.Target)
                continue;

            m_on3DCheckAction?.Invoke(x, y, lastId, hit.Object.Name);
            m_onTouchEnded3DCheckAction?.Invoke(x, y, lastId, hit.Object.Name);
            return;
        }

        if (pressed != null)
            m_onTouch3DReleaseOutside?.Invoke(x, y, pressedId, "");
        // Reached when no hit was the pressed collider. It names the parent of the last hit that
        // has one, or "" if there was none, and follows the release-outside event.
        m_onTouchEnded3DCheckAction?.Invoke(x, y, lastId, "");
    }

    private void ForgetPressedObject() => (m_touch3DGameobjectId, m_touch3DCollider) = ("", null);
}
