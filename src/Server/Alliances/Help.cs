/*
 * Lets members of an alliance ask for help with a running work, and lets the others take time off
 * it. A request is a row with its counts serialised in Data and its helpers in a comma list;
 * IsOpenTo reads both to decide who may still help. Ask creates the row, Give shortens the work
 * behind each open one and books the rewards, and Close drops it when the work ends or its owner
 * leaves. Tell picks its receivers from the row as it stands at that moment, so the order of
 * telling and updating matters.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>A member's request for help with a work.</summary>
[Table("help_requests")]
internal sealed class HelpRequest : AllianceRow
{
    /// <summary>
    /// Indexed because OnWorkEnded looks requests up by work alone, without the alliance.
    /// </summary>
    [Indexed]
    public long WorkId { get; set; }

    public long PlayerId { get; set; }
    public long AskedAt { get; set; }

    /// <summary>A <see cref="GuildAssistData"/>.</summary>
    public byte[] Data { get; set; } = [];

    /// <summary>The ids of those who have helped, each between commas.</summary>
    public string Helpers { get; set; } = ",";

    public GuildAssistData Read() => GuildAssistData.Parser.ParseFrom(Data);

    /// <summary>
    /// The commas on both sides keep one id from matching inside another: with Helpers ",12,"
    /// player 12 is found but player 2 is not. The message is parsed last, only if the cheaper
    /// tests pass.
    /// </summary>
    public bool IsOpenTo(Player player) =>
        player.Id != PlayerId && !Helpers.Contains($",{player.Id},") && Read() is var data && data.HelpCounts < data.MaxTimes;
}

/// <summary>Allies take time off each other's building, research and healing.</summary>
internal static class Help
{
    public static GuildAssistItem Ask(Turn turn, Player player, Work work)
    {
        var alliance = Alliances.Require(turn, player, GuildRoot.help);
        // A request that has used up its helps keeps its row until the work ends, so it still
        // blocks a second one for the same work.
        Refusal.Unless(turn.RowsOf<HelpRequest>(alliance).TrueForAll(other => other.WorkId != work.Id),
            ErrorCode.KEcguildRepeatedAskForAssist);
        // Who changes alliances would else get the same help again.
        Refusal.Unless(work.StartTime >= Alliances.MemberOf(turn, player).JoinTime, ErrorCode.KEcguildAssistNoUpgrading);
        // A centre level of 0 is given the help limit of level 1.
        var centre = Building.LevelOf(turn, player, EnumCityBuildingType.AllianceCenter);
        var data = new GuildAssistData { Items = ItemOf(turn, player, work),
            MaxTimes = (uint)turn.Tables.Get<CityUnionLvDefine>(Math.Max(1, centre)).help_times };
        var request = new HelpRequest { AllianceId = alliance.Id, WorkId = work.Id, PlayerId = player.Id, AskedAt = turn.Now,
            Data = data.ToByteArray() };
        turn.Save(request);
        Tell(turn, request, data, null);
        return data.Items;
    }

    /// <returns>How many requests the player has helped with, and the merit that this has brought.</returns>
    public static (int Count, int Merit) Give(Turn turn, Player helper, Func<HelpRequest, bool> isWanted)
    {
        var (alliance, config) = (Alliances.Require(turn, helper, GuildRoot.help), turn.Tables.Config);
        var open = turn.RowsOf<HelpRequest>(alliance).FindAll(request => request.IsOpenTo(helper) && isWanted(request));
        if (open.Count == 0)
            return default;

        open.ForEach(request => Shorten(turn, helper, request));
        var today = Contribution.Of(turn, helper);
        // Merit is cut to what is left of the day's limit, while Helps and the alliance's points
        // count every request. With an award of 10, a limit of 100 and 95 already earned, three
        // requests bring min(30, 5) = 5.
        var merit = Math.Min(open.Count * config.individualPointsAward, config.individualPointsLimit - today.HelpMerit);
        (today.HelpMerit, today.Helps) = (today.HelpMerit + merit, today.Helps + open.Count);
        turn.Save(today);
        turn.Grant(helper, Goods.Of(CurrencyType.KCurrencyTypePersonalPoint, merit));
        Depot.Add(turn, alliance, GuildCurrencyType.KGuildCurrencyTypeGuildPoint, open.Count * config.alliancePointsAward);
        MemberBoards.Score(turn, helper, member => member.Helped += open.Count);
        TellCounts(turn, helper);
        turn.Raise(helper, new Deed(DeedKind.Helped, open.Count));
        return (open.Count, merit);
    }

    [Handler]
    public static void List(Turn turn, MsgCL2GSGuildAssistListRequest request, MsgGS2CLGuildAssistListReply reply)
    {
        var (player, today) = (turn.Player, Contribution.Of(turn, turn.Player));
        // A player without an alliance gets empty lists and no refusal.
        var requests = Alliances.Of(turn, player) is { } alliance ? turn.RowsOf<HelpRequest>(alliance) : [];
        reply.Details = new GuildAssistPlayerData
        {
            Data = { requests.Where(each => each.PlayerId == player.Id).Select(each => each.Read()) },
            DayContribution = (uint)today.HelpMerit,
            HelpCounts = (uint)today.Helps,
            CureHelpCounts = (uint)today.CuresAsked,
        };
        reply.OtherDetails.Add(requests.Where(each => each.IsOpenTo(player)).Select(each => DetailOf(turn, each, each.Read())));
    }

    [Handler]
    public static void AskFor(Turn turn, MsgCL2GSGuildAssistAskForAssistRequest request, MsgGS2CLGuildAssistAskForAssistReply reply)
    {
        var (player, wanted) = (turn.Player, reply.Item = request.Item ?? new GuildAssistItem());
        // Kinds of work that TypeOf has no type for map to None, so a client sending None could
        // match one; the next line refuses that.
        var work = turn.RowsOf<Work>(player).Find(work => !work.IsDone && TypeOf(work) == wanted.Type && work.Subject == wanted.Id);
        Refusal.Unless(work != null && wanted.Type != AssistType.KAssistTypeNone, ErrorCode.KEcguildAssistNoUpgrading);
        reply.Item = Ask(turn, player, work);
        if (work.Kind != WorkKind.Healing)
            return;

        var today = Contribution.Of(turn, player);
        // The count is compared before it goes up: with a limit of 5, a count of 4 passes and
        // becomes 5, and the next request for healing is refused.
        Refusal.Unless(today.CuresAsked++ < turn.Tables.Config.allianceTreatmentLimit, ErrorCode.KEcguildRepeatedAskForAssist);
        turn.Save(today);
        TellCounts(turn, player);
    }

    [Handler]
    public static void HelpAll(Turn turn, MsgCL2GSGuildAssistHelpOtherRequest request, MsgGS2CLGuildAssistHelpOtherReply reply)
    {
        var (count, merit) = Give(turn, turn.Player, _ => true);
        (reply.AssistCount, reply.Contribution) = ((uint)count, (uint)merit);
    }

    [WorkEnded]
    public static void OnWorkEnded(Turn turn, Work work) =>
        turn.Db.Query<HelpRequest>("select * from help_requests where WorkId = ?", work.Id).ForEach(request => Close(turn, request));

    /// <summary>
    /// Has to run while the player is still a member, since both Require and the receiver test in
    /// Tell need their alliance.
    /// </summary>
    [LeavesAlliance]
    public static void OnLeaving(Turn turn, Player player) =>
        turn.RowsOf<HelpRequest>(Alliances.Require(turn, player)).FindAll(request => request.PlayerId == player.Id)
            .ForEach(request => Close(turn, request));

    [DayChange]
    public static void TellCounts(Turn turn, Player player)
    {
        var today = Contribution.Of(turn, player);
        turn.Push(player, new MsgGS2CLGuildAssistDayContributionNotice
        {
            DayContribution = (uint)today.HelpMerit, HelpCounts = (uint)today.Helps, CureHelpCounts = (uint)today.CuresAsked,
        });
    }

    private static AssistType TypeOf(Work work) => work.Kind switch
    {
        WorkKind.Building => AssistType.KAssistTypeBuilding,
        WorkKind.Research => AssistType.KAssistTypeScience,
        WorkKind.Healing => AssistType.KAssistTypeCure,
        _ => AssistType.KAssistTypeNone,
    };

    private static GuildAssistItem ItemOf(Turn turn, Player player, Work work)
    {
        var item = new GuildAssistItem { Type = TypeOf(work), Id = (uint)work.Subject };
        // The level given is one above the present one, so a building at level 4 gives 5. Healing
        // sets neither Level nor Param.
        if (work.Kind == WorkKind.Building && Buildings.Get(turn, player, work.Subject) is var building)
            (item.Level, item.Param) = ((uint)building.Level + 1, (uint)building.Type);
        else if (work.Kind == WorkKind.Research)
            item.Level = (uint)Research.LevelOf(turn, player, (int)work.Subject) + 1;

        return item;
    }

    private static void Shorten(Turn turn, Player helper, HelpRequest request)
    {
        var (work, data, config) = (turn.Db.Get<Work>(request.WorkId), request.Read(), turn.Tables.Config);
        // The proportion is in thousandths of the span from StartTime to FirstEndTime: 36000
        // seconds at 10 give 360, or helpMinAddTime if that is more. The bonus added is that of
        // the request's owner, not the helper's.
        var seconds = Math.Max(config.helpMinAddTime, (work.FirstEndTime - work.StartTime) * config.helpAddProportion / 1000)
            + Attributes.Sum(turn, turn.PlayerOf(request.PlayerId), (int)PlayerExtendAttribute.KExtendAttrkIncRateGuildHelpTime);
        data.HelpCounts++;
        // ReduceTime holds this help alone and TotalReduceTime the sum. Both count no more than
        // the time left, whereas the work is handed the uncapped seconds.
        data.Items.TotalReduceTime += data.Items.ReduceTime = (uint)Math.Min(seconds, work.EndTime - turn.Now);
        // Told before the row is updated: the stored state still shows the request as open, so the
        // helper, and those who could have given the last help, learn of the new count.
        Tell(turn, request, data, helper);
        (request.Data, request.Helpers) = (data.ToByteArray(), $"{request.Helpers}{helper.Id},");
        turn.Save(request);
        TimedWork.Shorten(turn, work, seconds);
    }

    /// <summary>A limit of 0 tells that it is over.</summary>
    private static void Close(Turn turn, HelpRequest request)
    {
        var data = request.Read();
        // Changed only in the parsed copy. The row keeps its old limit, so IsOpenTo still holds in
        // Tell for those who could have helped.
        data.MaxTimes = 0;
        turn.Drop(request);
        Tell(turn, request, data, null);
    }

    /// <summary>Not those who have helped already: their clients would list the request again.</summary>
    private static void Tell(Turn turn, HelpRequest request, GuildAssistData data, Player? helper)
    {
        var notice = new MsgGS2CLGuildAssistUpdateNotice { Detail = DetailOf(turn, request, data),
            AssistPlayerId = (ulong)(helper?.Id ?? 0), AssistPlayerName = helper?.Name ?? "" };
        foreach (var member in turn.World.Playing.Select(link => turn.PlayerOf(link.PlayerId)))
        {
            if (member.AllianceId == request.AllianceId && (member.Id == request.PlayerId || request.IsOpenTo(member)))
                turn.Push(member, notice);
        }
    }

    private static GuildAssistPlayerDetail DetailOf(Turn turn, HelpRequest request, GuildAssistData data) =>
        new() { PlayerId = (ulong)request.PlayerId, PlayerName = turn.PlayerOf(request.PlayerId).Name, Data = data };
}
