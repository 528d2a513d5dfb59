/*
 * Holds one Hero object for each row of the hero table and answers the windows' questions about
 * them: who is owned, who can be summoned, in which order they stand and what they could do. A
 * hero counts as owned while his data is not null; server messages set or clear that data, and the
 * objects themselves stay. The sort methods build on Compare, which puts the groups before the
 * chosen order, and on SortDescending, which rewrites the caller's list in place. The recruit
 * messages store the times and the count that the tavern getters read, and changes are announced
 * through Notify once they are stored.
 */
using Protomsg;

namespace Client;

/// <summary>Every hero of the table, owned or not, in the orders of the windows; and the tavern's free openings.</summary>
public sealed partial class HeroProxy : GameProxy
{
    public const string ProxyNAME = nameof(HeroProxy);

    /// <summary>Ends the preference under which the list keeps its order.</summary>
    public const string PlayerPrefsName = "HeroSortType";

    /// <summary>Off while the hero screen's camera moves.</summary>
    public static bool CanAndroidBack = true;

    private long m_nextSilverOpenTime, m_nextGoldOpenTime;
    private int m_silverOpenCount;
    private bool m_hasOpenHeroPanel;

    /// <summary>
    /// CaptainRoll stores the chosen value as a number in the preferences, so moving or inserting
    /// members would give a saved choice another meaning: a stored 2 is read back as Star. None and
    /// Recom have no comparison in SortHeros.
    /// </summary>
    public enum SortType
    {
        None,
        Rare,
        Star,
        Level,
        Power,
        Recom,
    }

    /// <summary>The talents that are being learnt: each takes points from the next.</summary>
    public RequestLock Learning { get; } = new();

    /// <summary>
    /// Built from the table at the first use and then kept, so each id leads to the same Hero for
    /// as long as the proxy lives. The dictionary keeps the order of the table's rows.
    /// </summary>
    private OrderedDictionary<long, Hero> Roster =>
        field ??= new(Data.All<HeroDefine>().Select(row => KeyValuePair.Create((long)row.hero_id, new Hero(row))));

    public static int CompareHeroByRare(Hero x, Hero y) =>
        Compare(x, y, hero => (hero.config.hero_quality, hero.star, hero.level, hero.power));

    public static int CompareHeroByStar(Hero x, Hero y) =>
        Compare(x, y, hero => (hero.star, hero.config.hero_quality, hero.level, hero.power));

    public static int CompareHeroByLevel(Hero x, Hero y) =>
        Compare(x, y, hero => (hero.level, hero.config.hero_quality, hero.star, hero.power));

    public static int CompareHeroByPower(Hero x, Hero y) =>
        Compare(x, y, hero => (hero.power, hero.level, hero.config.hero_quality, hero.star));

    /// <summary>
    /// Ascending, by the troop attribute's origvalue and then by power. It does not go through
    /// Compare, so being owned or ready to summon does not count here.
    /// </summary>
    public static int CompareHeroByAttribute(Hero x, Hero y, PlayerExtendAttribute type)
    {
        (long, int) KeyOf(Hero hero) =>
            (Proxy<PlayerAttributeProxy>().GetTroopAttribute(hero.config.hero_id, 0, type).origvalue, hero.power);
        return KeyOf(x).CompareTo(KeyOf(y));
    }

    /// <summary>
    /// The flag is static and outlives the proxy; if it stayed off, it would still be off for the
    /// next one.
    /// </summary>
    public override void OnRemove() => CanAndroidBack = true;

    /// <summary>Null for an id that the table lacks.</summary>
    public Hero? GetHeroByID(long heroId) => Roster.GetValueOrDefault(heroId);

    /// <summary>The owned heroes, hidden ones too.</summary>
    public List<Hero> GetSummonerHeros() => [.. Roster.Values.Where(hero => hero.data != null)];

    /// <summary>
    /// The heroes of the list window, each group from the best. The lists are made anew, so they follow the bag's crests too.
    /// </summary>
    public void GetHerosBySort(out List<Hero> own, out List<Hero> summon, out List<Hero> nosummon, SortType type)
    {
        // Sorted once before the split: FindAll and Except keep the order, so each group comes out
        // sorted.
        var listed = Roster.Values.Where(hero => !hero.IsHidden).ToList();
        SortHeros(listed, type);
        own = listed.FindAll(hero => hero.data != null);
        summon = listed.FindAll(hero => hero.CanSummon());
        nosummon = [.. listed.Except(own).Except(summon)];
    }

