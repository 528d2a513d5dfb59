/*
 * Runs a simulated player's errands by sending client requests to the benchmark's world. Methods
 * look up the present state with world.Read and act with world.Do, whose boolean answer steers the
 * loops: they repeat while requests succeed and stop once they are refused. Work is the repeatable
 * round, from claims through the satchel to heroes and alliance, while Greet adds the daily gifts,
 * mail and milestones. Reports pass through ReadMail into the diary, from which Captain takes its
 * fights.
 */
using Google.Protobuf;
using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>Fetches all that a sensible player is given, and gives his heroes and his allies what he can spare.</summary>
internal sealed class Clerk(SwiftWorld world, Satchel satchel, Diary diary)
{
    private const int BuildingHour = 201020004, GeneralHour = 201010004;
    private const ulong AllStages = 4095, AllHints = long.MaxValue;

    /// <summary>Skips the guide, which gives its heroes all the same.</summary>
    public void SkipGuide()
    {
        world.Do(new MsgCL2GSGuideRecordRequest { Type = 1, NoviceGuideStep = AllStages });
        world.Do(new MsgCL2GSGuideRecordRequest { Type = 2, NoviceGuideStep = AllHints });
    }

    /// <summary>What comes once a visit.</summary>
    public void Greet()
    {
        world.Do(new MsgCL2GSVipReceiveDailyBoxRequest());
        world.Do(new MsgCL2GSVipReceivePrivilegeBoxRequest());
        world.Do(new MsgCL2GSRecvApRequest());
        ReadMail();
        foreach (var id in world.Read((turn, _) => turn.Db.Table<Milestone>().Select(each => each.Id).ToList()))
            world.Do(new MsgCL2GSMileStoneGetRewardRequest { MileStoneId = (uint)id });
    }

    /// <summary>
    /// Claims and recruiting come first, so that whatever they bring in is there when the satchel
    /// is unpacked and TeachHeroes reads the item stacks.
    /// </summary>
    public void Work()
    {
        ClaimTasks();
        ClaimEvents();
        // A normal recruitment is tried only when the advanced one is refused, and after a success
        // the advanced one has its turn again. Two refusals in a row end the loop.
        while (world.Do(new MsgCL2GSRecruitRequest { Type = RecruitType.KRecruitTypeAdvanced })
            || world.Do(new MsgCL2GSRecruitRequest { Type = RecruitType.KRecruitTypeNormal }))
        {
        }

        satchel.Unpack();
        satchel.BuyHours();
        TeachHeroes();
        HelpAllies();
    }

    /// <summary>
    /// Every mail is noted before the request that deletes them all, since the diary could not get
    /// it afterwards. An empty mailbox sends no request.
    /// </summary>
    public void ReadMail()
    {
        var mails = world.Read((turn, player) => turn.RowsOf<StoredMail>(player).Select(mail => mail.Read()).ToList());
        foreach (var mail in mails)
            diary.Note(mail);
        var orders = mails.Select(mail => new MailOperator { Id = mail.Id, ReadFlag = (uint)MailReadFlag.KMailFlagDel });
        if (mails.Count > 0)
            world.Do(new MsgCL2GSMailOperatorRequest { OperatorIds = { orders } });
    }

    /// <summary>
    /// Reads the log anew on each pass, because a claim can change which tasks are open, and stops
    /// after a pass in which no task claim succeeded. A missing log or section counts as empty.
    /// </summary>
    private void ClaimTasks()
    {
        for (var isGoingOn = true; isGoingOn;)
        {
            isGoingOn = false;
            var log = world.Read((turn, player) => turn.Find<TaskLog>(player.Id)?.Open) ?? new();
            // Only the first task of the chapter is looked at; if it is not done, those behind it
            // wait.
            foreach (var task in log.Chapter?.Tasks.Take(1).Where(IsDone) ?? [])
                isGoingOn |= world.Do(new MsgCL2GSTaskMainTaskAwardRequest { TaskId = task.TaskId });
            foreach (var task in log.Branch?.Tasks.Where(IsDone) ?? [])
                isGoingOn |= world.Do(new MsgCL2GSTaskBranchTaskAwardRequest { TaskId = task.TaskId });
            foreach (var task in log.Daily?.Tasks.Where(IsDone) ?? [])
                isGoingOn |= world.Do(new MsgCL2GSTaskDailyTaskAwardRequest { TaskId = task.TaskId });
            // Boxes are asked for only after a pass that claimed something, and their answers are
            // ignored, so they cannot prolong the loop.
            foreach (var stage in isGoingOn ? Enumerable.Range(1, 5) : [])
                world.Do(new MsgCL2GSTaskDailyTaskAwardBoxRequest { Stage = (uint)stage });
        }

        static bool IsDone(TaskData task) => task.Status == (uint)Protomsg.TaskStatus.KTaskStatusAward;
    }

    private void ClaimEvents()
    {
        foreach (var request in world.Read((turn, player) => turn.Db.Table<ActivityPart>().Where(part => part.PlayerId == player.Id).ToList()
            .SelectMany(part => part.Tasks.Tasks.Where(task => task.Status == (uint)Protomsg.TaskStatus.KTaskStatusAward)
                .Select(task => new MsgCL2GSActivityTaskAwardRequest { ActivityId = (uint)part.ActivityId, TaskId = task.TaskId })).ToList()))
            world.Do(request);
    }

