using Protomsg;

namespace Client;

/// <summary>Hands the notice of the barracks' batches to the player's state.</summary>
public sealed class TrainMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(TrainMsgGlobalMediator);

    protected override void Listen()
    {
        On<MsgGS2CLUpdateTrainNotice>(notice => Proxy<PlayerProxy>().SetTrainQueueInfo(notice.Queue));
    }
}
