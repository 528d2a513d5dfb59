/*
 * Lets a world full of computer players run for hours, days or weeks of game time and checks what
 * they have done. Each test sets IsPopulated and then calls Restart before anybody enters, so that
 * the world is opened with the option in place. Time moves by the player's own "time +N" command,
 * or by Server.SkipTime, which needs no connection; the state is then read inside Server.Run. Each
 * test also asserts that Logged is empty, so something logged on the way fails it even when the
 * outcome is right.
 */
namespace Server.Tests;

/// <summary>The computer players go about their business round a grown player, who only watches.</summary>
public sealed class LivingWorldTests : WorldTest
{
    [Fact]
    public void Two_hours_of_rallies_raids_and_building_go_by_without_a_fault()
    {
        Options = Options with { IsPopulated = true };
        Restart();
        var player = Enter();
        var home = player.Notice<MsgGS2CLMapDataNotice>().Castle.Position;
        player.Ask<MsgGS2CLViewMapReply>(new MsgCL2GSViewMapRequest { Position = home });
        Gm(player, "townhall 14", "build 16 8", "troops 10103 9000", "alliance OAK", "members 7", "land", "war fort", "war flag",
            "war rally", "scoutme");
        var lands = Server.Run(turn => Alliances.All(turn).ConvertAll(alliance => Stronghold.Of(turn, alliance.Id)));
        // Each pair is the number of buildings an alliance has and how many of them are not yet
        // active, in the order of Alliances.All: (16, 1) is sixteen buildings with one still
        // inactive.
        Assert.Equal([(16, 0), (16, 1), (6, 0)], lands.Select(land => (land.Count, land.Count(building => !building.IsActive))));

        HashSet<uint> mails = [];
        // 480 steps of 15 seconds make 7200 seconds, the two hours of the name.
        for (var step = 0; step < 480; step++)
        {
            Gm(player, "time +15");
            // Gathered after each step, because Notices does not keep what came with earlier
            // commands; a look at the end would see the last step's mails alone.
            mails.UnionWith(player.Notices.OfType<MsgGS2CLMailNewNotice>().Select(notice => notice.Mail.MailType));
        }

        Assert.Empty(Logged);
        // The first set is the one that must be contained, so further kinds of mail do no harm.
        Assert.Superset(new HashSet<uint> { (uint)MailType.KMailBattleReport, (uint)MailType.KMailBeScoutedCastle,
            (uint)MailType.KMailGuildBuildingBeAttacked }, mails);
        Assert.NotEmpty(player.Ask<MsgCL2GSGuildGiftOneKeyRecvReply>(new MsgCL2GSGuildGiftOneKeyRecvRequest()).RecvData);
        Assert.NotEmpty(player.Ask<MsgCL2GSQueryCastleReenforceHistoryReply>(new MsgCL2GSQueryCastleReenforceHistoryRequest()).Histories);
    }

    [Theory]
    [InlineData("war rally", false)]
    [InlineData("war rally", true)]
    [InlineData("attackme", true)]
    public void Whoever_leaves_the_game_is_not_attacked_by_the_computer(string attack, bool hasSetOut)
    {
        Options = Options with { IsPopulated = true };
        Restart();
        var player = Enter();
        var id = (long)player.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        Gm(player, "townhall 14", "alliance OAK", attack);
        // With hasSetOut false the loop ends as soon as nothing is on its way, normally at once,
        // which leaves a rally still gathering. With true it goes on, second by second for at most
        // ten minutes, until an approach to the city exists.
        for (var second = 0; second < 600 && hasSetOut != Server.Run(turn => IsComing(turn)); second++)
            Gm(player, "time +1");
        Assert.NotEqual(0, Attackers());

        player.Dispose();
        // The server learns of the closed connection in its own time, so this waits up to ten real
        // seconds for it before game time moves on.
        SpinWait.SpinUntil(() => !Server.Run(turn => turn.World.IsPlaying(id)), TimeSpan.FromSeconds(10));
        // Half an hour of game time, in which an attack that was not called off would have reached
        // the city.
        for (var minute = 0; minute < 30; minute++)
            Server.SkipTime(60);

        Assert.Equal((0, 0), (Attackers(), Server.Run(turn => Walls.Of(turn, turn.PlayerOf(id)).Lost)));
        Assert.Empty(Logged);

        bool IsComing(Turn turn) => Approaches.To(turn, Castles.Of(turn, turn.PlayerOf(id))).Count > 0;

        // Rallies are counted by their target, so one that is still gathering counts before it
        // approaches. The tests compare the sum with zero only.
        int Attackers() => Server.Run(turn => Rally.All(turn).Count(rally => rally.TargetId == turn.PlayerOf(id).CastleEntityId)
            + Approaches.AttackersOf(turn, Castles.Of(turn, turn.PlayerOf(id))).Count);
    }

    [Fact]
    public void Each_night_the_neighbours_follow_the_leading_player_and_make_good_their_losses()
    {
        Options = Options with { IsPopulated = true };
        Restart();
        var player = Enter();
        Gm(player, "townhall 16");
        // Taken before the nights pass, because the level expected of a neighbour is the larger of
        // this one and 10 + 8 * index / 19 in whole numbers: 10 at index 0, 14 at index 10 and 18
        // at index 19. It needs twenty neighbours, listed in the same order both times.
        var before = Halls();
        // Takes the soldiers of everybody, so that the power measured after nine days comes from
        // troops raised since.
        Server.Run(turn => turn.Db.Execute("delete from troops"));

        for (var day = 0; day < 9; day++)
            Gm(player, "time +86400");

        // From six levels behind him to two ahead, and nobody who was larger shrinks.
        Assert.Equal(Enumerable.Range(0, 20).Select(index => Math.Max(before[index], 10 + (8 * index / 19))), Halls());
        Assert.True(Server.Run(turn => ComputerPlayers.Neighbours(turn).Count(lord => Troops.PowerOf(turn, lord) > 10_000)) > 10);
        Assert.Empty(Logged);

        List<int> Halls() => Server.Run(turn => ComputerPlayers.Neighbours(turn).ConvertAll(lord => Building.TownHallLevel(turn.Db, lord.Id)));
    }