    /// <summary>
    /// Those who can be summoned first, then the owned, then the others. Without an order of its own a type only turns the list.
    /// </summary>
    public void SortHeros(List<Hero> heros, SortType type) => SortDescending(heros, type switch
    {
        SortType.Rare => CompareHeroByRare,
        SortType.Star => CompareHeroByStar,
        SortType.Level => CompareHeroByLevel,
        SortType.Power => CompareHeroByPower,
        _ => (_, _) => 0,
    });

    public void SortByAttris(List<Hero> heros, PlayerExtendAttribute type) =>
        SortDescending(heros, (x, y) => CompareHeroByAttribute(x, y, type));

    /// <summary>
    /// Each power is widened before it is added, so the sum is not bound to the range of int.
    /// </summary>
    public long GetHeroTotalPower() => GetSummonerHeros().Where(hero => !hero.IsHidden).Sum(hero => (long)hero.power);

    public int GetCanSummonerHeroCount() => Roster.Values.Count(hero => hero.config.hero_debris > 0 && hero.CanSummon());

    /// <summary>
    /// A hero with both a spare talent point and a skill to raise counts once.
    /// </summary>
    public int GetCanUpHeroCount() => GetSummonerHeros().Count(hero => hero.talentPoint >= 1 || hero.IsCanUpSkill());

    /// <summary>The main screen counts what heroes could do only until their window has been opened.</summary>
    public bool isShowRedForMain() => !m_hasOpenHeroPanel;

    public void OpenHeroPanel() => m_hasOpenHeroPanel = true;

    public void ResetHeroRedShowState() => m_hasOpenHeroPanel = false;

    public long GetNextSilverBoxFreeTime() => m_nextSilverOpenTime;

    public long GetNextGoldBoxFreeTime() => m_nextGoldOpenTime;

