/*
 * Applies the server's hero, talent and recruit messages to the heroes and counters that the proxy
 * holds, then announces the change through Notify. Hero messages find their hero with GetHeroByID,
 * and an id that the table lacks changes no hero. InitHeroInfos takes the full list and hands each
 * info to InitHeroInfo, which fills the hero's data. The later attribute and talent messages patch
 * that data, so they change nothing for a hero who is not owned. Talent edits share ChangeTalents,
 * which recomputes the power before it announces.
 */
using Protomsg;

namespace Client;

// What the server's messages do to the roster. The hero is whole again before anybody is told.
public sealed partial class HeroProxy
{
    /// <summary>
    /// Whoever the notice does not name is no longer owned. The heroes stay the same objects: the guide's windows outlive a reconnect.
    /// </summary>
    public void InitHeroInfos(MsgGS2CLAllHeroNotice notice)
    {
        // GetSummonerHeros returns a list of its own, so clearing data inside the loop does not
        // disturb it. All is true for an empty notice, which therefore leaves no hero owned.
        foreach (var hero in GetSummonerHeros().Where(hero => notice.Infos.All(info => info.HeroId != hero.config.hero_id)))
            hero.UpdateData(null);
        foreach (var info in notice.Infos)
            InitHeroInfo(info, isLoginInit: true);
    }

    public void InitHeroInfo(Protomsg.HeroInfo? info, bool isLoginInit)
    {
        if (info == null || GetHeroByID(info.HeroId) is not { } hero)
            return;

        // Must be read before UpdateData fills hero.data, or no hero would count as new.
        var isNew = hero.data == null && !isLoginInit;
        hero.UpdateData(new HeroInfo(info));
        Notify(isNew ? CmdConstant.GetNewHero : CmdConstant.UpdateHero, hero.config.hero_id);
    }

    public void UpdateHeroAttribute(MsgGS2CLHeroAttrNotice notice)
    {
        if (GetHeroByID(notice.HeroId) is not { data: { } data } hero)
            return;

        // Apply may raise the level, so the old one is kept: going from 9 to 10 sends
        // FightUpdateHeroLevel, staying at 10 does not.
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

    public void SwitchHeroTalentPage(MsgGS2CLTalentSwitchIndexReply reply)
    {
        if (reply.TalentIndex != 0)
            ChangeTalents(reply.HeroId, data => data.talentIndex = (int)reply.TalentIndex);
    }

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

        ChangeTalents(notice.HeroId, data =>
        {
            // A page that talents lacks gives null, and then nothing is changed or added.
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
