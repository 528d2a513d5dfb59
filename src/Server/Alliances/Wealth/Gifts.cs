/*
 * Keeps the gifts and treasures that an alliance shares, and records what its members have opened.
 * Send stores a gift for the alliance; a member who opens it draws a reward of his own, leaves an
 * OpenedGift behind and brings the alliance gift points and keys through Earn. Earn turns gift
 * points into gift levels and keys into treasures. Treasures are opened in order of Id, with the
 * last one noted in the player's Contribution instead of a row for each. Send, MakeRoom and the
 * daily ForgetOld keep the stored list and the clients' lists in step by notices to the alliance.
 */
using Google.Protobuf;
using SQLite;
using static Protomsg.GuildCurrencyType;

namespace Server;

/// <summary>A box that each member may open once.</summary>
[Table("gifts")]
internal sealed class Gift : AllianceRow
{
    /// <summary>A row of <see cref="AllianceGiftTypeDefine"/>.</summary>
    public int Type { get; set; }

    /// <summary>
    /// Empty if the giver's name is hidden. It is written at sending, so a later change of name
    /// does not show here.
    /// </summary>
    public string FromName { get; set; } = "";

    /// <summary>The purchase that has brought it; 0 for spoils.</summary>
    public int PriceId { get; set; }

    /// <summary>
    /// Both times are in seconds, like turn.Now. At EndTime itself the gift can no longer be
    /// opened, as Waiting asks for a later end.
    /// </summary>
    public long SendTime { get; set; }
    public long EndTime { get; set; }
}

/// <summary>
/// The row is what keeps a player from opening the same gift again, so it has to last as long as
/// the gift does.
/// </summary>
[Table("opened_gifts")]
internal sealed class OpenedGift : PlayerRow
{
    public long GiftId { get; set; }

    /// <summary>A <see cref="GiftRecvData"/>.</summary>
    public byte[] Content { get; set; } = [];
}

/// <summary>
/// Who has opened a treasure is not stored here: a player's LastTreasureId covers every Id up to
/// it.
/// </summary>
[Table("treasures")]
internal sealed class Treasure : AllianceRow
{
    /// <summary>
    /// A row of AllianceTreasureDefine, fixed when the treasure is made, so a later gift level does
    /// not change it.
    /// </summary>
    public int Type { get; set; }
    public long SendTime { get; set; }
    public long EndTime { get; set; }

    public TreasureInfo ToInfo() =>
        new() { Id = (ulong)Id, TreasureId = (uint)Type, SendTime = (ulong)SendTime, ExpireTime = (ulong)EndTime };
}

/// <summary>Purchases and beaten forts bring gifts. Opening them raises the gift level, and earns keys that make treasures.</summary>
internal static class Gifts
{
    /// <summary>Does nothing for a player without an alliance, and for a type without rewards.</summary>
    public static void Send(Turn turn, Player giver, int type, int priceId = 0)
    {
        // The reward is looked up for the present gift level, so a type whose rewards begin at a
        // higher level is not sent either.
        if (Alliances.Of(turn, giver) is not { } alliance || RewardOf(turn, alliance, type) == null
            || turn.Tables.Find<AllianceGiftTypeDefine>(type) is not { } row)
            return;

        var name = ClientData.HidesName(turn, giver) ? "" : giver.Name;
        var gift = new Gift { AllianceId = alliance.Id, Type = type, FromName = name, PriceId = priceId, SendTime = turn.Now,
            EndTime = turn.Now + row.lastTime };
        // Saved before MakeRoom, which counts the stored rows and must find this one among them.
        turn.Save(gift);
        turn.PushToAlliance(alliance.Id, new MsgGS2CLGuildGiftUpdateNotice { GiftInfo = InfoOf(turn, gift) });
        MakeRoom(turn, alliance);
    }

    /// <summary>Those that the player can still open.</summary>
    public static List<Gift> Waiting(Turn turn, Player player)
    {
        var opened = turn.RowsOf<OpenedGift>(player).Select(row => row.GiftId).ToHashSet();
        // Known drops gifts without a reward row at the present gift level, which is why Open can
        // rely on finding one.
        return Known(turn, Alliances.Require(turn, player)).FindAll(gift => gift.EndTime > turn.Now && !opened.Contains(gift.Id));
    }

