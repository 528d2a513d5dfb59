/*
 * Enables the dissolve button only while the typed text matches the word, then sends the request
 * and closes through RequestAndClose.
 */
using Protomsg;

namespace Client;

/// <summary>Dissolves the alliance once its leader has typed the word for it.</summary>
public sealed class UI_Win_GuildDissolutionMediator(SceneObject go) : WindowMediator<UI_Win_GuildDissolutionView>(go)
{
    private const string Word = "DELETE";
    private const int Dissolve = 2;

    /// <summary>
    /// Spaces around the word are ignored, but case counts: "delete" doesn't confirm.
    /// </summary>
    private bool IsConfirmed => view.m_ipt_mes_GameInput.text.Trim() == Word;

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_btn_cancel.OnClick(Close);
        view.m_btn_dissolution.OnOrder(OnOK);
        // Needed at the start, since the listener below runs only when the text changes.
        view.m_btn_dissolution.Enable(false);
        view.m_ipt_mes_GameInput.characterLimit = Word.Length;
        view.m_ipt_mes_GameInput.onValueChanged.AddListener(_ => view.m_btn_dissolution.Enable(IsConfirmed));
    }

    private void OnOK()
    {
        if (IsConfirmed)
            RequestAndClose<MsgGS2CLGuildDismissReply>(() => Proxy<AllianceProxy>().SendExitGuild(Dissolve));
    }
}
