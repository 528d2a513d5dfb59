/*
 * Tests the way into the game, from account and key to a running session. Ticket gets a session
 * for an account, LogIn presents it on a game connection, and Enter goes on to collect the notices
 * that describe the world to the client. The tests cover who is refused, what becomes of an older
 * link, what a new player and city contain, and what is kept on disk. Those that read the files
 * dispose of the server first.
 */
using System.Text;
using Google.Protobuf;
using Protocol;

namespace Server.Tests;

public class LoginTests : WorldTest
{
    [Theory]
    [InlineData(7, 0, 1038)]
    [InlineData(7, 999, 1036)]
    [InlineData(0, 101, 1009)]
    public void A_login_that_cannot_make_a_player_leaves_none(ulong account, uint camp, int code)
    {
        var refused = Ticket(account, camp, "first key");

        // A refusal still names kingdom 1 but has no session. The next login then gets player 1,
        // so the refused one has used up no id.
        Assert.Equal((code, "", 1u), (refused.ErrorCode, refused.LoginSession, refused.KingdomId));
        Assert.Equal(1ul, Ticket().PlayerId);
    }

    /// <summary>The dispatcher passes over a field of no known kind, and then asks for the key.</summary>
    [Fact]
    public void A_login_has_a_key_whatever_else_is_in_it()
    {
        var login = new MsgCL2LSLoginRequest { Account = 7, WebSession = Key };
        // 0x7E is 15 × 8 + 6: field 15 with wire type 6, which protobuf does not define. It stands
        // before the login, so the reader has to get past it to find the key.
        byte[] body = [0x7E, .. login.ToByteArray()];

        Assert.NotNull(SentKey.Read(MessageCatalog.Find(login.GetType())!.Id, body, _ => null));
    }

    [Fact]
    public void An_account_opens_only_to_its_key_and_keeps_its_player()
    {
        // The largest account number does not fit a signed 64-bit integer, yet it has to find the
        // same player again. The camp 301 of the later login is ignored, as the player already has
        // 201.
        var first = Ticket(ulong.MaxValue, camp: 201);

        Assert.Equal(1012, Ticket(ulong.MaxValue, key: "another").ErrorCode);
        Assert.Equal(0, Connect().LogIn(first));

        var again = Ticket(ulong.MaxValue, camp: 301);
        Assert.Equal(("127.0.0.1", (uint)Server.Port), (again.NetAddress.Ip, again.NetAddress.Port));
        var player = Connect().Enter(again).Notice<MsgGS2CLPlayerBaseNotice>();
        Assert.Equal((first.PlayerId, 201u), (player.PlayerId, player.CampId));
    }

    [Fact]
    public void Neither_key_nor_session_is_stored()
    {
        var ticket = Ticket();
        Server.Dispose();

        // Latin1 turns each byte into one character, so plain text can be found within binary
        // files. Finding Lord1 proves that the search works, without which the two absences would
        // mean little.
        var stored = Encoding.Latin1.GetString([.. Directory.GetFiles(Folder).SelectMany(File.ReadAllBytes)]);
        Assert.Contains("Lord1", stored);
        Assert.DoesNotContain(Key, stored);
        Assert.DoesNotContain(ticket.LoginSession, stored);
    }

    [Fact]
    public void A_session_serves_only_its_player_and_only_until_the_next_login()
    {
        var replaced = Ticket();
        var current = Ticket();
        var other = Ticket(account: 8);
        var caller = Connect();

        // One connection serves all tries, so a refused session leaves it usable. The second try
        // pairs a current session with another player's id. After a login has succeeded, even a
        // valid ticket of another player gets 1008.
        Assert.Equal(1010, caller.LogIn(replaced));
        Assert.Equal(1010, caller.LogIn(new MsgLS2CLLoginReply(other) { PlayerId = current.PlayerId }));
        Assert.Equal(1010, caller.LogIn(new MsgLS2CLLoginReply { PlayerId = 99 }));
        Assert.Equal(0, caller.LogIn(current));
        Assert.Equal(1008, caller.LogIn(other));
    }

