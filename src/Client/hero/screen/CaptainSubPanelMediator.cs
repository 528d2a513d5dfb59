namespace Client;

/// <summary>A window over the hero screen. The back key works on it only while the screen's camera rests.</summary>
/// <param name="go">The window.</param>
/// <param name="visibility">The notification by which the screen makes room for it.</param>
public abstract class CaptainSubPanelMediator<TView>(SceneObject go, Note<bool> visibility) : WindowMediator<TView>(go) where TView : GameView
{
    protected abstract GameButton BackButton { get; }

    public override void OpenAniEnd() => BackButton.SetVisible(true);

    public override bool onMenuBackCallback()
    {
        Close();
        return true;
    }

    public override void CloseAniStart()
    {
        base.CloseAniStart();
        BackButton.SetVisible(false);
        Notify(visibility, false);
    }

    /// <summary>A close by force plays no clip, so the screen is told here too.</summary>
    public override void WinClose()
    {
        view.info?.CanAndroidBack = false;
        Notify(visibility, false);
    }

    protected override void Listen() => On(CmdConstant.CaptainCanAndroidBack, isAllowed => view.info?.CanAndroidBack = isAllowed);

    protected override void BindUIEvent()
    {
        BackButton.SetVisible(false);
        BackButton.OnClick(Close);
    }
}
