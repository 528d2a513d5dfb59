namespace Client;

/// <summary>The base of the generated views: a window's view loads its template, a row's view is bound to an existing object.</summary>
public partial class GameView
{
    /// <summary>What the window was opened with.</summary>
    public object? data;

    /// <summary>The record that has opened the window; null for a row.</summary>
    public UIInfo? info;

    public ViewBinder vb = null!;
    public SceneObject gameObject = null!;
    public bool isDestroyed;

    public GameView()
    {
    }

    public GameView(SceneObject go) => vb = go.GetOrAdd<ViewBinder>();

    /// <summary>The component of the child at the path. A missing child is logged; a missing component is not.</summary>
    public static T? FindUI<T>(SceneObject root, string path) where T : class
    {
        if (root.Find(path) is { } child)
            return child.Get<T>();

        Log.Info($"can't not find {path}");
        return null;
    }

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

    /// <summary>Tears the view down. A template that arrives afterwards is destroyed at once.</summary>
    public void OnDestroyBase()
    {
        isDestroyed = true;
        if (vb != null)
            OnDestroy();
    }

    /// <summary>Connects the binder to the window's mediator and registers that with the facade.</summary>
    protected void StartMediator(GameMediator mediator)
    {
        vb.openAniEndCallback = mediator.OpenAniEnd;
        vb.onWinFocusCallback = mediator.WinFocus;
        vb.onWinCloseCallback = mediator.WinClose;
        vb.onPrewarmCallback = mediator.PrewarmComplete;
        vb.onMenuBackCallback = mediator.onMenuBackCallback;
        vb.closeAniStartCallback = mediator.CloseAniStart;
        AppFacade.GetInstance().RegisterMediator(mediator);
        if (!mediator.IsOpenUpdate || isDestroyed)
            return;

        vb.fixedUpdateCallback = mediator.FixedUpdate;
        vb.lateUpdateCallback = mediator.LateUpdate;
        vb.updateCallback = mediator.Update;
    }
}
