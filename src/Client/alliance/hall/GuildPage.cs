namespace Client;

/// <summary>A page of the alliance's hall. Its template loads when the page is first chosen, and stays as long as the window.</summary>
internal abstract class GuildPage
{
    private bool m_isAsked;

    public abstract int TitleText { get; }

    /// <summary>Null until it has loaded.</summary>
    public SceneObject? Object { get; private set; }

    protected static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected abstract string Template { get; }

    /// <param name="window">Whose page it is.</param>
    /// <param name="loaded">Gets the page, at once if it is there already.</param>
    public void Load(SceneObject window, Action<SceneObject> loaded)
    {
        if (Object != null)
            loaded(Object);
        else if (!m_isAsked)
            CoreUtils.assetService.Instantiate(Template, page => Enter(window, page, loaded));
        m_isAsked = true;
    }

    /// <summary>Draws everything anew, once the page is there.</summary>
    public void Redraw()
    {
        if (Object != null)
            Draw();
    }

    /// <summary>The player has come to this page: the place to ask the server for what it shows.</summary>
    public virtual void OnShown()
    {
    }

    protected abstract void Bind(SceneObject page);

    protected abstract void Draw();

    private void Enter(SceneObject window, SceneObject page, Action<SceneObject> loaded)
    {
        if (window.IsMissing())
        {
            CoreUtils.assetService.Destroy(page);
            return;
        }

        page.SetParent(window, false);
        Object = page;
        Bind(page);
        Draw();
        loaded(page);
    }
}
