/*
 * Shows the alliance message window for a made-up guild and plays the server's part by sending the
 * page of messages itself. Open registers the models and proxy, then shows the window with a
 * callback that sends the response. Thread turns each entry of s_floors into a floor, with replies
 * where wanted, and Write fills in one message.
 */
using SprotoType;

namespace Client;

/// <summary>Opens the alliance's message board with the page that no server sends.</summary>
public static class SampleBoard
{
    /// <summary>
    /// The position in this list decides the message index, the floor id and which floor gets
    /// replies, so reordering it moves the replies to another speaker.
    /// </summary>
    private static readonly (string Name, string Tag, string Words)[] s_floors =
    [
        ("Maud", "HRTH", "Who holds the northern pass?"),
        ("Wulfric", "IRON", "We do. Bring wheat and you may cross it at any hour of the day, with as many carts as your oxen can pull. "
            + "Bring swords, and you will find the gate shut and the wall manned."),
        ("Aldric", "HRTH", "The hall is open to all who help."),
    ];

    public static void Open()
    {
        UI_Sample_ItemsMediator.RegisterModels();
        if (FindProxy<AllianceProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new AllianceProxy());
        var guild = new GuildInfoEntity { guildId = 1, name = "Wardens of the Hearth", abbreviationName = "HRTH", signs = [5, 11, 37, 4] };
        UI.s_AllianceMsg.Show(guild, () => AppFacade.GetInstance().SendNotification(
            Guild_GetGuildMessageBoard.TagName,
            new Guild_GetGuildMessageBoard.response { messageBoardStatus = true, messages = [.. s_floors.SelectMany(Thread)] }));
    }

    /// <summary>The second floor has more replies than are shown at first.</summary>
    private static IEnumerable<BoardMessageInfo> Thread((string Name, string Tag, string Words) opening, int number)
    {
        // Floors get the indexes 10, 20 and 30. The seven replies to the second take 21 to 27, so
        // more than nine would run into the third floor.
        var floor = Write(10 * (number + 1), opening.Name, opening.Tag, opening.Words);
        floor.floorId = number + 1;
        return number == 1 ? Enumerable.Range(1, 7).Select(Answer).Prepend(floor) : [floor];

        BoardMessageInfo Answer(int i) =>
            Write(floor.messageIndex + i, i % 2 == 0 ? "Maud" : "Ysolde", "HRTH", $"Reply {i}", floor.messageIndex);
    }

    /// <summary>
    /// A higher index means a later message: index 10 is sent 8400 seconds ago, index 30 is sent
    /// 7200 seconds ago. Aldric gets the player's own id, the others their message index.
    /// </summary>
    private static BoardMessageInfo Write(long index, string author, string tag, string words, long answers = 0) => new()
    {
        messageIndex = index, replyMessageIndex = answers, sendTime = ServerNow - 9000 + (index * 60), content = words,
        roleInfo = new() { rid = author == "Aldric" ? Proxy<PlayerProxy>().Rid : index, name = author, guildAbbName = tag, headId = 1 },
    };
}
