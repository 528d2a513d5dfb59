namespace Client;

/// <summary>Calls to battle, which begins when the banner goes.</summary>
public sealed class UI_IF_ExpeditionFightReadyMediator(SceneObject go) : WindowMediator<UI_IF_ExpeditionFightReadyView>(go)
{
    private const double Seconds = 2;

    public override void WinClose() => Notify(CmdConstant.ExpeditionReadyAniEnd);

    protected override void BindUIData() => After(Seconds, Close);
}
