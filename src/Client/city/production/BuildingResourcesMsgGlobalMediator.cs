using Protomsg;

namespace Client;

/// <summary>Hands the server's messages about the stores of producing buildings to their model.</summary>
public sealed class BuildingResourcesMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(BuildingResourcesMsgGlobalMediator);

    private static BuildingResourcesProxy Stores => Proxy<BuildingResourcesProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLCollectResourceReply>(OnCollected);
        On<MsgGS2CLCollectInfoNotice>(notice => Stores.UpdateCollectionInfo(notice));
        On<MsgGS2CLCollectInfoReply>(reply => Stores.UpdateCollectionInfo(reply));
        On<MsgGS2CLEnterGameReply>(_ => Stores.OnUpdateRss());
    }

    /// <summary>The stores were emptied in advance, so after a refusal the server has to tell them again.</summary>
    private static void OnCollected(MsgGS2CLCollectResourceReply reply)
    {
        Stores.IsCollecting = false;
        if (reply.ErrorCode != 0)
            Stores.RequestCollectInfos();
    }
}
