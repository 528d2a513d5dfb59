using Engine.UI;

namespace Client;

/// <summary>
/// Holds back what would put something else under the player's pointer: the change waits until the pointer has left the object. So every
/// tap hits what the player sees, however quick or slow he is.
/// </summary>
public sealed class PointerRest : Component
{
    [NotCopied]
    private Action? m_left;

    public static bool IsOn(SceneObject area) =>
        area.ActiveInHierarchy && area.Rect()?.ContainsScreenPoint(Input.PointerPosition) == true;

    /// <summary>Replaces what waited here; null calls it off.</summary>
    public static void WhenLeft(SceneObject area, Action? change)
    {
        if (change != null)
            area.GetOrAdd<PointerRest>().m_left = change;
        else
            area.Get<PointerRest>()?.m_left = null;
    }

    protected override void OnUpdate()
    {
        if (m_left is not { } left || IsOn(Object))
            return;

        m_left = null;
        left();
    }
}
