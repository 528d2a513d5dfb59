namespace Client;

/// <summary>The rules of an event, which the opener passes as a text.</summary>
public sealed class UI_Win_EventTypeStartServerMediator(SceneObject go) : WindowMediator<UI_Win_EventTypeStartServerView>(go)
{
    protected override void InitData()
    {
        if (view.data is string rules)
            view.m_lbl_eventDesc_LanguageText.text = rules;
    }
}