    /// <summary>Books and laurels go to the one who leads, then to the next; crests raise skills, and points the talents.</summary>
    private void TeachHeroes()
    {
        // Lessons are planned afresh each round from the new levels and stacks. It ends when a
        // round has no successful request, or after 20 rounds.
        var isBusy = true;
        for (var round = 0; round < 20 && isBusy; round++)
        {
            isBusy = false;
            foreach (var request in world.Read(LessonsFor))
                isBusy |= world.Do(request);
        }
    }

    /// <summary>
    /// Plans from one snapshot and deducts nothing, so two heroes may be promised the same five
    /// books; the later request may then be refused.
    /// </summary>
    private List<IMessage> LessonsFor(Turn turn, Player player)
    {
        const int BooksAtOnce = 5, Pupils = 4;
        var items = turn.RowsOf<ItemStack>(player);
        var lessons = new List<IMessage>();
        foreach (var hero in Captain.Ranked(turn, player).Select(info => new GrowingHero(turn, player, info.HeroId)).Take(Pupils))
        {
            var book = items.Find(stack => turn.Tables.Get<ItemDefine>(stack.ItemId) is { type: (int)ItemType.KItemTypeFunction } item
                && item.subType == (int)ItemFunctionSubType.KItemSubTypeHeroLevelExp);
            if (book != null && hero.Level < hero.LevelLimit)
            {
                lessons.Add(new MsgCL2GSItemUseRequest
                    { Id = (uint)book.ItemId, Count = (uint)Math.Min(book.Count, BooksAtOnce), Params = { hero.Info.HeroId } });
            }

            // Takes the last matching row, in table order, whose item the player holds. Without
            // one, Stack is null, so it must be checked before Row is used.
            var laurels = turn.Tables.All<HeroStarExpDefine>().Where(row => row.rareGroup == hero.Row.hero_quality)
                .Select(row => (Row: row, Stack: items.Find(stack => stack.ItemId == row.itemID))).LastOrDefault(each => each.Stack != null);
            if (laurels.Stack != null && hero.Level >= hero.LevelLimit && hero.Stars < hero.Row.star)
            {
                var count = (uint)Math.Min(laurels.Stack.Count, HeroRules.StarSlots);
                lessons.Add(new MsgCL2GSUpgradeStarRequest
                    { HeroId = hero.Info.HeroId, Items = { new StarItemInfo { ItemId = (uint)laurels.Row.itemID, Count = count } } });
            }

            var skills = hero.Info.Skills.Where(skill => hero.Row.skill.Contains((int)skill.SkillId)).ToList();
            // The price goes by the levels gained beyond the first, over all the skills: levels 3,
            // 1, 2 and 1 give 2 + 0 + 1 + 0 = 3.
            var price = HeroRules.SkillPrice(turn.Tables, hero.Row, skills.Sum(skill => (int)skill.SkillLv - 1));
            if (skills.Exists(skill => skill.SkillLv < HeroRules.MaxSkillLevel) && Bag.CountOf(turn, player, hero.Row.hero_debris) >= price)
                lessons.Add(new MsgCL2GSUpgradeSkillRequest { HeroId = hero.Info.HeroId });

            var page = hero.Page(hero.Info.TalentIndex);
            // Finds the first row in the hero's trees that is one level above what the page has: a
            // talent at level 2 matches its row for level 3, an unlearned one its row for level 1.
            var talent = turn.Tables.All<HeroTalentGainTreeDefine>().FirstOrDefault(row => hero.Row.talent.Contains(row.gainTree)
                && row.level == 1 + (page.TalentProgramme.FirstOrDefault(known => known.TalentId == row.ID)?.TalentLv ?? 0));
            if (hero.PointsLeftOn(page) > 0 && talent != null)
            {
                lessons.Add(new MsgCL2GSUpgradeTalentRequest
                    { HeroId = hero.Info.HeroId, TalentIndex = page.TalentIndex, TalentId = (uint)talent.ID });
            }
        }

        return lessons;
    }

    /// <summary>He joins the first alliance that takes him, helps, donates, and buys hours with the thanks.</summary>
    private void HelpAllies()
    {
        var (own, open, study) = world.Read((turn, player) => (player.AllianceId, Alliances.All(turn).FirstOrDefault()?.Id ?? 0,
            Alliances.Of(turn, player)?.RecommendedStudy ?? 0));
        // Without an alliance, he asks only the first one listed and leaves the rest to the next
        // call, which reads his membership again.
        if (own == 0)
        {
            world.Do(new MsgCL2GSGuildJoinRequest { GuildId = (ulong)open });
            return;
        }

        world.Do(new MsgCL2GSGuildAssistHelpOtherRequest());
        world.Do(new MsgCL2GSGuildGiftOneKeyRecvRequest());
        while (study != 0 && world.Do(new MsgCL2GSGuildRescourceDonateRequest { TechId = (uint)study }))
        {
        }

        // The general hour is bought only when the building hour is refused; the loop ends when
        // both are.
        while (world.Do(new MsgCL2GSGuildShopBuyItemRequest { ShopItemId = BuildingHour, Count = 1 })
            || world.Do(new MsgCL2GSGuildShopBuyItemRequest { ShopItemId = GeneralHour, Count = 1 }))
        {
        }
    }
}