    /// <summary>
    /// Expects a gift out of Waiting: neither the end time nor an earlier opening is checked here.
    /// </summary>
    public static GiftRecvData Open(Turn turn, Player player, Gift gift)
    {
        var alliance = Alliances.Require(turn, player);
        // The reward goes by the gift level at opening, not at sending. When several are opened in
        // a row, Earn may raise the level in between, and the next gift draws from the better row.
        var row = RewardOf(turn, alliance, gift.Type)!;
        // GiftId is the reward row here, whereas in InfoOf it is the gift type.
        var content = new GiftRecvData
        {
            Id = (ulong)gift.Id,
            Type = InfoOf(turn, gift).Type,
            GiftId = (uint)row.id,
            RecvTime = (ulong)turn.Now,
            Res = { turn.Grant(player, turn.Draw(row.reward)).Merged().ToSet().Res },
        };
        // The draw cannot be repeated, so its result is kept for OnEntry to show again.
        turn.Save(new OpenedGift { PlayerId = player.Id, GiftId = gift.Id, Content = content.ToByteArray() });
        // The points count for every opening: a gift with a giftPoint of 10 that five members open
        // brings the alliance 50.
        Earn(turn, alliance, row.giftPoint, row.keyPoint);
        turn.Raise(player, new Deed(DeedKind.OpenedGift));
        return content;
    }

    /// <summary>For one who is about to leave: opens everything that he still can.</summary>
    public static Goods OpenRest(Turn turn, Player player)
    {
        // Waiting hands over a finished list, so the OpenedGift rows written on the way do not
        // disturb the walk through it.
        var found = Goods.Of(Waiting(turn, player).SelectMany(gift => Open(turn, player, gift).Res));

        // The keys in the gifts may have earned another.
        while (NextTreasure(turn, player) is { } treasure)
            found += Open(turn, player, treasure);

        return found;
    }

    /// <summary>
    /// The gift list includes expired gifts that are still stored, as Known does not look at the
    /// time.
    /// </summary>
    [Entry(EntryOrder.Alliance)]
    public static IMessage[] OnEntry(Turn turn, Player player) => Alliances.Of(turn, player) is not { } alliance ? [] :
    [
        new MsgGS2CLGuildGiftRecvInfoNotice
        {
            RecvData = { turn.RowsOf<OpenedGift>(player).Select(row => GiftRecvData.Parser.ParseFrom(row.Content)) },
            RecvTreasureId = (ulong)Contribution.Of(turn, player).LastTreasureId,
            DeleteOptTime = (ulong)Contribution.Of(turn, player).GiftsClearedAt,
        },
        new MsgGS2CLGuildGiftInfoNotice
        {
            Gift = { Known(turn, alliance).Select(gift => InfoOf(turn, gift)) },
            Treasure = { KnownTreasures(turn, alliance).Select(treasure => treasure.ToInfo()) },
        },
    ];

    [Handler]
    public static void OpenOne(Turn turn, MsgCL2GSGuildGiftRecvRequest request, MsgCL2GSGuildGiftRecvReply reply)
    {
        reply.Id = request.Id;
        var gift = Known(turn, Alliances.Require(turn, turn.Player)).Find(gift => (ulong)gift.Id == request.Id);
        Refusal.Unless(gift != null, ErrorCode.KEcguildGiftNoExist);
        Refusal.Unless(gift.EndTime > turn.Now, ErrorCode.KEcguildGiftAlreadyExpired);
        // The gift is known and has not expired, so if Waiting lacks it, the player must have
        // opened it.
        Refusal.Unless(Waiting(turn, turn.Player).Exists(waiting => waiting.Id == gift.Id), ErrorCode.KEcguildGiftAlreadyRecv);
        reply.RecvData = Open(turn, turn.Player, gift);
    }

    /// <summary>Rare gifts are opened one by one.</summary>
    [Handler]
    public static void OpenAll(Turn turn, MsgCL2GSGuildGiftOneKeyRecvRequest request, MsgCL2GSGuildGiftOneKeyRecvReply reply) =>
        reply.RecvData.Add(Waiting(turn, turn.Player).FindAll(gift => InfoOf(turn, gift).Type == GuildGiftType.KGuildGiftCommon)
            .ConvertAll(gift => Open(turn, turn.Player, gift)));

