using SQLite;

namespace Server;

/// <summary>A text that the client asks the server to keep for it.</summary>
[Table("client_data")]
internal sealed class ClientData : PlayerRow
{
    private const int HideNameSlot = 4, LastSlot = 4;

    public int Slot { get; set; }

    public string Text { get; set; } = "";

    [Handler]
    public static void Update(Turn turn, MsgCL2GSUpdateClientLocalDataRequest request)
    {
        Refusal.Unless((int)request.Type is >= 1 and <= LastSlot, ErrorCode.KEcgeneralInvalidParameter);
        turn.Db.Execute("delete from client_data where PlayerId = ? and Slot = ?", turn.Player.Id, (int)request.Type);
        turn.Save(new ClientData { PlayerId = turn.Player.Id, Slot = (int)request.Type, Text = request.Data });
    }

    /// <summary>The player's setting to give gifts unnamed.</summary>
    public static bool HidesName(Turn turn, Player player) => SlotsOf(turn, player)[HideNameSlot] == "1";

    /// <summary>Every slot from 0, the empty ones too: the client writes only to those that it has been given.</summary>
    public static string[] SlotsOf(Turn turn, Player player)
    {
        var slots = Enumerable.Repeat("", LastSlot + 1).ToArray();
        foreach (var row in turn.RowsOf<ClientData>(player))
            slots[row.Slot] = row.Text;
        return slots;
    }
}
