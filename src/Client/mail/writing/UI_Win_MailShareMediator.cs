namespace Client;

/// <summary>Shows a battle report alone. What is shared goes through the chat's own window, so only the samples open this one.</summary>
public sealed class UI_Win_MailShareMediator(SceneObject go) : WindowMediator<UI_Win_MailShareView>(go)
{
    protected override void BindUIData()
    {
        var mail = OpenData<EmailInfo>();
        if (MailTexts.KindOf(mail) is { } kind)
            view.m_UI_Item_MailFightReport.Refresh(kind, mail, isProcessGuide: false);
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type4.m_btn_close_GameButton.OnClick(Close);
}
