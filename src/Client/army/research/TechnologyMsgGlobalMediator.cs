/*
 * Listens for the server's research messages, passes levels and the running work to PlayerProxy,
 * and tells the player of purchases and cancellations. Replies with an error code change nothing
 * and show nothing here. The window of a technology also waits for the reply to a purchase, but
 * only for its effects; the new level is stored here.
 */
using Protomsg;

namespace Client;

/// <summary>Hands the server's messages about research to the player's state.</summary>
public sealed class TechnologyMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(TechnologyMsgGlobalMediator);

    private const int ResearchedText = 402002, CancelledText = 1962046;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLAllTechNotice>(Player.SyncAllResearchInfo);
        On<MsgGS2CLReserchWorkNotice>(notice => Player.SyncResearchQueueInfo(notice.Work));
        On<MsgGS2CLInstantResearchnReply>(OnBought);
        On<MsgGS2CLCancelResearchReply>(OnCancelled);
        On<MsgGS2CLDealResearchReply>(OnCollected);
        On<MsgGS2CLTechInfoUpdateNotice>(notice => Player.SyncResearchInfo((int)notice.TechId, (int)notice.Level));
    }

    private static void OnBought(MsgGS2CLInstantResearchnReply reply)
    {
        if (reply.ErrorCode != 0 || reply.Info == null)
            return;

        Player.SyncResearchInfo(reply.Info);
        // The first level's row serves only to find the name; the level in the tip is the reply's.
        if (Proxy<ResearchProxy>().GetTechnologyByLevel((int)reply.Info.TechId, 1) is { } technology)
            Tip.CreateTip(Text(ResearchedText, Proxy<ResearchProxy>().LooksOf(technology).Name, reply.Info.Level)).Show();
    }

    private static void OnCancelled(MsgGS2CLCancelResearchReply reply)
    {
        if (reply.ErrorCode == 0)
            Tip.CreateTip(CancelledText).Show();
    }

    private static void OnCollected(MsgGS2CLDealResearchReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        Player.SyncResearchInfo(reply.Info);
        // Sent after the level is stored, so that listeners find the new one.
        Notify(CmdConstant.ResearchAward);
    }
}
