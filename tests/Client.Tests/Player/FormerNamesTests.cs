namespace Client.Tests;

/// <summary>What is kept for a role on somebody else's server is still there after an update, and when the server moves.</summary>
public sealed class FormerNamesTests : ModelTest
{
    private const string Draft = "Dear neighbour", TalkMark = "DeletedMsgIndexKChatPrivate", Setting = TipRemindProxy.StoreBuyRemind;

    [Theory]
    [InlineData("", "localhost")]
    [InlineData("@localhost%3A11030", "localhost")]
    [InlineData("@203.0.113.9%3A11030", "203.0.113.9")]
    public void It_gets_its_present_name(string formerSuffix, string host)
    {
        if (host != "localhost")
            Preferences.SetString("FirstAddress_7_203.0.113.9:11030", "198.51.100.7:11030");
        var former = $"{Rid}{formerSuffix}";
        Use(host);
        File.WriteAllText(MailCache.GetDBPath(Rid), "");
        Directory.CreateDirectory(Path.Combine(AppFolders.Persistent, "EmailDraftWrite"));
        File.WriteAllText(Path.Combine(AppFolders.Persistent, "EmailDraftWrite", $"{former}_Content"), Draft);
        Preferences.SetInt($"{TalkMark}{former}120", 5);
        Preferences.SetInt($"{Setting}{Rid}", 1);

        FormerNames.TakeOver(Player, Proxy<NetProxy>());

        Assert.Equal(Draft, MailDrafts.Load(EmailDraftType.Write)?.Content);
        Assert.Equal(5, Preferences.GetInt($"{TalkMark}{Player.StoredName}120"));
        Assert.Equal(1, TipRemindProxy.GetInt(Setting));

        // The same server by another of its names.
        Use(host == "localhost" ? "127.0.0.1" : "198.51.100.7");
        Assert.Equal(Draft, MailDrafts.Load(EmailDraftType.Write)?.Content);
    }

    /// <summary>Two servers know him by the same number, and the one has moved to where the other was.</summary>
    [Fact]
    public void What_is_kept_for_a_role_on_another_server_stays_when_this_one_moves_to_its_address()
    {
        Preferences.SetString("FirstAddress_7_203.0.113.9:11030", "198.51.100.7:11030");
        var other = $"{Setting}{Rid}@203.0.113.9%3A11030";
        Preferences.SetInt(other, 1);
        Use("203.0.113.9");
        Preferences.SetInt($"{TipRemindProxy.IsFirstLogin}{Player.StoredName}", 1);
        Preferences.SetInt($"{Setting}{Player.StoredName}", 0);

        FormerNames.TakeOver(Player, Proxy<NetProxy>());

        Assert.Equal((1, 0), (Preferences.GetInt(other), Preferences.GetInt($"{Setting}{Player.StoredName}")));
    }

    private static void Use(string host) => Proxy<NetProxy>().SaveLoginInfo(host, 11030, "7", "", "", 0);
}
