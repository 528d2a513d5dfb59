/*
 * Checks how chat messages become the text and the links a player sees, above all when another
 * player has sent something odd. Messages go in through Say as notices from the server, and the
 * tests read the text, kind and data of the stored line. A share that cannot be read has to end as
 * a plain line that leads nowhere, which AssertPlain checks.
 */
using System.IO.Compression;
using System.Text;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Protomsg;
using static Protomsg.ChatContentType;

namespace Client.Tests;

public sealed class ChatTextTests : ChatTest
{
    /// <summary>
    /// Contains the tags for size and link, which would take effect if the text reached the screen
    /// unchanged.
    /// </summary>
    private const string Hostile = "<size=500><href=evil>x</href>";

    /// <summary>
    /// Each entry breaks at a different stage: the Base64, the compression, the character encoding,
    /// the shape of the JSON, a missing position, coordinates outside the map, an unsuitable type,
    /// and at last a name with half of a surrogate pair.
    /// </summary>
    public static TheoryData<string> Nonsense =>
    [
        "not base64", Convert.ToBase64String([1, 2, 3]), Zip([0xff, 0xfe]), Zip("null"), Zip("[1]"), Zip("{\"Type\":0,\"SubType\":10}"),
        Zip("{\"SubType\":10,\"PosData\":{\"GridX\":1201}}"), Zip("{\"SubType\":10,\"PosData\":{\"GridY\":-1}}"),
        Zip("{\"SubType\":7,\"PosData\":{}}"), Zip("{\"Type\":1,\"SubType\":10,\"PosData\":{}}"),
        Zip("{\"SubType\":10,\"PosData\":{\"Name\":\"\\ud800\"}}"),
    ];

    /// <summary>
    /// An id of 0 counts as meant for the player just like his own. The closing tag carries the
    /// background, which is 0 for a mention of somebody else.
    /// </summary>
    [Theory]
    [InlineData(Rid, true, "Hi <mark=#2F6FB8>@Bo</mark#CFE2F7FF>!")]
    [InlineData(0, true, "Hi <mark=#2F6FB8>@Bo</mark#CFE2F7FF>!")]
    [InlineData(5, false, "Hi <mark=#2F6FB8>@Bo</mark0>!")]
    public void A_mention_is_marked_and_counts_for_whom_it_is_meant(long id, bool isMeant, string shown)
    {
        // An unknown emoji and a mention without a name follow the real one, and both vanish from
        // the text shown.
        Assert.Equal(shown, Say(Line(1, $"Hi {ChatProxy.GetAtStr("Bo", id)}#/e99##@At&7#!", KChatSpecialText))!.GetMsg());
        Assert.Equal(isMeant, Chat.IsSomeOneAtPlayer());
    }

    /// <summary>
    /// The number must be a known emoji: 99 is not, and 99999999999 does not even fit an int. Both
    /// remain text.
    /// </summary>
    [Theory]
    [InlineData("#/e1001#", KChatInfoText, EnumMsgType.Emoji, 1001)]
    [InlineData("#/e99#", KChatInfoText, EnumMsgType.Text, 0)]
    [InlineData("#/e99999999999#", KChatInfoText, EnumMsgType.Text, 0)]
    [InlineData("1001", KChatPureEmoticon, EnumMsgType.Emoji, 1001)]
    [InlineData("smile", KChatPureEmoticon, EnumMsgType.Text, 0)]
    public void Only_known_emoji_become_pictures(string text, ChatContentType type, EnumMsgType kind, int data)
    {
        var line = Say(Line(1, text, type))!;
        Assert.Equal((kind, data), (line.msgType, line.GetData()));
    }

    [Fact]
    public void Nothing_that_a_player_writes_is_markup()
    {
        var place = new ChatShareData { PosData = new() { Name = Hostile, GuildName = Hostile }, Content = Hostile };
        Say(Line(1, Hostile));
        Say(Line(2, Hostile, KChatSpecialText));
        Say(Line(3, ChatProxy.GetAtStr(Hostile, 5), KChatSpecialText));
        Say(Line(4, Hostile, KChatPureEmoticon));
        Say(Line(5, Hostile, KChatJoinTalk));
        Say(Line(6, ChatProxy.ShareDataToString(place), KChatSharePosition));
        Say(Line(7, "", KChatShareMail, extra: Any.Pack(Skirmish(Hostile))));
        var name = UIHelper.GetChatPlayerName(ChatType.KChatKing, new ContactInfo { name = Hostile, guildName = Hostile });

        // Seven messages make eight lines, since the comment of the shared place becomes a line of
        // its own.
        Assert.Equal(8, World.ChatMsgList.GetAllMsgCount());
        Assert.All(World.ChatMsgList.ChatMsg.Select(line => line.GetMsg()).Append(name), shown =>
        {
            Assert.DoesNotMatch("</?(size|href)", shown);
            // Apart from the word joiners put into it, the text must still be complete: markup is
            // broken up and not cut out.
            Assert.Contains(Hostile, shown!.Replace("\u2060", ""), StringComparison.Ordinal);
        });
    }

