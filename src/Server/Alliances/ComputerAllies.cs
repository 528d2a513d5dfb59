/*
 * Plays the part of computer players in alliances. Settle founds two alliances among the
 * neighbours and equips them. After that Act runs every 15 seconds: it answers applications of
 * people who are playing, then lets each of their alliances recruit, help, donate and be led. Lord
 * wraps one computer member for these deeds, and what it does when follows from the tick, which is
 * the time divided by Period. The developer commands use the same pieces to fill an alliance on
 * demand.
 */
namespace Server;

/// <summary>What computer players do in and about the alliances of those who are playing, so that one who plays alone has allies.</summary>
internal static class ComputerAllies
{
    /// <summary>
    /// In seconds. With a tick of 15 seconds, 4 ticks make a minute, 8 make two and 12 make three.
    /// </summary>
    private const long Period = 15, HelpDelay = 5;
    /// <summary>
    /// Limits two things separately: the applications waiting at an alliance, and its help requests
    /// that nobody has answered.
    /// </summary>
    private const int MostAsking = 3;
    private const int OpenBulletinText = 3400031, ChoosyBulletinText = 3400032, OpenNameText = 3400101, ChoosyNameText = 3400102;

    /// <summary>Rows of <see cref="AllianceGiftTypeDefine"/>.</summary>
    private const int Spoils = 1;

    /// <summary>The two alliances of the neighbours: one that is open, and one to apply to. Every fifth lord stays free.</summary>
    public static void Settle(Turn turn, List<Player> strongestFirst, MapPoint start)
    {
        // These stay unsaved, with Id 0, until their first lord founds them; the loop below relies
        // on that to tell founding from joining.
        Alliance[] alliances =
        [
            new()
            {
                // The second and third signs are looked up by type and place, to match the rule in
                // AllianceSettings.Set that a sign's type is its position.
                Tag = "ELM", Name = turn.World.Text(OpenNameText), Flag = FlagIcon.Pack([5, Sign(turn, 2, 4), Sign(turn, 3, 5), 4]), Language = 1,
                Bulletin = turn.World.Text(OpenBulletinText),
            },
            new()
            {
                Tag = "IRON", Name = turn.World.Text(ChoosyNameText), Flag = FlagIcon.Pack([1, Sign(turn, 2, 1), Sign(turn, 3, 2), 4]), Language = 1,
                JoinType = GuildJoinType.KGuildJoinTypeApply,
                Bulletin = turn.World.Text(ChoosyBulletinText),
            },
        ];
        // Leaves out the indexes 4, 9, 14 and so on.
        foreach (var (i, lord) in strongestFirst.Index().Where(entry => entry.Index % 5 != 4))
        {
            // Even indexes go to the first alliance and odd ones to the second, so the two
            // strongest lords, 0 and 1, become the founders. The later a lord comes, the lower the
            // rank: 2 and 3 get 4, 5 to 8 get 3, 10 to 13 get 2, and the rest 1.
            var alliance = alliances[i % alliances.Length];
            if (alliance.Id == 0)
                Membership.Found(turn, lord, alliance);
            else
                Membership.Enter(turn, lord, alliance, (GuildPosition)Math.Max(1, 4 - (i / 5)));
        }

        ComputerLands.Settle(turn, alliances, start);
        // Reads the leaders that founding has set, so the list must have held at least two lords.
        foreach (var leader in alliances.Select(alliance => turn.PlayerOf(alliance.LeaderId)))
        {
            // Equips each alliance by running developer commands in the leader's name, so a change
            // to the words of those commands must be made here too.
            foreach (var line in new[] { "depot 150000", "study 101 1 40", "study 102 1", "stock 12", $"gift {Spoils} 3", "keys 300" })
                GmCommands.Run(turn, leader, line);
        }
    }

