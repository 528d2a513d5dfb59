/*
 * Stores the map marks of an alliance and keeps its members informed of them. Add, Modify and
 * Cancel all go through Set and Remove, which change the rows and push a notice to the alliance.
 * The serialized Data holds all that clients see, while Type is kept beside it for finding a mark.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>A place that an officer has marked for the alliance, which has one mark of each type.</summary>
[Table("alliance_marks")]
internal sealed class AllianceMark : AllianceRow
{
    private const int OfAlliance = 2;

    public int Type { get; set; }

    /// <summary>A <see cref="GuildLabelBaseData"/>.</summary>
    public byte[] Data { get; set; } = [];

    [Entry(EntryOrder.Alliance)]
    public static IMessage[] OnEntry(Turn turn, Player player) => Alliances.Of(turn, player) is { } alliance
        ? [new MsgGS2CLGuildLabelListNotice { Data = new GuildLabelData { Datas = { turn.RowsOf<AllianceMark>(alliance)
        .Select(mark => mark.Read()) } } }]
        : [];

    /// <summary>
    /// Set runs while the mail's body is being built, so if it refuses, no mail goes out.
    /// </summary>
    [Handler]
    public static void Add(Turn turn, MsgCL2GSAddGuildLabelRequest request, MsgGS2CLAddGuildLabelReply reply) =>
        Alliances.MailAll(turn, Alliances.Require(turn, turn.Player, GuildRoot.flag), MailType.KMailGuildAddLabel, new AddGuildLabelContent
        {
            Name = turn.Player.Name, Data = Set(turn, request.LabelId, Land.Inside(request.Pos).ToWire(), request.Content),
        });

    [Handler]
    public static void Cancel(Turn turn, MsgCL2GSCancelGuildLabelRequest request, MsgGS2CLCancelGuildLabelReply reply) =>
        Remove(turn, reply.LabelId = request.LabelId);

    [Handler]
    public static void Modify(Turn turn, MsgCL2GSModifyGuildLabelRequest request, MsgGS2CLModifyGuildLabelReply reply)
    {
        // Remove is an argument, so it runs before Set: a missing old mark refuses the request
        // before anything is set, and the place of the dropped mark passes on to the new one.
        Set(turn, request.LabelId, Remove(turn, request.OldLabelId).Pos, request.Content);
        reply.UpdateTime = (ulong)turn.Now;
    }

    /// <summary>
    /// This also checks the right to mark, so Set and Remove need no check of their own.
    /// </summary>
    private static AllianceMark? Find(Turn turn, uint type) =>
        turn.RowsOf<AllianceMark>(Alliances.Require(turn, turn.Player, GuildRoot.flag)).Find(mark => mark.Type == type);

    private static GuildLabelBaseData Set(Turn turn, uint type, vector2d place, string text)
    {
        var player = turn.Player;
        // Reusing the row of this type is what keeps the alliance to one mark of each type.
        var mark = Find(turn, type) ?? new AllianceMark { AllianceId = player.AllianceId, Type = (int)type };
        Bookmark.Check(turn, type, OfAlliance, text);
        var data = new GuildLabelBaseData { Id = type, LabelId = type, Pos = place, Content = text, PlayerId = (ulong)player.Id,
            Name = player.Name, UpdateTime = (ulong)turn.Now };
        mark.Data = data.ToByteArray();

        // A place has one mark, so setting another type there changes its type.
        foreach (var other in turn.RowsOf<AllianceMark>(Alliances.Require(turn, player))
            .Where(each => each.Type != type && each.Read().Pos.Equals(place)))
            Remove(turn, (uint)other.Type);
        // If type 3 is set where type 1 stands, members first get the cancel notice for 1 and then
        // the change notice for 3.
        turn.Save(mark);
        turn.PushToAlliance(player.AllianceId, new MsgGS2CLGuildLabelChangeNotice { Data = data });
        return data;
    }

    private static GuildLabelBaseData Remove(Turn turn, uint type)
    {
        var mark = Find(turn, type) ?? throw new Refusal(ErrorCode.KEclabelNoExist);
        turn.Drop(mark);
        turn.PushToAlliance(mark.AllianceId, new MsgGS2CLCancelGuildLabelNotice { LabelId = type });
        // The row is dropped, but the object still holds its Data, from which Modify takes the
        // place.
        return mark.Read();
    }

    private GuildLabelBaseData Read() => GuildLabelBaseData.Parser.ParseFrom(Data);
}
