namespace Client;

/// <summary>The base of a window's mediator, which is registered under the name of its class while the window exists.</summary>
public abstract class WindowMediator<TView> : GameMediator where TView : GameView
{
    /// <summary>Set before <see cref="GameMediator.OnRegister"/>, with its widgets bound and its data in place.</summary>
    public TView view = null!;

    protected WindowMediator(SceneObject viewComponent) : base(null, viewComponent) => MediatorName = GetType().Name;

    protected override void InitData()
    {
    }

    protected override void BindUIData()
    {
    }

    protected override void BindUIEvent()
    {
    }
}
