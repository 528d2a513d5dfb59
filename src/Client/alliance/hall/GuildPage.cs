namespace Client;

/// <summary>A page of the alliance's hall. Its template loads when the page is first chosen, and stays as long as the window.</summary>
internal abstract class GuildPage
{
    private SceneObject? m_object;
    private bool m_isChosen;
    private bool m_isAsked;

    public abstract int TitleText { get; }

    protected static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected abstract string Template { get; }

    public void Choose(SceneObject window)
    {
        m_isChosen = true;
        if (m_object != null)
        {
            m_object.SetActive(true);
            OnShown();
            return;
        }

        if (m_isAsked)
            return;

        m_isAsked = true;
        CoreUtils.assetService.Instantiate(Template, page => Enter(window, page));
    }

    public void Leave()
    {
        m_isChosen = false;
        m_object?.SetActive(false);
    }

    /// <summary>Draws everything anew, once the page is there.</summary>
    public void Redraw()
    {
        if (m_object != null)
            Draw();
    }

    protected abstract void Bind(SceneObject page);

    protected abstract void Draw();

    /// <summary>The player has come to this page: the place to ask the server for what it shows.</summary>
    protected virtual void OnShown()
    {
    }

    private void Enter(SceneObject window, SceneObject page)
    {
        if (window.IsMissing())
        {
            CoreUtils.assetService.Destroy(page);
            return;
        }

        page.SetParent(window, false);
        m_object = page;
        Bind(page);
        Draw();
        page.SetActive(m_isChosen);
        if (m_isChosen)
            OnShown();
    }
}
