/*
 * SetGMCommand fills the panel and remembers the command, and a click on the button sends it with
 * the typed text put in. The reply does not arrive here: UI_Win_GMMediator listens for it and
 * passes the verdict to SetResult.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Shows one command, takes its parameter, sends it, and shows the verdict for two seconds.</summary>
public partial class UI_Item_GM_SubView
{
    private const double ResultSeconds = 2;

    private GMCommand? m_command;
    private Timer? m_resultTimer;

    /// <summary>What has been typed stays, for whichever command is shown.</summary>
    public void SetGMCommand(GMCommand command)
    {
        m_command = command;
        m_lbl_gm_name_LanguageText.text = command.Name;
        m_lbl_gm_des_LanguageText.text = command.Des;
        m_lbl_gm_param_LanguageText.text = command.Param;
        m_ipt_param_GameInput.SetVisible(!string.IsNullOrWhiteSpace(command.Des));
        LayoutPass.RebuildNow(m_pl_des_VerticalLayoutGroup.Object.Rect());
        LayoutPass.RebuildNow(m_pl_content_HorizontalLayoutGroup.Object.Rect());
    }

    public void SetResult(bool succeeded)
    {
        m_lbl_result_LanguageText.SetVisible(true);
        m_lbl_result_LanguageText.Color = succeeded ? Color.Green : Color.Red;
        m_lbl_result_LanguageText.text = succeeded ? "PM命令执行成功！" : "PM命令执行失败！";
        // A second verdict after 1.5 seconds would otherwise be hidden by the first one's timer
        // half a second later.
        m_resultTimer?.Cancel();
        m_resultTimer = Timer.Start(ResultSeconds, () => m_lbl_result_LanguageText.SetVisible(false), owner: gameObject);
    }

    protected override void BindEvent()
    {
        m_lbl_result_LanguageText.SetVisible(false);
        m_UI_Model_Yellow.OnClick(SendCommand);
    }

    private void SendCommand()
    {
        var typed = m_ipt_param_GameInput.text;
        // Nothing is sent before a command is set, or while one that names a parameter has a blank
        // field.
        if (m_command != null && (string.IsNullOrWhiteSpace(m_command.Param) || !string.IsNullOrWhiteSpace(typed)))
            Send(new MsgCL2GSPMCommandRequest { Command = string.Format(m_command.Commond, typed) });
    }
}
