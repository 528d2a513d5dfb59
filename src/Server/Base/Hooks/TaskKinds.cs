/*
 * Decides how far one deed of a player moves a task forward. A table maps each kind of task to the
 * deeds it listens to and to a counter. Count looks the kind up, gives 0 if the deed is not among
 * its deeds, and otherwise runs the counter with the task's two parameters. Most counters come
 * from Times or Sum, which wrap a filter such as IsSubject or IsBuilding. Nothing is stored here:
 * the caller gets a number to add up, and the tables are only read.
 */
using static Protomsg.TaskConditionType;
using static Server.DeedKind;

namespace Server;

/// <summary>
/// Translates deeds into the numbered kinds of tasks. Events, milestones and quests all count here. Two parameters of a task
/// narrow it down; what they mean stands beside each kind, and 0 is always "any".
/// </summary>
internal static class TaskKinds
{
    /// <summary>
    /// Gives the progress itself, not a yes or no. Count calls it only after the deed's kind has
    /// matched, so a counter need not check the kind, but one that listens to several kinds must
    /// suit the subject and amount of each.
    /// </summary>
    private delegate long Counter(ITables tables, Deed deed, int first, int second);

    /// <summary>
    /// The order is a rule: a task's first parameter, less one, is the index. So 1 is food, 2 wood,
    /// 3 stone and 4 gold, while 0 is caught before the lookup and means any. Moving an entry would
    /// change what existing tasks count.
    /// </summary>
    private static readonly CurrencyType[] s_produce =
        [CurrencyType.KCurrencyTypeFood, CurrencyType.KCurrencyTypeWood, CurrencyType.KCurrencyTypeStone, CurrencyType.KCurrencyTypeGold];