    /// <summary>
    /// The free openings of the tavern's highest level less those the server has counted. With 3
    /// free and 5 counted the result is 0, not -2; a level without a row gives 0 as well.
    /// </summary>
    public int GetSilverBoxFreeCount()
    {
        var tavern = Data.Find<CityPoliceofficeLvDefine>(Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.Tavern));
        return Math.Max(0, (tavern?.free_times ?? 0) - m_silverOpenCount);
    }

    /// <summary>
    /// Only asks the server. The roster changes when InitHeroInfo receives the hero's info.
    /// </summary>
    public void SummonHero(int id) => Send(new MsgCL2GSSummonHoroRequest { HeroId = (uint)id });

    /// <summary>
    /// Whoever the notice does not name is no longer owned. The heroes stay the same objects: the guide's windows outlive a reconnect.
    /// </summary>
    public void InitHeroInfos(MsgGS2CLAllHeroNotice notice)
    {
        foreach (var hero in GetSummonerHeros().Where(hero => notice.Infos.All(info => info.HeroId != hero.config.hero_id)))
            hero.UpdateData(null);
        foreach (var info in notice.Infos)
            InitHeroInfo(info, isLoginInit: true);
    }

    /// <summary>
    /// Fills or replaces the hero's data. GetNewHero goes out only if he was not owned before and
    /// this is not the login list; otherwise a full list would announce each hero in it as new.
    /// </summary>
    public void InitHeroInfo(Protomsg.HeroInfo? info, bool isLoginInit)
    {
        if (info == null || GetHeroByID(info.HeroId) is not { } hero)
            return;

        var isNew = hero.data == null && !isLoginInit;
        hero.UpdateData(new HeroInfo(info));
        Notify(isNew ? CmdConstant.GetNewHero : CmdConstant.UpdateHero, hero.config.hero_id);
    }

    public void UpdateHeroAttribute(MsgGS2CLHeroAttrNotice notice)
    {
        if (GetHeroByID(notice.HeroId) is not { data: { } data } hero)
            return;

        var levelBefore = data.level;
        data.Apply(notice.Attr, (int)notice.Id, (long)notice.Value);
        hero.UpdatePower();
        if (notice.Attr == HeroAttributes.KHeroTalentPoint)
            Notify(CmdConstant.RefreshTalentPoint, data.heroId);
        Notify(CmdConstant.UpdateHero, data.heroId);
        if (data.level > levelBefore)
            Notify(CmdConstant.FightUpdateHeroLevel, (long)data.heroId);
        if (notice.Attr == HeroAttributes.KHeroAttrExp)
            Notify(CmdConstant.HeroExpAdd, data.heroId);
    }

    public void UpdateHeroTalentInfo(MsgGS2CLTalentInfoUpdateNotice notice)
    {
        if (notice.TalentInfo != null)
            ChangeTalents(notice.HeroId, data => data.talents[(int)notice.TalentIndex] = notice.TalentInfo);
    }

    /// <summary>
    /// Index 0 in the reply leaves the page as it is and announces nothing.
    /// </summary>
    public void SwitchHeroTalentPage(MsgGS2CLTalentSwitchIndexReply reply)
    {
        if (reply.TalentIndex != 0)
            ChangeTalents(reply.HeroId, data => data.talentIndex = (int)reply.TalentIndex);
    }

    /// <summary>
    /// A name has no bearing on power, so this goes round ChangeTalents and sends its own note. An
    /// unknown hero or page ends it silently.
    /// </summary>
    public void UpdateHeroTalentPageName(MsgGS2CLRenameTalentReply reply)
    {
        if (GetHeroByID(reply.HeroId)?.GetTalentByPageIndex((int)reply.TalentIndex) is not { } page)
            return;

        page.TalentName = reply.Name;
        Notify(CmdConstant.RefreshTalentPageName);
    }

    public void UpdateHeroTalentSkillInfo(MsgGS2CLTalentProgrammeUpdateNotice notice)
    {
        if (notice.TalentProgramme is not { } talent)
            return;

        // Merges one talent into a page by TalentId. If the page has talent 7 at level 1 and the
        // notice brings 7 at level 2, the known entry is raised; a talent 8 that the page lacks is
        // appended.
        ChangeTalents(notice.HeroId, data =>
        {
            var page = data.talents.GetValueOrDefault((int)notice.TalentIndex)?.TalentProgramme;
            if (page?.FirstOrDefault(known => known.TalentId == talent.TalentId) is { } same)
                same.TalentLv = talent.TalentLv;
            else
                page?.Add(talent);
        });
    }

    public void UpdateSilverRecruitInfo(MsgGS2CLNormalRecruitNotice notice)
    {
        (m_nextSilverOpenTime, m_silverOpenCount) = (notice.NextRecruitTime, (int)notice.Count);
        Notify(CmdConstant.SilverBoxUpdate);
    }

    public void UpdateGoldRecruitInfo(MsgGS2CLAdvancedRecruitNotice notice)
    {
        m_nextGoldOpenTime = notice.NextRecruitTime;
        Notify(CmdConstant.GoldBoxUpdate);
    }

    /// <summary>
    /// Compares group, then the four keys, then summonTime, all ascending. A hero who can be
    /// summoned has group 2 and an owned one group 1, so the first ranks higher even with quality 1
    /// against 5. SortDescending later turns this round.
    /// </summary>
    private static int Compare(Hero x, Hero y, Func<Hero, (int, int, int, int)> keys)
    {
        (int, (int, int, int, int), long) KeyOf(Hero hero) =>
            (hero.CanSummon() ? 2 : hero.data != null ? 1 : 0, keys(hero), hero.data?.summonTime ?? 0);
        return Math.Sign(KeyOf(x).CompareTo(KeyOf(y)));
    }

    private static void SortDescending(List<Hero> heroes, Comparison<Hero> comparison)
    {
        // Order is stable and Reverse turns ties as well: if A, B and C compare equal, they come
        // out as C, B, A. ToArray must run before Clear, because the query is lazy and still reads
        // from the same list.
        var sorted = heroes.Order(Comparer<Hero>.Create(comparison)).Reverse().ToArray();
        heroes.Clear();
        heroes.AddRange(sorted);
    }

    /// <summary>
    /// Runs the change only for an owned hero and recomputes his power after it, but sends
    /// RefreshTalentInfo in either case.
    /// </summary>
    private void ChangeTalents(long heroId, Action<HeroInfo> change)
    {
        if (GetHeroByID(heroId) is { data: { } data } hero)
        {
            change(data);
            hero.UpdatePower();
        }

        Notify(CmdConstant.RefreshTalentInfo);
    }
}
