namespace Client;

/// <summary>Gets or attaches the view that belongs to a scene object.</summary>
public static class MonoHelper
{
    /// <summary>Null if the object has no view, or one of another class.</summary>
    public static V? GetHotFixViewComponent<V>(SceneObject go) where V : GameView => go.GetHotFixViewComponent() as V;

    public static V AddHotFixViewComponent<V>(SceneObject go) where V : GameView, new() => go.AddHotFixViewComponent(new V());

    /// <summary>A view of another class is replaced.</summary>
    public static V GetOrAddHotFixViewComponent<V>(SceneObject go) where V : GameView, new() =>
        GetHotFixViewComponent<V>(go) ?? AddHotFixViewComponent<V>(go);

    /// <summary>The views of the direct children, attached where they have none.</summary>
    public static V[] GetHotFixViewComponentsInChildren<V>(SceneObject go) where V : GameView, new() =>
        Array.ConvertAll(go.ChildSpan.ToArray(), GetOrAddHotFixViewComponent<V>);
}