    /// <summary>
    /// Accepts nothing but the next treasure. With 5 opened last and 7 and 9 waiting, a request for
    /// 5 is refused as received, 9 as not existing, and 7 is opened.
    /// </summary>
    [Handler]
    public static void OpenTreasure(Turn turn, MsgCL2GSGuildTreasureRecvRequest request, MsgCL2GSGuildTreasureRecvReply reply)
    {
        reply.Id = request.Id;
        var next = NextTreasure(turn, turn.Player);
        // An Id below the mark counts as received even if that treasure was never opened.
        Refusal.Unless(request.Id > (ulong)Contribution.Of(turn, turn.Player).LastTreasureId, ErrorCode.KEcguildTreasureAlreadyRecv);
        Refusal.Unless(next != null && (ulong)next.Id == request.Id, ErrorCode.KEcguildTreasureNoExist);
        reply.Awards.Add(Open(turn, turn.Player, next).ToSet().Res);
    }

    /// <summary>
    /// Deletes no gift. The time is stored for this player and sent back to the client here and on
    /// entry.
    /// </summary>
    [Handler]
    public static void HideOld(Turn turn, MsgCL2GSGuildGiftRemoveRequest request, MsgCL2GSGuildGiftRemoveReply reply)
    {
        var record = Contribution.Of(turn, turn.Player);
        reply.DeleteOptTime = (ulong)(record.GiftsClearedAt = turn.Now);
        turn.Save(record);
    }

    /// <summary>An expired gift stays in the list for a day or two.</summary>
    [Due("gifts", Period = TimeSpan.SecondsPerDay)]
    public static void ForgetOld(Turn turn, long subject)
    {
        // Removed one by one and not by a single statement, so that each alliance gets its notice.
        turn.Db.Query<Gift>("select * from gifts where EndTime <= ?", turn.Now - TimeSpan.SecondsPerDay)
            .ForEach(gift => Remove(turn, gift));
        // A player's mark may point to a treasure that is gone, since NextTreasure just compares
        // Ids.
        turn.Db.Execute("delete from treasures where EndTime <= ?", turn.Now);
        // Comes after the gifts have been deleted, so that their openings go in the same run. It
        // also clears up after MakeRoom.
        turn.Db.Execute("delete from opened_gifts where GiftId not in (select Id from gifts)");
    }

    [Gm("gift TYPE [COUNT] [PRICE]", "sends the alliance gifts of a row of AllianceGiftType, for a purchase if that is named")]
    public static void SendByCommand(Turn turn, Player player, GmWords words)
    {
        for (var left = words.Number(1, 1, 200, fallback: 1); left > 0; left--)
            Send(turn, player, words.Row<AllianceGiftTypeDefine>(turn, 0).id, words.Number(2, 0, int.MaxValue, fallback: 0));
    }

    /// <summary>
    /// The one number is used twice: 500 gives 500 gift points and 500 key points.
    /// </summary>
    [Gm("keys POINTS", "gives the alliance so many gift and key points")]
    public static void EarnByCommand(Turn turn, Player player, GmWords words) =>
        Earn(turn, Alliances.Require(turn, player), words.Number(0, 1, 1_000_000), words.Number(0, 1, 1_000_000));

    /// <summary>Without those that an earlier version of the game has sent, and whose type or rewards this one lacks.</summary>
    private static List<Gift> Known(Turn turn, Alliance alliance) => turn.RowsOf<Gift>(alliance).FindAll(gift =>
        turn.Tables.Find<AllianceGiftTypeDefine>(gift.Type) != null && RewardOf(turn, alliance, gift.Type) != null);

    /// <summary>
    /// NextTreasure takes the first match, so the rows must come in rising order of Id.
    /// </summary>
    private static List<Treasure> KnownTreasures(Turn turn, Alliance alliance) =>
        turn.RowsOf<Treasure>(alliance).FindAll(treasure => turn.Tables.Find<AllianceTreasureDefine>(treasure.Type) != null);

    /// <summary>
    /// Takes the last row that the gift level reaches, which needs the table in rising order of
    /// level. With rows for levels 1, 3 and 5, an alliance at level 4 gets the one for 3. Null if
    /// even the first is too high.
    /// </summary>
    private static AllianceGiftRewardDefine? RewardOf(Turn turn, Alliance alliance, int type) =>
        turn.Tables.All<AllianceGiftRewardDefine>().LastOrDefault(row => row.giftType == type && row.giftLevel <= alliance.GiftLevel);

