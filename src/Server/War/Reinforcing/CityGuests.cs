/*
 * Keeps a short history of allied arrivals for each city's owner, stored as one serialized reply.
 * ReinforceErrand.Arrive calls Note once a march is inside, and List sends players their own
 * history.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The allies who have come to defend a player's city, the latest first.</summary>
[Table("city_guests")]
internal sealed class CityGuests : PlayerRow
{
    private const int Kept = 20;

    /// <summary>A <see cref="MsgCL2GSQueryCastleReenforceHistoryReply"/>.</summary>
    public byte[] History { get; set; } = [];

    public static void Note(Turn turn, March march, Entity host)
    {
        // The deed counts for every kind of host; only the history below is limited to cities.
        turn.Raise(turn.PlayerOf(march.PlayerId), new Deed(DeedKind.Reinforced, Subject: (long)host.Type));
        if (host.Type != EntityType.KEntityTypeCastle)
            return;

        var (guest, row) = (turn.PlayerOf(march.PlayerId), Of(turn, turn.PlayerOf(host.OwnerId)));
        var visit = new ReenforceArmySimData { PlayerId = (ulong)guest.Id, PlayerName = guest.Name, Head = guest.Head,
            ArrivedTime = turn.Now, TroopNum = (uint)march.Strength };
        // With 20 visits stored, the new one makes 21 and Take drops the last, which is the
        // oldest.
        row.History = new MsgCL2GSQueryCastleReenforceHistoryReply { Histories = { row.Read().Prepend(visit).Take(Kept) } }.ToByteArray();
        turn.Save(row);
    }

    [Handler]
    public static void List(Turn turn, MsgCL2GSQueryCastleReenforceHistoryRequest request,
        MsgCL2GSQueryCastleReenforceHistoryReply reply) =>
        reply.Histories.Add(Of(turn, turn.Player).Read());

    /// <summary>
    /// A new row is not saved here: Note saves it, while List only reads its empty history.
    /// </summary>
    private static CityGuests Of(Turn turn, Player player) =>
        turn.RowsOf<CityGuests>(player).FirstOrDefault() ?? new CityGuests { PlayerId = player.Id };

    private IEnumerable<ReenforceArmySimData> Read() => MsgCL2GSQueryCastleReenforceHistoryReply.Parser.ParseFrom(History).Histories;
}
