using Protomsg;

namespace Client;

/// <summary>The screen over the city: the player's block, the resource bar, and the button of the notice board.</summary>
public sealed class MainInterfaceMediator(SceneObject go) : WindowMediator<MainInterfaceView>(go)
{
    public const string NameMediator = nameof(MainInterfaceMediator);

    private const double ChatDelay = 0.1, MailDelay = 0.2;

    private static ScrollMessageProxy? Marquee => FindProxy<ScrollMessageProxy>();

    public override void WinClose() => view.m_UI_Item_PlayerPowerInfo.Clear();

    protected override void Listen()
    {
        On<MsgGS2CLMagicLampNotice>(notice => Marquee?.OnScrollMsgNotice(notice));
        On<MsgGS2CLEnterGameReply>(_ => RequestData());
    }

    protected override void InitData()
    {
        Marquee?.GameComeInMainMediator();
        FindProxy<ChatProxy>()?.InitChatChannel();
        RequestData();
    }

    protected override void BindUIEvent() => view.m_btn_notices_GameButton.LeadTo(UI.s_noticeBoard);

    /// <summary>What the server does not send by itself, asked for again after each reconnect.</summary>
    private void RequestData()
    {
        After(ChatDelay, () => Send(new MsgCL2GSAllChatMessageRequest()));
        After(MailDelay, () => Send(new MsgGS2CLMailIDListRequest()));
        Notify(CmdConstant.RequestNoticeBoardMsg);
    }
}