    /// <summary>
    /// A kind of task that is missing here has no deeds and always counts 0. An entry must list
    /// each deed it wants, since the counter never sees the others. Because entries are set by
    /// index, a second one for the same kind would silently replace the first. Three counters skip
    /// the helpers: speeding up turns seconds into whole minutes deed by deed, so 150 seconds give
    /// 2, and the two for power take the detail, the part newly gained, because the amount there is
    /// the whole new power.
    /// </summary>
    private static readonly Dictionary<TaskConditionType, (DeedKind[] Deeds, Counter Count)> s_kinds = new()
    {
        // From the first level up to the second.
        [KTaskConditionKillBarbarians] = Times(BeatMonster, IsBand),
        [KTaskConditionSessionKillBarbarians] = Times(BeatMonster, IsBand),
        [KTaskConditionBehaviorKillBarbarian] = Times(BeatMonster, IsBand),
        [KTaskConditionBarbarianFortCount] = Times(BeatMonster, IsFort),
        [KTaskConditionSessionBarbarianFortCount] = Times(BeatMonster, IsFort),
        [KTaskConditionBehaviorKillBarbarianWalled] = Times(BeatMonster, IsFort),

        // Of one producer: the farm, the sawmill, the quarry or the mine.
        [KTaskConditionCollectResource] =
            Sum([Harvested], (_, deed, producer, _) => producer == 0 || deed.Subject == (long)s_produce[producer - 1]),

        // Of one currency.
        [KTaskConditionSessionCityCollectCount] = Sum([Harvested], IsSubject),
        [KTaskConditionBehaviorCityCollectResource] = Sum([Harvested], IsSubject),
        [KTaskConditionMapCollectCount] = Sum([Gathered], IsSubject),
        [KTaskConditionSessionMapCollectCount] = Sum([Gathered], IsSubject),
        [KTaskConditionBehaviorMapCollectResource] = Sum([Gathered], IsSubject),
        [KTaskConditionSessionAllCollectCounts] = Sum([Harvested, Gathered], IsSubject),
        [KTaskConditionSessionMapCollectTimes] = Times(Gathered, IsSubject),

        // Of one type of soldiers, and from a rank up.
        [KTaskConditionTrainTypeArmyCount] = Sum([Trained], IsSoldier),
        [KTaskConditionSessionTrainTypeArmyCount] = Sum([Trained], IsSoldier),
        [KTaskConditionSessionTrainingArmy] = Sum([Trained], IsSoldier),
        [KTaskConditionTreatmentArmyCount] = Sum([Healed], IsSoldier),
        [KTaskConditionSessionTreatmentArmyCount] = Sum([Healed], IsSoldier),

        [KTaskConditionStartTrainArmyCount] = Sum([Trained], IsSoldier),

        // Soldiers from a rank up.
        [KTaskConditionBehaviorArmyTrain] = Sum([Trained], (tables, deed, rank, _) => IsSoldier(tables, deed, 0, rank)),
        [KTaskConditionBehaviorHospitalCure] = Sum([Healed], (tables, deed, rank, _) => IsSoldier(tables, deed, 0, rank)),

        // From a rank of soldiers up.
        [KTaskConditionSessionKillEnemy] = Sum([Killed], IsSubjectAtLeast),
        [KTaskConditionBehaviorKillEnemy] = Sum([Killed], IsSubjectAtLeast),

        // One type of building, and from a level up.
        [KTaskConditionSessionBuildingUpTypeTimes] = Times(Built, IsBuilding),
        [KTaskConditionSessionBuildingUpgradeTimes] = Times(Built, IsBuilding),
        [KTaskConditionSessionBuildingUpTypesLevel] = Times(Built, IsBuilding),
        [KTaskConditionSessionCreateBuilding] = Times(Built, (tables, deed, type, _) => deed.Detail == 1 && IsBuilding(tables, deed, type, 1)),

        // One chest, item, shop or kind of place.
        [KTaskConditionRecruitTimes] = Sum([Recruited], IsSubject),
        [KTaskConditionSessionRecruitTimes] = Sum([Recruited], IsSubject),
        [KTaskConditionSessionItemUseTimes] = Sum([UsedItem], IsSubject),
        [KTaskConditionSessionUseItemTimes] = Sum([UsedItem], IsSubject),
        [KTaskConditionShopBuyTimes] = Sum([BoughtInShop], IsSubject),
        [KTaskConditionSessionShopBuyTimes] = Sum([BoughtInShop], IsSubject),
        [KTaskConditionBehaviorCityShopBuy] = Sum([BoughtInShop], IsSubject),
        [KTaskConditionSessionGuildShopBuyCount] = Sum([BoughtFromAlliance], IsSubject),
        [KTaskConditionSessionAssistBuildGuildBuilding] = Sum([BuiltForAlliance], IsSubject),
        [KTaskConditionBehaviorBuildHelp] = Sum([BuiltForAlliance], IsSubject),
        [KTaskConditionSessionAttackTemple] = Times(Conquered, IsSubject),
        [KTaskConditionVisitVillageCount] = Times(Visited, Is(EntityType.KEntityTypeVillage)),
        [KTaskConditionSessionVisitVillageCount] = Times(Visited, Is(EntityType.KEntityTypeVillage)),
        [KTaskConditionVisitCaveCount] = Times(Visited, Is(EntityType.KEntityTypeCave)),
        [KTaskConditionSessionVisitCaveCount] = Times(Visited, Is(EntityType.KEntityTypeCave)),

        // A hero of one quality.
        [KTaskConditionSessionGotHeroTimes] = Times(GainedHero, (tables, deed, quality, _) =>
            quality == 0 || tables.Get<HeroDefine>((int)deed.Subject).hero_quality == quality),

        // A type and a subtype of items.
        [KTaskConditionSessionTypeItemUseTimes] = Sum([UsedItem], (tables, deed, type, subtype) =>
            tables.Get<ItemDefine>((int)deed.Subject) is var item && (type == 0 || item.type == type) && (subtype == 0 || item.subType == subtype)),

        // Without parameters.
        [KTaskConditionRenameCount] = Times(Renamed),
        [KTaskConditionSetHeadCount] = Times(ChangedPortrait),
        [KTaskConditionHeroTalentCount] = Sum([LearntTalent]),
        [KTaskConditionStartTechTimes] = Times(Researched),
        [KTaskConditionSessionPostBuyTimes] = Sum([BoughtInShop], Is(ShopType.KShopTypeMystery)),
        [KTaskConditionJoinGuild] = Times(JoinedAlliance),
        [KTaskConditionPlayerFogCount] = Sum([ClearedFog]),
        [KTaskConditionDetectCount] = Times(Scouted),
        [KTaskConditionSendArmyTimes] = Times(SentMarch),
        [KTaskConditionFinishTechTimes] = Times(Researched),
        [KTaskConditionSessionTechUpgradeTimes] = Times(Researched),
        [KTaskConditionHeroUpSkillCount] = Times(RaisedSkill),
        [KTaskConditionSessionUpgradeHeroSkillTimes] = Times(RaisedSkill),
        [KTaskConditionSessionHeroStarUpTimes] = Times(RaisedStar),
        [KTaskConditionGuildAssistTimes] = Sum([Helped]),
        [KTaskConditionSessionGuildAssistTimes] = Sum([Helped]),
        [KTaskConditionBehaviorGuildHelp] = Sum([Helped]),
        [KTaskConditionSessionTechDonateTimes] = Times(Donated),
        [KTaskConditionSessionTakeGuildGiftTimes] = Times(DeedKind.OpenedGift),
        [KTaskConditionSessionJoinGuildMarch] = Times(OpenedRally),
        [KTaskConditionSessionLoginDayCount] = Times(CameToday),
        [KTaskConditionSessionSpendEmoney] = Sum([Spent], Is(CurrencyType.KCurrencyTypeEmoney)),
        [KTaskConditionSessionConsumeAp] = Sum([Spent], Is(CurrencyType.KCurrencyTypeAp)),
        [KTaskConditionSessionAccelateMiniutes] = ([SpedUp], (_, deed, _, _) => deed.Amount / 60),
        [KTaskConditionSessionIncreaseBattlePower] = ([ReachedPower], (_, deed, _, _) => deed.Detail),
        [KTaskConditionBehaviorIncreaseBattlePower] = ([ReachedPower], (_, deed, _, _) => deed.Detail),
    };

