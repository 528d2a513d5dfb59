namespace Server.Tests;

public sealed class WorldFileTests : WorldTest
{
    [Theory]
    [InlineData("newer", "newer version")]
    [InlineData("foreign", "something else")]
    [InlineData("cut", "malformed")]
    [InlineData("scratched", "damaged")]
    [InlineData("empty", "empty")]
    [InlineData("text", "not a database")]
    public async Task A_file_that_holds_no_playable_world_is_named_and_left_as_it_is(string kind, string reason)
    {
        Enter();
        Server.Dispose();
        var content = File.ReadAllBytes(DatabasePath);
        switch (kind)
        {
            case "newer":
                Execute("pragma user_version = 1000");
                break;
            case "foreign":
                File.Delete(DatabasePath);
                Execute("create table recipes (Name)");
                break;
            case "cut":
                File.WriteAllBytes(DatabasePath, content[..(content.Length / 2)]);
                break;
            case "scratched":
                Array.Fill(content, (byte)0x5A, content.Length / 3, 5000);
                File.WriteAllBytes(DatabasePath, content);
                break;
            default:
                File.WriteAllText(DatabasePath, kind == "empty" ? "" : new string('x', 5000));
                break;
        }

        content = File.ReadAllBytes(DatabasePath);
        Restart();

        var error = await Assert.ThrowsAsync<IOException>(() => Server.Ready);
        Assert.Contains(DatabasePath, error.Message);
        Assert.Contains(reason, error.Message);
        Assert.Equal(103, Ticket().ErrorCode);
        Server.Dispose();
        Assert.Equal(content, File.ReadAllBytes(DatabasePath));
    }

    [Fact]
    public async Task A_first_start_that_was_cut_short_is_repeated()
    {
        Server.Dispose();
        File.Move(DatabasePath, DatabasePath + ".new");
        File.WriteAllBytes(DatabasePath + ".new", []);

        Restart();

        await Server.Ready;
        Enter();
    }

    [Fact]
    public void A_world_of_the_first_layout_gets_its_keys_its_cities_and_the_ends_of_its_statuses()
    {
        var before = Enter();
        var (castle, items) = (before.Notice<MsgGS2CLMapDataNotice>().Castle, before.Notice<MsgGS2CLAllItemNotice>());
        Server.Dispose();
        foreach (var table in (string[])["items", "statuses"])
        {
            Execute($"create table old as select PlayerId, {(table == "items" ? "ItemId, Count" : "StatusId, EndTime")} from {table}");
            Execute($"drop table {table}");
            Execute($"alter table old rename to {table}");
        }

        Execute($"alter table players add column CastleX default {castle.Position.X}");
        Execute($"alter table players add column CastleY default {castle.Position.Y}");
        Array.ForEach(["drop table entities", "drop table due", "pragma user_version = 0"], Execute);
        Restart();

        var after = Enter();
        Assert.Equal((castle, items), (after.Notice<MsgGS2CLMapDataNotice>().Castle, after.Notice<MsgGS2CLAllItemNotice>()));
        Gm(after, "give 101030001 1", "time +300000");
        after.Notice<MsgGS2CLRemoveStatusNotice>();
    }
}
