namespace Client;

/// <summary>A window that can be opened in place of the alliance's hall, which comes back while it closes.</summary>
public abstract class HallStandInMediator<TView>(SceneObject go) : WindowMediator<TView>(go) where TView : GameView
{
    private bool m_hasReturned;

    public override void CloseAniStart()
    {
        base.CloseAniStart();
        ReturnToGuildMain();
    }

    /// <summary>A close by force plays no clip.</summary>
    public override void WinClose() => ReturnToGuildMain();

    /// <summary>Once: at the end of the closing clip another window may stand in already.</summary>
    private void ReturnToGuildMain()
    {
        if (!m_hasReturned)
            Proxy<AllianceProxy>().ReturnToGuildMain();
        m_hasReturned = true;
    }
}
