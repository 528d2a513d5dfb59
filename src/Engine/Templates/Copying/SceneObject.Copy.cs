namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies this template or live object with all below it, as the last child of a parent or as a root. The copy keeps the local
    /// values and the active flag; its created hooks have run when the call returns.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null)
    {
        var copy = Copier.CopyDormant(this, Name + "(Clone)");
        copy.Wake(parent);
        return copy;
    }

    internal void TakeOwnValues(SceneObject source)
    {
        Tag = source.Tag;
        Layer = source.Layer;
        IsMissingAsset = source.IsMissingAsset;
        _activeSelf = source._activeSelf;
        _place.Position = source.LocalPosition;
        _localRotation = source._localRotation;
        _localAngles = source._localAngles;
        _localScale = source._localScale;
    }
}

/// <summary>Copies an object by one of its components.</summary>
public static class ComponentCopies
{
    /// <summary>Copies the component's object and gives the component's twin in the copy.</summary>
    public static T CopyObject<T>(this T component, SceneObject? parent = null) where T : Component
    {
        var copy = Copier.CopyDormant(component.Object, component.Object.Name + "(Clone)");
        var twin = (T)copy.Components[Array.IndexOf(component.Object.Components.ToArray(), component)];
        copy.Wake(parent);
        return twin;
    }
}