    [Fact]
    public void A_reconnect_replaces_the_old_link_silently_and_is_told_everything_again()
    {
        var ticket = Ticket();
        var old = Connect().Enter(ticket);

        var renewed = Connect().Enter(ticket);

        // Both links used the same ticket, with no new login between, so the old one ends without
        // the kickout notice that a new login causes.
        Assert.Empty(old.ReadToEnd());
        Assert.Equal(old.Notices, renewed.Notices);
    }

    [Fact]
    public void A_second_login_kicks_the_first_out_and_nobody_else()
    {
        var first = Enter();
        var neighbour = Enter(account: 8);

        Enter();

        Assert.Equal([new MsgGS2CLKickoutNotice { Reason = KickoutReason.KKickoutReasonDuplicateLogin }], first.ReadToEnd());
        neighbour.Ping();
    }

    [Fact]
    public void Entering_gives_the_time_and_then_the_notices_in_the_order_that_the_client_needs()
    {
        var caller = Connect();
        caller.LogIn(Ticket());

        var reply = caller.Ask<MsgGS2CLEnterGameReply>(new MsgCL2GSEnterGameRequest());
        var alive = caller.Ask<MsgGS2CLKeepLiveReply>(new MsgCL2GSKeepLiveRequest { ClientTime = 123 });

        Assert.Equal((Clock.Seconds * 1000, Clock.Seconds * 1000, 123), (reply.ServerTime, alive.ServerTime, alive.ClientTime));
        int[] needed = [10003, 10112, 10001, 10283, 10229, 10615, 10623, 10803];
        // Other notices are filtered out and may stand anywhere between, but a missing, repeated
        // or misplaced one of these eight fails.
        Assert.Equal(needed, caller.Notices.Select(notice => MessageCatalog.Find(notice.GetType())!.Id).Where(needed.Contains));
    }

    [Fact]
    public void A_new_player_has_what_the_tables_say()
    {
        var caller = Connect().Enter(Ticket(camp: 201));

        var player = caller.Notice<MsgGS2CLPlayerBaseNotice>();
        Assert.Equal((Defaults.food, Defaults.gold, Defaults.e_money), ((int)player.Food, (int)player.Gold, (int)player.Emoney));
        Assert.Equal(("2|101", 5, 9, 1u), (player.Head, player.ClientLocalDatas.Count, player.Currencies.Count, player.Level));
        Assert.Equal(Defaults.displayphotoframe, player.DisplayPhotoFrame);
        // Sorting is done on the expected side alone, so the notice itself has to list the items
        // in that order.
        Assert.Equal(Defaults.item.Order(), caller.Notice<MsgGS2CLAllItemNotice>().Infos.Select(item => $"{item.ItemId}*{item.Count}"));

        var troops = Assert.Single(caller.Notice<MsgGS2CLAllArmyNotice>().Infos[0].ArmyInfo);
        Assert.Equal(Defaults.troop_id, [$"{troops.ArmyId}*{troops.Count}"]);
        Assert.True(player.Power > troops.Count * (ulong)Tables.Get<TroopDefine>((int)troops.ArmyId).power);
    }

    [Fact]
    public void The_first_shield_runs_out_also_while_the_server_is_down()
    {
        var seconds = Tables.Get<NormalStatusDefine>(Defaults.peaceshield).time;
        var shield = Assert.Single(Enter().Notice<MsgGS2CLStatusInfoNotice>().Statuses.Statuses);
        Assert.Equal(Clock.Seconds + seconds, shield.EndTime);

        // Advancing by exactly the shield's length shows that it is already over in its end
        // second.
        Clock.Advance(seconds);
        Restart();

        Assert.Empty(Enter().Notice<MsgGS2CLStatusInfoNotice>().Statuses.Statuses);
    }

