namespace Engine.UI;

/// <summary>The toolkit's view of scene objects.</summary>
public static class UIObjects
{
    /// <summary>The object's layout rectangle, if it has one.</summary>
    public static RectTransform? Rect(this SceneObject sceneObject)
    {
        foreach (var component in sceneObject.Components)
        {
            if (component is RectTransform rect)
                return rect;
        }
        return null;
    }

    /// <summary>Goes by the component's own switch, so that hidden trees and templates can be laid out.</summary>
    internal static T? FindEnabled<T>(this SceneObject sceneObject) where T : class
    {
        foreach (var component in sceneObject.Components)
        {
            if (component is T match && component.Enabled)
                return match;
        }
        return null;
    }

    internal static void TellAncestryChanged(this SceneObject sceneObject)
    {
        foreach (var component in sceneObject.Components)
        {
            if (component is UIComponent { IsRunning: true } listener)
                listener.OnAncestryChanged();
        }
        foreach (var child in sceneObject.ChildSpan)
        {
            if (child.Active)
                child.TellAncestryChanged();
        }
    }
}