    [Due("allies", Period = Period)]
    public static void Act(Turn turn, long subject)
    {
        // A fixed list, because the steps below can change who is in an alliance. Applications are
        // answered first, so that the alliance of someone just admitted can be served in the same
        // run.
        var people = turn.World.Playing.Select(link => turn.PlayerOf(link.PlayerId)).ToList();
        foreach (var player in people.Where(player => player.AllianceId == 0))
            AnswerApplication(turn, player);

        // Allies who play at the same time must not have their alliance served twice, hence
        // Distinct. OfType drops the nulls of players who have none.
        foreach (var alliance in people.Select(player => Alliances.Of(turn, player)).OfType<Alliance>().Distinct().ToList())
        {
            // Recruits before the lords are listed, so that a newcomer who gets in can act at
            // once.
            Recruit(turn, alliance);
            Lord[] lords = [.. Alliances.MembersOf(turn, alliance).Where(member => ComputerPlayers.Includes(turn, member))
                .Select(member => new Lord(turn, member, alliance))];
            // The shuffle decides who acts: the first two give help, and the first is also busy.
            // One busy lord a run keeps the pace of donations the same however many members there
            // are.
            turn.Dice.Shuffle(lords);
            Array.ForEach(lords[..Math.Min(2, lords.Length)], lord => lord.GiveHelp());
            lords.FirstOrDefault()?.Busy(turn.Now / Period);
            // The leader acts in every run, whatever the shuffle. If a person leads, none is found
            // and nothing is decided for them.
            Array.Find(lords, lord => lord.IsLeader)?.Lead();
        }
    }

    [Gm("members COUNT [DX DY]",
        "so many new computer players settle nearby and join the player's alliance, whatever its seats; the first perhaps at that place")]
    public static void AddMembers(Turn turn, Player player, GmWords words)
    {
        var alliance = Alliances.Require(turn, player);
        var lords = ComputerPlayers.SettleNear(turn, player, (int)words.Number(0, 1, 200));
        // Just the first newcomer is moved, to a place worked out from the player's own castle.
        if (words.Count > 1)
            Castles.Move(turn, lords[0], words.PlaceFrom(Castles.Of(turn, player).Place, 1));
        foreach (var (i, lord) in lords.Index())
        {
            // The first two get rank 4. After them the ranks go round: index 2 gets 3, index 3
            // gets 1, index 4 gets 2, and index 5 gets 3 again.
            Membership.Enter(turn, lord, alliance, (GuildPosition)(i < 2 ? 4 : 1 + (i % 3)));
            // Gives the boards something to show: donations from 0 to 3900 in steps of 100, and
            // helps from 0 to 59.
            MemberBoards.Score(turn, lord, member => (member.Donated, member.Helped) = (100 * turn.Dice.Next(40), turn.Dice.Next(60)));
        }
    }

    [Gm("applicants COUNT", "so many new computer players apply to the player's alliance")]
    public static void AddApplicants(Turn turn, Player player, GmWords words) =>
        ComputerPlayers.SettleNear(turn, player, (int)words.Number(0, 1, 50))
            .ForEach(lord => Applications.Apply(turn, lord, Alliances.Require(turn, player)));

    /// <summary>
    /// Takes that many computer members in order of id. One who is already building, or has nothing
    /// to build, counts towards the number but does not ask.
    /// </summary>
    [Gm("asking COUNT", "so many computer players of the alliance start a building and ask for help")]
    public static void AddRequests(Turn turn, Player player, GmWords words)
    {
        var alliance = Alliances.Require(turn, player);
        foreach (var lord in Alliances.MembersOf(turn, alliance).Where(member => ComputerPlayers.Includes(turn, member))
            .Take((int)words.Number(0, 1, 200)))
            new Lord(turn, lord, alliance).AskForHelp();
    }

    /// <summary>
    /// The place counts from 0 in the order of the table, so place 4 is the fifth sign of that
    /// type. It throws if there are fewer.
    /// </summary>
    private static int Sign(Turn turn, int type, int place) =>
        turn.Tables.All<AllianceSignDefine>().Where(sign => sign.type == type).ElementAt(place).ID;

