/*
 * Routes chat messages from the server to ChatProxy and passes on changes that affect who is
 * talking. Listen binds everything; the handlers below filter alliance and player notices before
 * they update the model. After a change to the player's own details, UpdateChatMsg tells listeners
 * to redraw.
 */
using Protomsg;

namespace Client;

/// <summary>Hands the server's chat to the model, and keeps that in step with the player and the alliance.</summary>
public sealed class ChatMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(ChatMsgGlobalMediator);

    private static ChatProxy Chat => Proxy<ChatProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLAllChatMessageNotice>(notice => Chat.OnProgressMsg(notice));
        On<MsgGS2CLOneChatMessageNotice>(notice => Chat.OnProgressMsg(notice));
        On<MsgGS2CLQueryChatListReply>(reply => Chat.SetChatMsgs(reply));
        On<MsgGS2CLPrivateChatContactsListNotice>(notice => Chat.SetPrivateChatList(notice));
        On<MsgGS2CLSilenceEndTimeNotice>(notice => Chat.SetSilenceEndTime(notice));
        On<MsgGS2CLSendChatMessageReply>(reply => Chat.OnAnswer(reply));

        // Leaving and joining share a handler, since both change the alliance conversation and the
        // player's own contact.
        On(CmdConstant.AllianceEixt, OnGuildStateChange);
        On(CmdConstant.AllianceJoinUpdate, OnGuildStateChange);
        On(CmdConstant.AllianceUpdateOfficial, OnOfficeChange);
        On(CmdConstant.AllianceInfoUpdate, OnAllianceChange);
        On([CmdConstant.AllianceUpdateMembers, CmdConstant.QueryOtherAllianceDetailInfo], () => Chat.UpdateMembers());
        On([CmdConstant.UpdatePlayerHeadIcon, CmdConstant.UpdatePlayerName], OnOwnChange);

        // What is sent between the two is lost as well.
        On([CmdConstant.NetWorkReconnecting, CmdConstant.LoginEvent], () => Chat.OnLinkLost());
        On(CmdConstant.BeginChat, OnBeginChat);
    }

    private static void OnGuildStateChange(long? playerId)
    {
        // The notice may concern another member; a null id differs from the player's own and is
        // ignored too.
        if (playerId != Proxy<PlayerProxy>().Rid)
            return;

        Chat.OnUpdateAllianceContact();
        OnOwnChange();
    }

    private static void OnOwnChange()
    {
        Chat.UpdatePlayerContactInfo();
        // The null says that no particular message has arrived, unlike the notice for a single
        // message, which names its conversation.
        Notify(CmdConstant.UpdateChatMsg, null);
    }

    private static void OnOfficeChange(GuildMemberData member) => Chat.UpdateGuildInfo(member);

    private static void OnAllianceChange()
    {
        // An alliance id of 0 is treated like having no alliance, so the model is left untouched.
        if (Proxy<AllianceProxy>().GetGuild() is { GuildId: not 0 } alliance)
            Chat.UpdateGuildInfo(alliance);
    }

    // An open window turns to the conversation by itself.
    private static void OnBeginChat(ChatContact contact)
    {
        if (!UI.s_chat.IsOpen)
            UI.s_chat.Show(contact);
    }
}
