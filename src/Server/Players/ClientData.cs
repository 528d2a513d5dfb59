using SQLite;

namespace Server;

/// <summary>A text that the client asks the server to keep for it.</summary>
[Table("client_data")]
internal sealed class ClientData
{
    private const int LastSlot = 4;

    [Indexed("client_data_key", 1, Unique = true)]
    public long PlayerId { get; set; }

    [Indexed("client_data_key", 2, Unique = true)]
    public int Slot { get; set; }

    public string Text { get; set; } = "";

    [Handler]
    public static void Update(Turn turn, MsgCL2GSUpdateClientLocalDataRequest request)
    {
        Refusal.Unless((int)request.Type is >= 1 and <= LastSlot, ErrorCode.KEcgeneralInvalidParameter);
        turn.Db.InsertOrReplace(new ClientData { PlayerId = turn.Player.Id, Slot = (int)request.Type, Text = request.Data });
    }

    /// <summary>Every slot from 0, the empty ones too: the client writes only to those that it has been given.</summary>
    public static string[] SlotsOf(Turn turn)
    {
        var playerId = turn.Player.Id;
        var slots = Enumerable.Repeat("", LastSlot + 1).ToArray();
        foreach (var row in turn.Db.Table<ClientData>().Where(row => row.PlayerId == playerId))
            slots[row.Slot] = row.Text;
        return slots;
    }
}
