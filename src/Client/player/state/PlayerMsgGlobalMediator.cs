using Protomsg;

namespace Client;

/// <summary>Hands the server's messages about the player to <see cref="PlayerProxy"/>.</summary>
public sealed class PlayerMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(PlayerMsgGlobalMediator);

    private PlayerProxy m_playerProxy = null!;

    public override string[] ListNotificationInterests() =>
    [
        nameof(MsgGS2CLPlayerBaseNotice), nameof(MsgGS2CLPlayerAttributeNotice), nameof(MsgGS2CLChangeCampReply),
        nameof(MsgCL2GSGetCurApReply), nameof(MsgGS2CLPlayerAPDataNotice), nameof(MsgGS2CLRenameReply),
        nameof(MsgGS2CLSetDisplayPhotoReply), nameof(MsgGS2CLSetDisplayPhotoFrameReply), nameof(MsgGS2CLMonsterDataNotice),
        nameof(MsgGS2CLPushMessageNoticeSetNotice),
    ];

    public override void HandleNotification(Notification notification)
    {
        switch (notification.Body)
        {
            case MsgGS2CLPlayerBaseNotice notice:
                m_playerProxy.UpdatePlayerBaseInfo(notice);
                break;
            case MsgGS2CLPlayerAttributeNotice notice:
                m_playerProxy.UpdatePlayerAttribute(notice);
                break;
            case MsgGS2CLChangeCampReply reply:
                m_playerProxy.UpdateChangeCamp(reply);
                break;
            case MsgCL2GSGetCurApReply reply:
                m_playerProxy.OnGetCurApReply(reply);
                break;
            case MsgGS2CLPlayerAPDataNotice notice:
                m_playerProxy.UpdateActionPowerInfo(notice);
                break;
            case MsgGS2CLRenameReply reply:
                m_playerProxy.UpdatePlayerName(reply);
                break;
            case MsgGS2CLSetDisplayPhotoReply reply:
                m_playerProxy.UpdateHeadIcon(reply);
                break;
            case MsgGS2CLSetDisplayPhotoFrameReply reply:
                m_playerProxy.UpdateHeadFrame(reply);
                break;
            case MsgGS2CLPushMessageNoticeSetNotice notice:
                m_playerProxy.SetOpenPushInfo((long)notice.PushSwitch);
                break;
            case MsgGS2CLMonsterDataNotice notice:
                m_playerProxy.BarbarianLevel = notice.MonsterLv;
                Notify(CmdConstant.MaxBarbarianUpdate);
                break;
        }
    }

    protected override void InitData() => m_playerProxy = Proxy<PlayerProxy>();
}
