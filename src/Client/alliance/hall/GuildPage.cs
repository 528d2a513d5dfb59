namespace Client;

/// <summary>A page of the alliance's hall. Its template loads when the page is first chosen, and stays as long as the window.</summary>
internal abstract class GuildPage
{
    private SceneObject? m_object;
    private bool m_isChosen;
    private bool m_isAsked;
    private Action? m_shown;

    public abstract int TitleText { get; }

    protected static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected abstract string Template { get; }

    /// <param name="window">Whose page it is.</param>
    /// <param name="shown">Runs when the page can be seen.</param>
    public void Choose(SceneObject window, Action shown)
    {
        m_isChosen = true;
        m_shown = shown;
        if (m_object != null)
        {
            Show(m_object);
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
        if (m_isChosen)
            Show(page);
        else
            page.SetActive(false);
    }

    private void Show(SceneObject page)
    {
        page.SetActive(true);
        OnShown();
        page.ShowFilled(m_shown!);
    }
}
