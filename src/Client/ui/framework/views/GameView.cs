namespace Client;

/// <summary>The base of the generated views: a window's view loads its template, a row's view is bound to an existing object.</summary>
public partial class GameView
{
    /// <summary>What the window was opened with.</summary>
    public object? data;

    public ViewBinder vb = null!;
    public SceneObject gameObject = null!;
    public bool isDestroyed;

    public GameView()
    {
    }

    public GameView(SceneObject go) => vb = go.GetOrAdd<ViewBinder>();

    public virtual void LoadUI(Action? action)
    {
    }

    public virtual void BindUI()
    {
    }

    public virtual void BindSingleUI(SceneObject obj)
    {
    }

    public virtual void Start()
    {
    }

    public virtual void OnDestroy()
    {
    }
}
