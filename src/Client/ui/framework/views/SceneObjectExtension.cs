namespace Client;

/// <summary>Attaches views to objects, such as the rows of a list.</summary>
public static class SceneObjectExtension
{
    public static T AddHotFixViewComponent<T>(this SceneObject go, T entity) where T : GameView
    {
        go.GetOrAdd<ViewBinder>().View = entity;
        entity.BindSingleUI(go);
        return entity;
    }

    public static GameView? GetHotFixViewComponent(this SceneObject go) => go.Get<ViewBinder>()?.View;
}