    [Theory]
    [InlineData("IRON")]
    [InlineData("ELM")]
    public void In_the_second_week_an_alliance_builds_beside_a_holy_site_and_rallies_on_it(string alliancePlayedIn)
    {
        Options = Options with { IsPopulated = true };
        Restart();
        var player = Enter();
        Gm(player, "townhall 12", $"alliance {alliancePlayedIn}");
        // IRON is watched in both cases; the player is a member of it in one and belongs to ELM in
        // the other.
        var alliance = Server.Run(turn => Alliances.All(turn).Find(each => each.Tag == "IRON")!.Id);
        for (var day = 0; day < 8; day++)
            Gm(player, "time +86400");

        // The goal is noted before the alliance sets about it, so that the place it holds in the
        // end can be compared with the one it had chosen.
        var site = Server.Run(turn => ComputerConquest.Goal(turn, alliance));
        Assert.NotNull(site);
        // Looks once an hour for at most 48 hours. The inner loop makes up the hour in 120 steps
        // of 30 seconds.
        for (var hour = 0; hour < 48 && Server.Run(turn => HolyPlaces.Of(turn, alliance)).Count == 0; hour++)
        {
            for (var step = 0; step < 120; step++)
                Gm(player, "time +30");
        }

        Assert.Equal([site.Id], Server.Run(turn => HolyPlaces.Of(turn, alliance)).Select(place => place.Id));
        Assert.Empty(Logged);
    }

    [Fact]
    public void Week_after_week_the_alliances_reach_for_another_holy_site_also_beyond_their_passes()
    {
        const int Weeks = 9;
        Options = Options with { IsPopulated = true };
        Restart();
        Enter();
        var reached = new List<int>();
        for (var week = 1; week <= Weeks; week++)
        {
            for (var day = 0; day < 7; day++)
                Server.SkipTime(86400);
            // The predicate also acts: an alliance with a goal is given the site on the spot,
            // without a fight, so that it has to look for another a week later. The alliances come
            // one after the other, so the next one chooses after the one before has taken its
            // site.
            reached.Add(Server.Run(turn => Alliances.All(turn).Count(alliance =>
            {
                var site = ComputerConquest.Goal(turn, alliance.Id);
                if (site != null)
                    HolyPlaces.Take(turn, site, alliance);
                return site != null;
            })));
        }

        // With nine weeks the sum must lie between 14 and 18: two sites a week at most, and no
        // more than four short of that over the whole time.
        Assert.InRange(reached.Sum(), 2 * (Weeks - 2), 2 * Weeks);
        Assert.Empty(Logged);
    }

    [Fact]
    public void Whoever_burns_a_neighbours_city_is_attacked_in_turn_once_he_is_there()
    {
        Options = Options with { IsPopulated = true };
        Restart();
        var player = Enter();
        var id = (long)player.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        Gm(player, "townhall 14", "clearfog", "hero 1001 40", "troops 10103 30000");
        // The victim must belong to an alliance, hence the test for an AllianceId other than 0.
        var victim = Server.Run(turn => Castles.Of(turn, ComputerPlayers.Neighbours(turn).Find(lord => lord.AllianceId != 0)!).Id);
        var march = new MsgCL2GSCreateMarchRequest
        {
            Command = new MarchCommand { TargetType = MarchCommandTarget.KMarchCommandTargetBattle, TargetId = (ulong)victim },
            Army = new ArmyData { Hero1 = 1001, CurrentTroops = { new TroopData { TroopId = 10103, TroopUints = 9000 } } },
        };
        Assert.Equal(0, player.Ask<MsgGS2CLCreateMarchReply>(march).ErrorCode);
        // Up to 240 steps of ten seconds, 40 minutes, for the march to arrive and the fight to
        // leave a Grudge under the attacker's own id.
        for (var step = 0; step < 240 && Server.Run(turn => turn.Find<Grudge>(id)) == null; step++)
            Gm(player, "time +10");
        Assert.NotNull(Server.Run(turn => turn.Find<Grudge>(id)));

        player.Dispose();
        SpinWait.SpinUntil(() => !Server.Run(turn => turn.World.IsPlaying(id)), TimeSpan.FromSeconds(10));
        // An hour passes while he is away. The grudge exists by now, so his absence is what keeps
        // the attackers from coming.
        Server.SkipTime(3600);
        Assert.Equal(0, Attackers());

        // A new connection for the same player. Attackers goes by his id and not by the
        // connection, so it works before and after.
        player = Enter();
        for (var step = 0; step < 30 && Attackers() == 0; step++)
            Gm(player, "time +10");
        Assert.Equal(1, Attackers());
        // One private chat seat, so the attacker has opened a single conversation with him.
        Assert.Single(Server.Run(turn => turn.RowsOf<ChatSeat>(turn.PlayerOf(id)).FindAll(seat => seat.Type == ChatType.KChatPrivate)));
        Assert.Empty(Logged);

        int Attackers() => Server.Run(turn => Approaches.AttackersOf(turn, Castles.Of(turn, turn.PlayerOf(id))).Count);
    }
}
