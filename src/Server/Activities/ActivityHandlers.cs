namespace Server;

/// <summary>Events and the kingdom's milestones. The world has none of either yet.</summary>
internal static class ActivityHandlers
{
    /// <summary>The client drops the player's progress if it comes before the list of events.</summary>
    [Handler]
    public static void AllActivities(Turn turn, MsgCL2GSAllActivityInfosRequest request, MsgCL2GSAllActivityInfosReply reply)
    {
        reply.Infos = new ActivityInfos();
        turn.Then(new MsgGS2CLPlayerAllActivityNotice());
    }

    [Handler]
    public static void Exchanges(Turn turn, MsgCL2GSActivityExchangeInfoRequest request, MsgCL2GSActivityExchangeInfoReply reply)
    {
    }

    [Handler]
    public static void Milestones(Turn turn, MsgCL2GSMileStoneInfoRequest request, MsgGS2CLMileStoneInfoReply reply)
    {
    }

    [Handler]
    public static void ClaimMilestone(Turn turn, MsgCL2GSMileStoneGetRewardRequest request, MsgGS2CLMileStoneGetRewardReply reply) =>
        throw new Refusal(ErrorCode.KEcmileStoneNotExist);

    [Handler]
    public static void MilestoneRanks(Turn turn, MsgCL2GSMileStoneRankListRequest request, MsgGS2CLMileStoneRankListReply reply) =>
        throw new Refusal(ErrorCode.KEcmileStoneNotExist);
}