    /// <summary>They take their time, so that an application can be seen waiting and be withdrawn.</summary>
    private static void AnswerApplication(Turn turn, Player applicant)
    {
        const long Deliberation = 30;
        // The end time less the time limit is when the application was made, so one made at 1000
        // can be answered from 1030 on. Alliances led by people are passed over, as their leaders
        // decide for themselves.
        var alliance = Applications.Of(turn, applicant, ApplicationKind.Application)
            .Where(row => row.EndTime - turn.Tables.Config.allianceApproveTimeLimit + Deliberation <= turn.Now)
            .Select(row => turn.Find<Alliance>(row.AllianceId)!)
            .FirstOrDefault(each => ComputerPlayers.Includes(turn, turn.PlayerOf(each.LeaderId)));
        // The last argument is the answer: an alliance without room declines.
        if (alliance != null)
            Applications.Answer(turn, alliance, applicant, Membership.HasRoom(turn, alliance));
    }

    /// <summary>The invited come at once. Of the free neighbours one asks every two minutes, if a person leads.</summary>
    private static void Recruit(Turn turn, Alliance alliance)
    {
        var invited = Applications.To(turn, alliance, ApplicationKind.Invitation).Select(row => turn.PlayerOf(row.PlayerId))
            .Where(guest => ComputerPlayers.Includes(turn, guest));
        // Holds applicants and invited alike, so that a free neighbour with a row here does not
        // ask again.
        var known = turn.RowsOf<Application>(alliance).Select(row => row.PlayerId).ToHashSet();
        // True on every eighth tick, thus once in two minutes, if a person leads and fewer than 3
        // applications wait.
        var isOpenDay = turn.Now / Period % 8 == 0 && !ComputerPlayers.Includes(turn, turn.PlayerOf(alliance.LeaderId))
            && Applications.To(turn, alliance, ApplicationKind.Application).Count < MostAsking;
        var free = isOpenDay ? ComputerPlayers.Neighbours(turn).Where(lord => !known.Contains(lord.Id)) : [];
        // Takes one newcomer a run at most, the invited before the neighbours, and skips those who
        // have joined an alliance meanwhile.
        if (Membership.HasRoom(turn, alliance) && invited.Concat(free).FirstOrDefault(lord => lord.AllianceId == 0) is { } newcomer)
            Applications.Apply(turn, newcomer, alliance);
    }

    /// <summary>One computer player in an alliance. It is given whatever its deeds cost.</summary>
    private sealed class Lord(Turn turn, Player player, Alliance alliance)
    {
        public bool IsLeader => alliance.LeaderId == player.Id;

        /// <summary>
        /// Helps people, not other computer players, and after a short wait: a request made at 100
        /// is answered from 105 on.
        /// </summary>
        public void GiveHelp() => Help.Give(turn, player, request => request.AskedAt + HelpDelay <= turn.Now
            && !ComputerPlayers.Includes(turn, turn.PlayerOf(request.PlayerId)));

        /// <summary>A donation each minute, and a request every three.</summary>
        public void Busy(long tick)
        {
            // The remainders keep the three deeds on different ticks: donations at 0, 4 and 8,
            // requests at 1 and 13, gifts at 3 and 11.
            if (tick % 4 == 0)
                Donate();

            // A request with a bare comma in Helpers counts as open. Three of those in the
            // alliance hold back a new one.
            if (tick % 12 == 1 && turn.RowsOf<HelpRequest>(alliance).Count(request => request.Helpers == ",") < MostAsking)
                AskForHelp();

            if (tick % 8 == 3)
                Gifts.Waiting(turn, player).ForEach(gift => Gifts.Open(turn, player, gift));
        }

