/*
 * Looks up the commands of the group given by the open data, makes a button for each from a hidden
 * template, and shows the chosen one in the detail panel. Replies from the server go to that same
 * panel, whichever command is showing by then.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The commands of one group, whose type the window is opened with.</summary>
public sealed class UI_Win_GMMediator(SceneObject go) : WindowMediator<UI_Win_GMView>(go)
{
    private List<GMCommand>? m_gmCommand;

    public void InitBtn()
    {
        // The panel stays hidden if the group is null or empty; otherwise Choose shows it with the
        // first command.
        view.m_UI_Item_GM.SetVisible(false);
        var template = view.m_ls_template_GameButton;
        template.SetVisible(false);
        if (m_gmCommand is not { Count: > 0 })
            return;

        foreach (var command in m_gmCommand)
            DemoKit.AddItem(template, template.Object.Parent!, command.Name, () => Choose(command));
        Choose(m_gmCommand[0]);
    }

    public void BackGameTool()
    {
        Close();
        UI.s_gameTool.Show(GameToolOpenType.Group);
    }

    protected override void Listen() => On<MsgGS2CLPMCommandReply>(reply => view.m_UI_Item_GM.SetResult(reply.ErrorCode == 0));

    protected override void BindUIEvent()
    {
        // Has to come before InitBtn, which builds its buttons from this list.
        m_gmCommand = GMConfig.Instance.GetGMCommand(OpenData<int>());
        var frame = view.m_UI_Model_Window_Type2;
        frame.AddCloseEvent(Close);
        InitBtn();
        frame.m_btn_back_GameButton.SetVisible(true);
        frame.AddBackEvent(BackGameTool);
        frame.setWindowTitle($"rid:{Proxy<PlayerProxy>().Rid}");
    }

    private void Choose(GMCommand command)
    {
        view.m_UI_Item_GM.SetVisible(true);
        view.m_UI_Item_GM.SetGMCommand(command);
    }
}