    [Fact]
    public void A_shared_place_brings_its_comment_and_flies_there_until_it_is_old()
    {
        var share = new ChatShareData { PosData = new() { GridX = 120, GridY = 340, GuildName = "ABC", Name = "王\"\\" }, Content = "Here" };
        var text = ChatProxy.ShareDataToString(share);
        using (var json = new StreamReader(new GZipStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress)))
        {
            // Compared as a whole, so the order of the fields, the null entries and the unescaped
            // characters are all part of the format.
            Assert.Equal(
                """{"Type":0,"SubType":10,"PosData":{"GridX":120,"GridY":340,"GuildName":"ABC","Name":"王\"\\","NameLanguageKey":0},"MailData":null,"Content":"Here"}""",
                json.ReadToEnd());
        }

        Say(Line(5, text, KChatSharePosition));
        var line = Say(Line(6, text, KChatSharePosition))!;
        Assert.Equal("[City] [ABC]王\"\\ (#1 X:120 Y:340)", line.GetMsg());
        // Each share is followed by its comment, which has no index of the server and gets -1. The
        // first index must still be 5.
        Assert.Equal([5L, -1, 6, -1], Ids(World));
        Assert.Equal(5, World.FirstUniqueIndex);

        var camera = WorldCamera.At(500, 500, 1000);
        Assert.True(Chat.ProcessShareMsg(line));
        Clock.Run(1.5);
        // One grid cell measures 6 units: 120 and 340 become 720 and 2040.
        AssertNear(new Vector2(720, 2040), camera.GetViewCenter());

        // One second older than a share may be, so it no longer leads anywhere.
        line.timeStamp = ServerNow - Data.Config.shareTime - 1;
        Assert.False(Chat.ProcessShareMsg(line));
    }

    [Fact]
    public void A_shared_pass_tells_its_level()
    {
        var pass = Data.Get<PassDefine>(20002);
        var place = Data.Get<StaticObjectConfigDefine>(pass.id);
        var (x, y) = PosHelper.ClientUnitToClientPos(new Vector2(place.PosX, place.PosY));

        // The share holds only the place and the key of the name, so the level has to be found
        // from those.
        var share = new ChatShareData { PosData = new() { GridX = x, GridY = y, NameLanguageKey = pass.name } };

        Assert.Equal("Level 2 Pass", share.Words().Subject);
    }

    [Theory]
    [MemberData(nameof(Nonsense))]
    public void A_place_that_makes_no_sense_is_a_plain_share(string text) => AssertPlain(Line(1, text, KChatSharePosition));

    [Fact]
    public void A_share_of_100_megabytes_is_plain_and_is_not_unpacked()
    {
        // The JSON is valid and the padding is only spaces, so nothing but its size can make this
        // share plain.
        var bomb = Line(1, Zip("{\"SubType\":10,\"PosData\":{}}" + new string(' ', 100_000_000)), KChatSharePosition);
        // Taken after the message was built, so that its own hundred megabytes do not count; the
        // limit is a tenth of what unpacking would need.
        var before = GC.GetAllocatedBytesForCurrentThread();
        AssertPlain(bomb);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
    }

    [Fact]
    public void Only_a_readable_report_is_shared_as_mail()
    {
        var broken = Skirmish("Bo");
        broken.Content.Value = ByteString.CopyFrom(0xff);
        // In turn: no body, an unreadable one, a letter that is no report, and a report whose
        // content is damaged inside.
        Any?[] bodies = [null, new Any { Value = ByteString.CopyFrom(0xff) }, Any.Pack(Letter(1)), Any.Pack(broken)];
        foreach (var (id, body) in bodies.Index())
            AssertPlain(Line(id, "", KChatShareMail, extra: body));

        var line = Say(Line(9, "", KChatShareMail, extra: Any.Pack(Skirmish("Bo"))))!;
        Assert.Equal("[Defeat] In the field against [ABC]Bo", line.GetMsg());
        Assert.True(Chat.ProcessShareMsg(line));
        // The report was requested once, with the very object that the line holds.
        Assert.Same(line.GetData(), Assert.Single(Requested).Data);
    }

    private static void AssertPlain(ChatMessage message)
    {
        var line = Say(message)!;
        Assert.Equal("Share", line.GetMsg());
        Assert.False(Chat.ProcessShareMsg(line));
    }

    private static string Zip(string json) => Zip(Encoding.UTF8.GetBytes(json));

    private static string Zip(byte[] bytes)
    {
        using var packed = new MemoryStream();
        // Has to be closed before the bytes are taken, because the end of the compressed data is
        // written only then.
        using (var zip = new GZipStream(packed, CompressionLevel.Optimal))
            zip.Write(bytes);
        return Convert.ToBase64String(packed.ToArray());
    }
}