        public void AskForHelp()
        {
            var hall = Building.TownHallLevel(turn.Db, player.Id);
            // Candidates are standing buildings, apart from the town hall, whose level does not
            // exceed the hall's and whose next level has a row. The key is the type times 100 plus
            // that level: type 12 at level 4 looks up 1205.
            var jobs = Building.Of(turn, player)
                .Where(building => building.Level > 0 && building.Level <= hall && building.Type != Building.TownHall)
                .Select(building =>
                (Building: building, Level: turn.Tables.Find<CityBuildingLevelDefine>((building.Type * 100) + building.Level + 1)))
                .Where(job => job.Level != null).ToList();
            if (jobs.Count == 0 || TimedWork.Of(turn, player, WorkKind.Building).Count > 0)
                return;

            var (site, level) = jobs[turn.Dice.Next(jobs.Count)];
            // The cost is granted first so that the start can be paid. The work must have started
            // before WorkOn can find it for the request for help.
            turn.Grant(player, Goods.Of(BuildingRules.CostOf(level!)));
            Builders.Start(turn, player, site, level!);
            Help.Ask(turn, player, Builders.WorkOn(turn, player, site)!);
        }

        /// <summary>Starts what is ready, recommends what is nearest to that, and keeps the shop from running empty.</summary>
        public void Lead()
        {
            // One list serves both steps below, with the recommended study first, then those with
            // the least progress missing.
            var open = OpenStudies();
            // Takes the first study with full progress whose cost the depot can pay, and just
            // while no other is running. If none fits, Find gives a pair of nulls, which the
            // pattern rejects.
            if (alliance.RunningStudy == 0 && open.Find(each => each.Study.Progress >= each.Level.progress
                && Depot.CanPay(turn, alliance, Amount.ParseAll(each.Level.needRSS))) is ({ } ready, _))
                Studies.Start(turn, player, ready.Type);

            // While the recommended study lacks progress it comes first and nothing changes. Once
            // it is full, the one nearest to completion takes its place.
            if (open.Find(each => each.Study.Progress < each.Level.progress) is ({ } wanted, _) && wanted.Type != alliance.RecommendedStudy)
                Studies.Recommend(turn, alliance, wanted.Type);

            const int Batch = 5;
            var funds = Depot.AmountOf(turn, alliance, GuildCurrencyType.KGuildCurrencyTypeGuildPoint);
            // An item that has sold out, with a count of 0, is not in this set and can be bought
            // again.
            var stocked = turn.RowsOf<StockedItem>(alliance).Where(row => row.Count > 0).Select(row => row.ItemId).ToHashSet();
            // Buys one kind of item a run, and for no more than half of the points: at a price of
            // 100 the batch of 5 costs 500 and needs 1000 in the depot.
            if (turn.Tables.All<AllianceShopItemDefine>().FirstOrDefault(row =>
                !stocked.Contains(row.itemType) && Batch * row.stockPrice <= funds / 2) is { } scarce)
            {
                Depot.Add(turn, alliance, GuildCurrencyType.KGuildCurrencyTypeGuildPoint, -Batch * scarce.stockPrice);
                AllianceShop.Change(turn, alliance, scarce.itemType, Batch);
            }
        }

        private void Donate()
        {
            const long Harvest = 2000;
            // The donation is credited to the first study that lacks progress, which is the
            // recommended one if it does.
            if (OpenStudies().Find(each => each.Study.Progress < each.Level.progress) is ({ } study, _))
                Donations.Credit(turn, player, study.Type);

            // Comes on top of the credit, even if no study is open: 2000 of one of four currencies
            // that follow each other from stone on, picked at random.
            Depot.Add(turn, alliance, GuildCurrencyType.KGuildCurrencyTypeStone + turn.Dice.Next(4), Harvest);
        }

        /// <summary>The recommended one first, then the cheapest.</summary>
        private List<(Study Study, AllianceStudyDefine Level)> OpenStudies() =>
        [
            .. from row in turn.Tables.All<AllianceStudyDefine>()
               where row.studyLv == 1
               let study = Studies.Of(turn, alliance, row.studyType)
               let level = Studies.Next(turn, alliance, study).Level
               where level != null
               orderby study.Type != alliance.RecommendedStudy, level.progress - study.Progress
               select (study, level),
        ];
    }
}
