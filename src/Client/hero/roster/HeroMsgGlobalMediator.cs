using Protomsg;

namespace Client;

/// <summary>Hands the server's messages about heroes to the roster and the windows, and presents a hero who has just joined.</summary>
public sealed class HeroMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(HeroMsgGlobalMediator);

    /// <summary>It shows by itself what comes out of its chests, but not while it fades.</summary>
    private static bool IsTavernOpen => UI.s_tavernSummon is { IsOpen: true, IsClosing: false };

    protected override void Listen()
    {
        var heroes = Proxy<HeroProxy>();
        On(CmdConstant.GetNewHero, Present);
        On<MsgGS2CLAllHeroNotice>(heroes.InitHeroInfos);
        On<MsgGS2CLUpdateHeroNotice>(notice => heroes.InitHeroInfo(notice.Info, isLoginInit: false));
        On<MsgGS2CLHeroAttrNotice>(heroes.UpdateHeroAttribute);
        On<MsgGS2CLNormalRecruitNotice>(heroes.UpdateSilverRecruitInfo);
        On<MsgGS2CLAdvancedRecruitNotice>(heroes.UpdateGoldRecruitInfo);
        On<MsgGS2CLTalentInfoUpdateNotice>(heroes.UpdateHeroTalentInfo);
        On<MsgGS2CLTalentProgrammeUpdateNotice>(heroes.UpdateHeroTalentSkillInfo);
        On<MsgGS2CLTalentSwitchIndexReply>(reply => Unless(reply.ErrorCode, () => heroes.SwitchHeroTalentPage(reply)));
        On<MsgGS2CLRenameTalentReply>(reply => Unless(reply.ErrorCode, () => heroes.UpdateHeroTalentPageName(reply)));
        On<MsgGS2CLResetTalentReply>(reply => Unless(reply.ErrorCode, () => Notify(CmdConstant.ResetTalentPage)));
        On<MsgGS2CLUpgradeTalentReply>(reply => Unless(reply.ErrorCode, () => Notify(CmdConstant.TalentUpLevel)));

        // These go on whatever their code. The heroes' own windows wait for the replies themselves.
        On<MsgGS2CLExchangeHeroDebrisReply>(reply => Notify(CmdConstant.HeroExchangeItem, reply));
        On<MsgGS2CLUpgradeSkillReply>(reply => Notify(CmdConstant.HeroSkillLevelUp, reply));
        On<MsgGS2CLUpgradeStarReply>(reply => Notify(CmdConstant.HeroStarUp, reply));
        On<MsgGS2CLAwakSkillReply>(reply => Notify(CmdConstant.HeroSkillAwake, reply));
        On<MsgGS2CLRecruitReply>(OnRecruited);
    }

    private static void Unless(long errorCode, Action succeeded)
    {
        if (errorCode == 0)
            succeeded();
    }

    private static void OnRecruited(MsgGS2CLRecruitReply reply)
    {
        Notify(CmdConstant.RecruitReply, reply);

        // Whoever has left the tavern meanwhile still gets to see what he has drawn.
        if (reply.ErrorCode == 0 && !IsTavernOpen)
            UI.s_tavernReward.Show(TavernRewards.Of(reply.Set));
    }

    /// <summary>The guide presents its two heroes, and the tavern those who come out of its chests.</summary>
    private void Present(int heroId)
    {
        UI.s_gameTool.Close();
        if (Data.Find<ChooseInfluenceDefine>(Proxy<PlayerProxy>().Country)?.hero == heroId)
            Notify(CmdConstant.FirstGetHeroGuide);
        else if (!IsTavernOpen && !GuideLimits.RulesScreen)
            PresentAfterHaul(heroId);
    }

    /// <summary>
    /// Whoever has left the tavern sees first what else was in the chest that the hero has come out of, and one hero after the other.
    /// </summary>
    private void PresentAfterHaul(int heroId) => Timer.Start(0, () =>
    {
        if (UI.s_tavernReward is { IsOpen: true, IsClosing: false } || UI.s_captainSummon is { IsOpen: true, IsClosing: false })
            PresentAfterHaul(heroId);
        else if (FindMediator<HeroMsgGlobalMediator>() == this)
            UI.s_captainSummon.Show(heroId);
    });
}
