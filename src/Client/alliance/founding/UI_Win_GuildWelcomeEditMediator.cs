/*
 * Fills the input with the alliance's welcome mail, or with a default text if none is written, and
 * sends the input on confirming if it was changed. m_preData keeps the text as filled in: it
 * decides both whether there is anything to send and whether a late reply may still replace the
 * input.
 */
using Protomsg;

namespace Client;

/// <summary>Edits the mail that greets new members of the alliance.</summary>
public sealed class UI_Win_GuildWelcomeEditMediator(SceneObject go) : WindowMediator<UI_Win_GuildWelcomeEditView>(go)
{
    private const int LengthText = 181104;
    private const int DefaultMail = 300000;

    private string m_preData = "";

    // Another officer may have changed it; what the player has begun to type stays.
    protected override void Listen() => On<MsgGS2CLGetWelcomeMailReply>(reply =>
    {
        if (reply.ErrorCode == 0 && view.m_ipt_inputField_GameInput.text == m_preData)
            Show(reply.Content);
    });

    protected override void BindUIData()
    {
        view.m_ipt_inputField_GameInput.characterLimit = AllianceRules.LongestWelcome;
        Show(Proxy<AllianceProxy>().WelComeMail);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_btn_sure.OnClick(OnOK);
        view.m_ipt_inputField_GameInput.onValueChanged.AddListener(OnTextChange);
    }

    private void Show(string written)
    {
        view.m_ipt_inputField_GameInput.text = written.Length > 0 ? written
            : Data.Find<MailDefine>(DefaultMail) is { } mail ? Text(mail.l_mesID)
            : "";
        // Read back from the input, so that later comparisons use the text it really holds. This
        // covers the default mail too: confirming it unchanged closes the window and sends
        // nothing.
        m_preData = view.m_ipt_inputField_GameInput.text;
        OnTextChange(m_preData);
    }

    private void OnTextChange(string text) =>
        view.m_lbl_wordsCount_LanguageText.Set(LengthText, text.Length, AllianceRules.LongestWelcome);

    private void OnOK()
    {
        var text = view.m_ipt_inputField_GameInput.text;
        if (text == m_preData)
            Close();
        else
            RequestAndClose<MsgGS2CLUpdateWelcomeMailReply>(() => Proxy<AllianceProxy>().SendUpdateGuildWelcomeMailRequest(text));
    }
}
