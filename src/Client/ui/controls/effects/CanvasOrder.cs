using Engine.UI;

namespace Client;

/// <summary>Sorts renderers that stand in a window among its widgets.</summary>
internal static class CanvasOrder
{
    /// <summary>The order with which the widgets at an object are drawn; null outside any canvas.</summary>
    public static int? At(SceneObject? sceneObject) => Canvas.Above(sceneObject) switch
    {
        null => null,
        { OverrideSorting: false, IsRoot: false } inner => At(inner.Object.Parent),
        var canvas => canvas.SortingOrder,
    };

    /// <summary>Has the renderers of a kind, at and below an object, drawn just above its canvas.</summary>
    public static void Lift<T>(SceneObject root, bool includeInactive) where T : Renderer
    {
        if (At(root) is not { } order)
            return;

        foreach (var renderer in root.GetAllInChildren<T>(includeInactive))
            renderer.SortingOrder = order + 1;
    }
}
