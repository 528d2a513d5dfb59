using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>Timed effects on a player, such as the shield and war fever. A group holds one at a time.</summary>
internal static class Statuses
{
    public const string EndEvent = "status";

    private const int WarFeverGroup = 201, ShieldGroup = 301;

    /// <summary>Starts a status for its full time, in place of any other of its group.</summary>
    public static void Start(Turn turn, Player player, NormalStatusDefine row)
    {
        if (InGroup(turn, player, row.group) is { } running)
            Remove(turn, running, isReplaced: running.StatusId == row.id);

        var status = new Status { PlayerId = player.Id, StatusId = row.id, EndTime = turn.Now + row.time };
        turn.Save(status);
        turn.Schedule(EndEvent, status.Id, status.EndTime);
        turn.Push(player, new MsgGS2CLUpdateStatusNotice { Status = status.ToInfo() });
        turn.Touch(player.CastleEntityId);
        Attributes.Changed(turn, player);
    }

    /// <summary>One item at a time, since a second would only replace the first. No shield can be raised in war fever.</summary>
    [ItemEffect(ItemType.KItemTypeBuff)]
    public static Goods UseItem(Turn turn, ItemUse use)
    {
        Refusal.Unless(use.Count == 1, ErrorCode.KEcgeneralInvalidParameter);
        var row = turn.Tables.Find<NormalStatusDefine>((int)use.Total) ?? throw new Refusal(ErrorCode.KEcstatusInvalidStatusId);
        Refusal.Unless(row.group != ShieldGroup || InGroup(turn, use.Player, WarFeverGroup) == null, ErrorCode.KEcitemWarBuffLimit);
        Start(turn, use.Player, row);
        return Goods.None;
    }

    [Bonuses]
    public static IEnumerable<Amount> BonusesOf(Turn turn, Player player) =>
        turn.RowsOf<Status>(player).SelectMany(status => AttributeRules.OfStatus(turn.Tables, status.StatusId));

    public static bool HasShield(Turn turn, Player player) => InGroup(turn, player, ShieldGroup) != null;

    [Due(EndEvent)]
    public static void End(Turn turn, long statusId) => Remove(turn, turn.Db.Get<Status>(statusId));

    /// <summary>Who attacks or spies on others gives up the shield, and catches war fever if the city has grown enough for it.</summary>
    public static void GoToWar(Turn turn, Player player)
    {
        DropShield(turn, player);
        var hall = turn.Tables.Get<CityCastleLvDefine>(Building.TownHallLevel(turn.Db, player.Id));
        if (hall.castle_lv >= turn.Tables.Config.activationWarFare)
            Start(turn, player, turn.Tables.Get<NormalStatusDefine>(hall.war_buff));
    }

    /// <summary>A client asks for it behind the order that has brought it already.</summary>
    [Handler]
    public static void StartWarFever(Turn turn, MsgCL2GSStartWarManiaRequest request, MsgGS2CLStartWarManiaReply reply)
    {
    }

    [Handler]
    public static void DropShield(Turn turn, MsgCL2GSRemovePeaceShieldRequest request, MsgGS2CLRemovePeaceShieldReply reply) =>
        DropShield(turn, turn.Player);

    /// <summary>Why an attack on a city has come to nothing.</summary>
    public static void TellOfShield(Turn turn, Player attacker, Player shielded) => Post.Send(
        turn, attacker, MailType.KMailGuildCastleInPeaceShield, new NormalMailContent { Extras = { shielded.Name } });

    public static void DropShield(Turn turn, Player player)
    {
        if (InGroup(turn, player, ShieldGroup) is { } shield)
            Remove(turn, shield);
    }

    [NewPlayer(order: 1)]
    public static void RaiseFirstShield(Turn turn, Player player)
    {
        if (turn.Tables.Find<NormalStatusDefine>(turn.Defaults().peaceshield) is { } shield)
            Start(turn, player, shield);
    }

    [Entry(EntryOrder.Statuses)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        [new MsgGS2CLStatusInfoNotice { Statuses = new() { Statuses = { turn.RowsOf<Status>(player)
            .Select(status => status.ToInfo()) } } }];

    [Gm("status ID", "starts a row of NormalStatus")]
    public static void StartByCommand(Turn turn, Player player, GmWords words) =>
        Start(turn, player, words.Row<NormalStatusDefine>(turn, 0));

    private static Status? InGroup(Turn turn, Player player, int group) =>
        turn.RowsOf<Status>(player).Find(status => turn.Tables.Find<NormalStatusDefine>(status.StatusId)?.group == group);

    private static void Remove(Turn turn, Status status, bool isReplaced = false)
    {
        var player = turn.PlayerOf(status.PlayerId);
        turn.Drop(status);
        turn.Cancel(EndEvent, status.Id);
        turn.Touch(player.CastleEntityId);
        if (isReplaced)
            return;

        turn.Push(player, new MsgGS2CLRemoveStatusNotice { StatusId = (uint)status.StatusId });
        Attributes.Changed(turn, player);
    }
}

[Table("statuses")]
internal sealed class Status : PlayerRow
{
    /// <summary>A row of <see cref="NormalStatusDefine"/>.</summary>
    public int StatusId { get; set; }

    public long EndTime { get; set; }

    public StatusInfo ToInfo() => new() { Id = (uint)StatusId, EndTime = EndTime };
}
