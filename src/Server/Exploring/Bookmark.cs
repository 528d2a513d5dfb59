/*
 * Keeps a player's own map marks and sends them all in one notice on entry. Add and Modify both go
 * through Write, which checks type and text, stamps the time and saves. Modify and Delete first
 * find the mark through Own, which searches the player's rows only.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>A place that a player has marked for themselves.</summary>
[Table("bookmarks")]
internal sealed class Bookmark : PlayerRow
{
    /// <summary>
    /// The value that a marker row's type field must have for a player's own marks.
    /// </summary>
    private const int Personal = 1;

    /// <summary>
    /// The id of a MapMarkerTypeDefine row, not that row's type field, which Check compares with
    /// the kind.
    /// </summary>
    public int Type { get; set; }
    public long X { get; set; }
    public long Y { get; set; }
    public string Text { get; set; } = "";
    public uint KingdomId { get; set; }
    public long Time { get; set; }

    /// <summary>Refuses a type that is not of this kind, and too long a text. The alliance's marks are checked alike.</summary>
    public static void Check(Turn turn, uint type, int kind, string text)
    {
        // An unknown id gives null, which equals no kind, so it is refused just like a marker of
        // another kind.
        Refusal.Unless(turn.Tables.Find<MapMarkerTypeDefine>((int)type)?.type == kind, ErrorCode.KEclabelNoExist);
        Refusal.Unless(text.Length <= turn.Tables.Config.mapMarkerNameLimit, ErrorCode.KEcgeneralInvalidParameter);
    }

    [Entry(EntryOrder.Bookmarks)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        [new MsgGS2CLLabelListNotice { Data = new LabelData { Datas = { turn.RowsOf<Bookmark>(player).Select(mark => mark.ToWire()) } } }];

    [Handler]
    public static void Add(Turn turn, MsgCL2GSAddLabelRequest request, MsgGS2CLAddLabelReply reply)
    {
        // Counted before the new mark is added: with a limit of 50, the 50th is accepted and the
        // 51st refused.
        Refusal.Unless(turn.RowsOf<Bookmark>(turn.Player).Count < turn.Tables.Config.personMarkerLimit, ErrorCode.KEclabelLabelCountLimit);
        var place = Land.Inside(request.Pos);
        var mark = new Bookmark { PlayerId = turn.Player.Id, X = place.X, Y = place.Y, KingdomId = request.KingdomId };
        (reply.Id, reply.UpdateTime) = mark.Write(turn, request.LabelId, request.Content);
    }

    /// <summary>
    /// Only type, text and time change; a mark keeps its place and kingdom.
    /// </summary>
    [Handler]
    public static void Modify(Turn turn, MsgCL2GSModifyLabelRequest request, MsgGS2CLModifyLabelReply reply) =>
        (_, reply.UpdateTime) = Own(turn, reply.Id = request.Id).Write(turn, request.LabelId, request.Content);

    [Handler]
    public static void Delete(Turn turn, MsgCL2GSDeleteLabelRequest request, MsgGS2CLDeleteLabelReply reply) =>
        turn.Drop(Own(turn, reply.Id = request.Id));

    /// <summary>
    /// Another player's mark is refused in the same way as one that does not exist.
    /// </summary>
    private static Bookmark Own(Turn turn, ulong id) =>
        turn.RowsOf<Bookmark>(turn.Player).Find(mark => (ulong)mark.Id == id) ?? throw new Refusal(ErrorCode.KEclabelNoExist);

    private (ulong Id, ulong Time) Write(Turn turn, uint type, string text)
    {
        // Comes before any field is set, so a refused change leaves the mark as it was.
        Check(turn, type, Personal, text);
        (Type, Text, Time) = ((int)type, text, turn.Now);
        turn.Save(this);
        // Read after saving, so that the reply to Add carries the id under which the new row is
        // stored.
        return ((ulong)Id, (ulong)Time);
    }

    private LabelBaseData ToWire() => new()
    {
        Id = (ulong)Id, LabelId = (uint)Type, Pos = new MapPoint(X, Y).ToWire(), Content = Text, KingdomId = KingdomId,
        UpdateTime = (ulong)Time,
    };
}