    [Fact]
    public void Each_city_has_a_place_of_its_own_in_the_middle_of_its_open_fog()
    {
        var first = Enter().Notice<MsgGS2CLMapDataNotice>().Castle;
        var caller = Enter(account: 8);

        var castle = caller.Notice<MsgGS2CLMapDataNotice>().Castle;
        Assert.NotEqual(first.Position, castle.Position);
        Assert.Equal((100000ul, 100001ul), (first.EntityId, castle.EntityId));

        var words = caller.Notice<MsgGS2CLMapFogDataNotice>().FogData.Bitmap;
        // The bitmap has one bit per tile: 400 × 400 / 64 = 2,500 words. The open square is 7 × 7
        // = 49 tiles, and its corners lie three rows and three columns from the middle, 3 × 400 +
        // 3 = 1,203.
        var open = Enumerable.Range(0, 400 * 400).Where(tile => ((words[tile / 64] >> (tile % 64)) & 1) == 1).ToArray();
        var middle = (castle.Position.X / 18000) + (castle.Position.Y / 18000 * 400);
        Assert.Equal((2500, 49, middle - 1203, middle + 1203), (words.Count, open.Length, open[0], open[^1]));
    }

    [Fact]
    public void The_city_is_the_default_one_with_a_free_builder_and_one_to_hire()
    {
        var city = Enter().Ask<MsgGS2CLCityInfoReply>(new MsgCL2GSCityInfoRequest());

        var buildings = city.Map.Buildings.Select(building => ((int)building.Type, building.Position.X, building.Position.Y));
        // A run of road gives its first X and one type per tile, so three types from X 5 cover 5,
        // 6 and 7. Unrolled like this, roads and buildings together must match the rows of the
        // table.
        var roads = city.Map.Road.Rows.SelectMany(row =>
            row.E.SelectMany(run => run.V.Select((type, i) => ((int)type, (int)run.X + i, (int)row.Y))));
        var planned = Tables.All<DefaultBuildingDefine>().Select(row => (row.building_id, row.x, row.y));
        Assert.Equal(planned.Order(), buildings.Concat(roads).Order());
        Assert.Distinct(city.Map.Buildings.Select(building => building.Id));
        Assert.Equal([(0u, 0L), (0u, 1L)], city.Queue.Works.Select(work => (work.BuildingId, work.ExpiredTime)));
    }

    [Fact]
    public void What_a_client_asks_by_itself_is_answered()
    {
        var caller = Enter();

        Assert.Equal(0, caller.Ask<MsgGS2CLClientLogInfoReply>(new MsgCL2GSClientLogInfoRequest()).ErrorCode);
        Assert.Equal(0, caller.Ask<MsgGS2CLMileStoneInfoReply>(new MsgCL2GSMileStoneInfoRequest()).ErrorCode);
        Assert.Equal(0ul, caller.Ask<MsgGS2CLGuildBaseInfoReply>(new MsgCL2GSGuildBaseInfoRequest()).Info.GuildId);
        // Here the type named Notice answers the request, and the type named Reply arrives among
        // the notices.
        caller.Ask<MsgGS2CLPlayerAllActivityNotice>(new MsgCL2GSAllActivityInfosRequest());
        Assert.NotNull(caller.Notice<MsgCL2GSAllActivityInfosReply>().Infos);
        Assert.Empty(Logged);
    }

    /// <summary>A server that nobody has seeded is played by people, and prepares itself for them.</summary>
    [Fact]
    public void A_rehearsed_entry_changes_nothing_in_the_world()
    {
        Enter();
        // What a start after a day down changes is saved before the snapshot is taken, so it
        // cannot be mistaken for an effect of the rehearsal.
        Restart(downSeconds: TimeSpan.SecondsPerDay);
        Server.Dispose();
        var before = WorldFile();

        Options = Options with { Seed = null };
        Restart();
        Server.SkipTime(0);
        Server.Dispose();

        Assert.Equal(before, WorldFile());
        Assert.Empty(Logged);
    }

    private List<string> WorldFile()
    {
        using var db = new SQLite.SQLiteConnection(DatabasePath);
        return db.QueryScalars<string>("select name from sqlite_master where type = 'table' order by name").ConvertAll(table =>
        {
            var columns = db.GetTableInfo(table).Select(column => $"quote(\"{column.Name}\")");
            // quote writes null as the word NULL; a bare null would make the whole joined row
            // null, and group_concat would skip it. A table without rows gives just its name.
            return $"{table}: " + db.ExecuteScalar<string>($"select group_concat({string.Join("||','||", columns)}, ';') from \"{table}\"");
        });
    }
}
