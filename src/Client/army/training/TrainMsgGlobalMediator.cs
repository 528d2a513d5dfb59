using Protomsg;

namespace Client;

/// <summary>Hands the notice of the barracks' batches to the player's state.</summary>
public sealed class TrainMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(TrainMsgGlobalMediator);

    protected override void Listen()
    {
        On<MsgGS2CLUpdateTrainNotice>(notice => Proxy<PlayerProxy>().SetTrainQueueInfo(notice.Queue));

        // Their windows have closed by then.
        On<MsgGS2CLTrainReply>(reply => Refused(reply.ErrorCode));
        On<MsgGS2CLUpRankReply>(reply => Refused(reply.ErrorCode));
        On<MsgGS2CLDisbandReply>(reply => Refused(reply.ErrorCode));
    }
}