    /// <summary>
    /// Only says whether a deed counts; Times and Sum turn that answer into a number. The two
    /// parameters are the task's own, passed on unchanged, so each filter decides what they mean,
    /// and one that needs fewer still has to accept both.
    /// </summary>
    private delegate bool Filter(ITables tables, Deed deed, int first, int second);

    /// <summary>The deeds that a kind can count; none for one that goes by a state, such as a score.</summary>
    public static IReadOnlyList<DeedKind> DeedsOf(TaskConditionType kind) => s_kinds.TryGetValue(kind, out var known) ? known.Deeds : [];

    /// <summary>By how much the deed brings a task of this kind forward.</summary>
    public static long Count(ITables tables, TaskConditionType kind, Deed deed, int first = 0, int second = 0) =>
        s_kinds.TryGetValue(kind, out var known) && known.Deeds.Contains(deed.Kind) ? known.Count(tables, deed, first, second) : 0;

    /// <summary>
    /// Counts 1 for a deed that passes, whatever its amount: a deed of 200 still brings the task
    /// forward by 1. Without a filter every deed of the kind counts and the task's parameters are
    /// ignored.
    /// </summary>
    private static (DeedKind[], Counter) Times(DeedKind deed, Filter? isCounted = null) =>
        ([deed], (tables, done, first, second) => isCounted == null || isCounted(tables, done, first, second) ? 1 : 0);

    /// <summary>
    /// Adds the deed's amount instead of 1, so 200 soldiers trained in one deed count as 200. It
    /// takes several kinds of deed, as for resources both harvested and gathered, which works only
    /// where their subjects mean the same and their amounts share a unit.
    /// </summary>
    private static (DeedKind[], Counter) Sum(DeedKind[] deeds, Filter? isCounted = null) =>
        (deeds, (tables, done, first, second) => isCounted == null || isCounted(tables, done, first, second) ? done.Amount : 0);

    /// <summary>
    /// Fixes the subject in the table above, so neither parameter of the task has a say. It takes
    /// any enum, because subjects are plain numbers whose enum depends on the kind of deed; the
    /// caller must pick the one that fits.
    /// </summary>
    private static Filter Is(Enum subject) => (_, deed, _, _) => deed.Subject == Convert.ToInt64(subject);

    /// <summary>
    /// The task's first parameter names the wanted subject, and 0 lets all through. The second is
    /// ignored and is there only to fit the filter's signature.
    /// </summary>
    private static bool IsSubject(ITables tables, Deed deed, int subject, int second) => subject == 0 || deed.Subject == subject;

    /// <summary>
    /// For subjects that are ordered, such as ranks, not for ids: with 4, a deed of rank 4 or 5
    /// counts and one of rank 3 does not.
    /// </summary>
    private static bool IsSubjectAtLeast(ITables tables, Deed deed, int least, int second) => deed.Subject >= least;

    /// <summary>
    /// Both ends are included, and 0 as the highest means no upper limit. With 5 and 10, levels 5
    /// to 10 count and 11 does not; with 5 and 0, everything from 5 up counts.
    /// </summary>
    private static bool IsBand(ITables tables, Deed deed, int lowest, int highest) =>
        deed.Subject == (long)EntityType.KEntityTypeBarbarians && deed.Detail >= lowest && (highest == 0 || deed.Detail <= highest);

    /// <summary>
    /// Has the same bounds as for bands. Both share one kind of deed, so the check of the subject
    /// is what keeps a beaten fort out of the tasks for bands, and the other way round.
    /// </summary>
    private static bool IsFort(ITables tables, Deed deed, int lowest, int highest) =>
        deed.Subject == (long)EntityType.KEntityTypeBarbarianFort && deed.Detail >= lowest && (highest == 0 || deed.Detail <= highest);

    /// <summary>A decoration, which is felled again at once, counts only where it is named.</summary>
    private static bool IsBuilding(ITables tables, Deed deed, int type, int lowest) => deed.Detail >= lowest && (type == 0
        ? tables.Get<CityBuildingDefine>((int)deed.Subject).group != (int)EnumBuildingGroupType.Decorative : deed.Subject == type);

    /// <summary>
    /// The deed holds only the id of the soldiers, so their type and rank come from the table. If
    /// the task asks for neither, the answer is yes without a lookup. With type 2 and rank 3,
    /// soldiers of type 2 and rank 4 count, but not those of rank 2 or of another type.
    /// </summary>
    private static bool IsSoldier(ITables tables, Deed deed, int type, int lowestRank) =>
        (type == 0 && lowestRank == 0)
        || (tables.Get<TroopDefine>((int)deed.Subject) is var soldier && (type == 0 || soldier.type == type) && soldier.rank >= lowestRank);
}
