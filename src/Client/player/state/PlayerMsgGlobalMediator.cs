/*
 * Ties each message type to one handler when Listen runs, so that no code has to sort messages by
 * type afterwards. Nearly all handlers are methods of the proxy, which store the message's content
 * or pass it on. The monster level is the exception: it is stored and announced from here.
 */
using Protomsg;

namespace Client;

/// <summary>Hands the server's messages about the player to <see cref="PlayerProxy"/>.</summary>
public sealed class PlayerMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(PlayerMsgGlobalMediator);

    protected override void Listen()
    {
        // The method handlers below stay bound to this one instance, whereas OnMonsterData looks
        // the proxy up for each notice.
        var player = Proxy<PlayerProxy>();
        On<MsgGS2CLPlayerBaseNotice>(player.UpdatePlayerBaseInfo);
        On<MsgGS2CLPlayerAttributeNotice>(player.UpdatePlayerAttribute);
        On<MsgGS2CLKillReply>(player.UpdateKillReplyInfo);
        On<MsgGS2CLBattleStatisticsReply>(player.UpdateBattleStatisticsInfo);
        On<MsgGS2CLChangeCampReply>(player.UpdateChangeCamp);
        On<MsgGS2CLGemToApReply>(player.OnActionPointExchange);
        On<MsgCL2GSGetCurApReply>(player.OnGetCurApReply);
        On<MsgGS2CLPlayerAPDataNotice>(player.UpdateActionPowerInfo);
        On<MsgCL2GSRecvApReply>(player.OnRecvApReply);
        On<MsgGS2CLRenameReply>(player.UpdatePlayerName);
        On<MsgGS2CLSetDisplayPhotoReply>(player.UpdateHeadIcon);
        On<MsgGS2CLSetDisplayPhotoFrameReply>(player.UpdateHeadFrame);
        On<MsgGS2CLVipInfoNotice>(player.UpdateVipInfoNotice);
        On<MsgGS2CLMonsterDataNotice>(OnMonsterData);
        On<MsgGS2CLPushMessageNoticeSetReply>(player.OnPushSettingReply);
        // Unwrapped here because SetOpenPushInfo takes the bare number, not the message.
        On<MsgGS2CLPushMessageNoticeSetNotice>(notice => player.SetOpenPushInfo((long)notice.PushSwitch));
    }

    private static void OnMonsterData(MsgGS2CLMonsterDataNotice notice)
    {
        // Set before the notice, so that listeners read the new level.
        Proxy<PlayerProxy>().BarbarianLevel = notice.MonsterLv;
        Notify(CmdConstant.MaxBarbarianUpdate);
    }
}