    /// <summary>
    /// Adds the points to the alliance's depot and spends them while they suffice for a level or a
    /// treasure; the rest stays there.
    /// </summary>
    private static void Earn(Turn turn, Alliance alliance, long giftPoints, long keyPoints)
    {
        // One gain can bring several levels. If they cost 100 and then 150, 260 points leave 160
        // and then 10. At the highest level there is no next row, so the points just pile up.
        for (var points = Depot.Add(turn, alliance, KGuildCurrencyTypeGiftExp, giftPoints); points >= LevelOf().exp
            && turn.Tables.Find<AllianceGiftLevelDefine>(alliance.GiftLevel + 1) != null;)
        {
            // Paid before the step: LevelOf reads the gift level anew, and afterwards would name
            // the cost of the next level.
            points = Depot.Add(turn, alliance, KGuildCurrencyTypeGiftExp, -LevelOf().exp);
            alliance.GiftSteps++;
            turn.Save(alliance);
            AllianceLooks.TellAll(turn, alliance);
        }

        // Looked up after the loop above, so keys that arrive with a new level already make that
        // level's treasure.
        var row = turn.Tables.Get<AllianceTreasureDefine>(LevelOf().treasureId);
        // Without the test for more than 0, a row that needs no keys would make treasures without
        // end. At 100 keys each, 250 make two and leave 50.
        for (var keys = Depot.Add(turn, alliance, KGuildCurrencyTypeKeyNum, keyPoints); row.reqPoints > 0 && keys >= row.reqPoints;)
        {
            keys = Depot.Add(turn, alliance, KGuildCurrencyTypeKeyNum, -row.reqPoints);
            var treasure = new Treasure { AllianceId = alliance.Id, Type = row.id, SendTime = turn.Now, EndTime = turn.Now + row.lastTime };
            turn.Save(treasure);
            turn.PushToAlliance(alliance.Id, new MsgGS2CLGuildTreasureUpdateNotice { TreasureInfo = treasure.ToInfo() });
        }

        AllianceGiftLevelDefine LevelOf() => turn.Tables.Get<AllianceGiftLevelDefine>(alliance.GiftLevel);
    }

    /// <summary>Only the last one opened is kept, so no earlier one may be passed over.</summary>
    private static Treasure? NextTreasure(Turn turn, Player player)
    {
        var last = Contribution.Of(turn, player).LastTreasureId;
        // Expired treasures are skipped, and opening a later one then puts them behind the mark
        // for good.
        return KnownTreasures(turn, Alliances.Require(turn, player)).Find(treasure => treasure.Id > last && treasure.EndTime > turn.Now);
    }

    /// <summary>
    /// Expects the result of NextTreasure. Moving the mark is also what ends the loop in OpenRest.
    /// </summary>
    private static Goods Open(Turn turn, Player player, Treasure treasure)
    {
        var record = Contribution.Of(turn, player);
        record.LastTreasureId = treasure.Id;
        turn.Save(record);
        return turn.Grant(player, turn.Draw(turn.Tables.Get<AllianceTreasureDefine>(treasure.Type).reward)).Merged();
    }

    /// <summary>Beyond the limit the oldest go, but none that somebody can still open. Computer players miss nothing.</summary>
    private static void MakeRoom(Turn turn, Alliance alliance)
    {
        // All stored rows count against the limit, including expired gifts and those that Known
        // leaves out.
        var gifts = turn.RowsOf<Gift>(alliance);
        var surplus = gifts.Count - turn.Tables.Config.allianceGiftRecordLimit;
        if (surplus <= 0)
            return;

        var waiting = Alliances.MembersOf(turn, alliance).Where(member => !ComputerPlayers.Includes(turn, member))
            .SelectMany(member => Waiting(turn, member)).Select(gift => gift.Id).ToHashSet();
        // Fewer than the surplus may go, so the list can stay above the limit while members have
        // gifts to open. Taking the oldest relies on the rows coming in the order of sending.
        foreach (var oldest in gifts.Where(gift => !waiting.Contains(gift.Id)).Take(surplus))
            Remove(turn, oldest);
    }

    private static void Remove(Turn turn, Gift gift)
    {
        turn.Drop(gift);
        turn.PushToAlliance(gift.AllianceId, new MsgGS2CLGuildGiftRemoveNotice { Id = (ulong)gift.Id });
    }

    /// <summary>
    /// Get expects the type to exist, so callers pass gifts that Known or Send has checked.
    /// </summary>
    private static GuildGiftInfo InfoOf(Turn turn, Gift gift) => new()
    {
        Id = (ulong)gift.Id,
        Type = (GuildGiftType)turn.Tables.Get<AllianceGiftTypeDefine>(gift.Type).group,
        GiftId = (uint)gift.Type,
        FromName = gift.FromName,
        ShopId = (uint)gift.PriceId,
        SendTime = (ulong)gift.SendTime,
        ExpireTime = (ulong)gift.EndTime,
    };
}
