/*
 * Shows the failed level's task under a title chosen by the result, then offers two ways out: a
 * retry, or an exit through GoBack, which the button and the menu's back share. Both send their
 * notification through AfterClosing.
 */
namespace Client;

/// <summary>A lost battle of the expedition: try again, or go back to the road.</summary>
public sealed class UI_IF_ExpeditionFightFailMediator(SceneObject go) : WindowMediator<UI_IF_ExpeditionFightFailView>(go)
{
    private const int TimeIsUp = 805024, Beaten = 805027;

    public override bool onMenuBackCallback()
    {
        GoBack();
        return true;
    }

    protected override void InitData()
    {
        var data = OpenData<ExpeditionFightFailViewData>();
        view.m_UI_Item_ExpeditionFightTask.Show(data.ExpeditionCfg);
        view.m_lbl_title_LanguageText.Set(data.Result == ExpeditionFightResult.TimeoutFail ? TimeIsUp : Beaten);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_back.OnClick(GoBack);
        view.m_btn_try.OnClick(AfterClosing(() => Notify(CmdConstant.RetryExpedtionFight)));
    }

    /// <summary>
    /// AfterClosing returns an action, which the try button takes as its handler, so the trailing
    /// call is what runs it here.
    /// </summary>
    private void GoBack() => AfterClosing(() => Notify(CmdConstant.ExitExpeditionMap))();
}
