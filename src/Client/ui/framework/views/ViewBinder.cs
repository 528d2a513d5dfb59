namespace Client;

/// <summary>Ties the root object of a window or row to its view.</summary>
public partial class ViewBinder : Component
{
    /// <summary>The view attached with <see cref="SceneObjectExtension.AddHotFixViewComponent"/>; window views are not stored here.</summary>
    public GameView? View { get; set; }

    /// <summary>The object's binder, added if need be, and enabled.</summary>
    public static ViewBinder Create(SceneObject go)
    {
        var binder = go.GetOrAdd<ViewBinder>();
        binder.Enabled = true;
        return binder;
    }
}
