/*
 * Turns a press and the release that follows into callbacks carrying the names of what was hit.
 * OnPress remembers the topmost collider, and OnRelease looks for it among the hits under the
 * release point to tell a tap from a release elsewhere. Both do nothing while the UI test succeeds
 * or no main camera exists, so a remembered press then stays until the next press or release that
 * gets through.
 */
namespace Client;

/// <summary>Presses and releases on scene objects. An object is known by the name of its collider's parent.</summary>
internal sealed class SceneTouches(PointerOverUI ui)
{
    private const string ColliderLayer = "RaycastCollider";

    private string m_pressedName = "";
    private Handle? m_pressed;
    private SceneTouchHandler? m_began;
    private SceneTouchHandler? m_tapped;
    private SceneTouchHandler? m_ended;
    private SceneTouchHandler? m_releasedOutside;

    /// <summary>
    /// Replaces all four callbacks at once; null silences one. The check callback fires when a
    /// release hits the pressed collider, just before the ended one.
    /// </summary>
    public void Listen(
        SceneTouchHandler? began, SceneTouchHandler? check, SceneTouchHandler? ended, SceneTouchHandler? releaseOutside)
    {
        (m_began, m_tapped, m_ended, m_releasedOutside) = (began, check, ended, releaseOutside);
    }

    public static List<RayHit> HitsAt(int x, int y, out int index)
    {
        var hits = Camera.Main is { } camera
            ? Picking.RaycastAll(camera.ScreenPointToRay(new Vector2(x, y)), Layers.Mask(ColliderLayer))
            : [];
        // Stays -1 without hits. On equal heights the earlier hit wins: heights 2, 5, 5 give index
        // 1.
        index = -1;
        for (var i = 0; i < hits.Count; i++)
        {
            if (index < 0 || hits[i].Object.Position.Y > hits[index].Object.Position.Y)
                index = i;
        }

        return hits;
    }

    public void OnPress(int x, int y)
    {
        if (ui.Test() || Camera.Main == null)
            return;

        var hits = HitsAt(x, y, out var index);
        ForgetPressedObject();
        if (index < 0)
        {
            m_began?.Invoke(x, y, "", "");
        }
        else if (hits[index] is { Parent: { } parent, Object: var collider })
        {
            m_pressedName = parent.Name;
            m_pressed = new Handle(collider);
            m_began?.Invoke(x, y, parent.Name, collider.Name);
        }
    }

    public void OnRelease(int x, int y)
    {
        if (ui.Test() || Camera.Main == null)
            return;

        // Copied first, because the pressed state is cleared before any callback runs.
        var (pressed, pressedId) = (m_pressed, m_pressedName);
        ForgetPressedObject();
        var lastId = "";
        foreach (var hit in HitsAt(x, y, out _).Where(hit => hit.Parent != null))
        {
            lastId = hit.Parent!.Name;
            if (hit.Object != pressed?.Target)
                continue;

            m_tapped?.Invoke(x, y, lastId, hit.Object.Name);
            m_ended?.Invoke(x, y, lastId, hit.Object.Name);
            return;
        }

        if (pressed != null)
            m_releasedOutside?.Invoke(x, y, pressedId, "");
        m_ended?.Invoke(x, y, lastId, "");
    }

    private void ForgetPressedObject() => (m_pressedName, m_pressed) = ("", null);
}
