using Protomsg;

namespace Client;

/// <summary>How a talent stands on a page.</summary>
public enum TalentSkillState
{
    /// <summary>Not learnt, but all that it needs is.</summary>
    Active,

    MaxLevel,
    Normal,

    /// <summary>Locked.</summary>
    Invalid,
}

/// <summary>A talent on one page of a hero, as it is at each call.</summary>
/// <param name="Hero">An owned one.</param>
/// <param name="Page">1 to 3.</param>
/// <param name="Row">That of its first level, which has its place and what it needs.</param>
public sealed record Talent(HeroProxy.Hero Hero, int Page, HeroTalentGainTreeDefine Row)
{
    public const int TooFewPointsText = 166122;

    public int Level => Hero.GetTalentLevel(Page, Row.ID);

    public int MaxLevel => Enumerable.InfiniteSequence(1, 1).TakeWhile(level => RowAt(level) != null).Count();

    public int PointsLeft => Hero.GetCurPageRemainPoint(Page);

    /// <summary>For the next level, with all that it needs and the page lacks.</summary>
    public int PointsNeeded => Hero.GetUnlockPreTalentPoints(Page, Row.ID, 1);

    /// <summary>What those points add to the hero; nothing on a page that is not in use.</summary>
    public int PowerGain => Page != Hero.talentIndex ? 0 : HeroRules.TalentsToRaise(Data, LevelOf, Row.ID, Level + 1).Sum(talent =>
        HeroRules.TalentPower(Data, [(talent.Key, talent.Value)]) - HeroRules.TalentPower(Data, [(talent.Key, LevelOf(talent.Key))]));

    public TalentSkillState State => Level switch
    {
        0 => Hero.IsPreTalentUnlock(Page, Row.pre_id) ? TalentSkillState.Active : TalentSkillState.Invalid,
        var level => level == MaxLevel ? TalentSkillState.MaxLevel : TalentSkillState.Normal,
    };

    public HeroTalentGainTreeDefine? RowAt(int level) => Data.Find<HeroTalentGainTreeDefine>(Row.ID, level);

    /// <summary>Learns the next level, if those that are being learnt leave the points for it.</summary>
    /// <param name="withNeeded">The player has agreed to learn all that it needs, too. Else each tap is a level.</param>
    public void Upgrade(bool withNeeded)
    {
        var learning = Proxy<HeroProxy>().Learning;
        learning.InTurn(
            Learn, isWanted: () => State != TalentSkillState.MaxLevel && State == TalentSkillState.Invalid == withNeeded, order: this,
            countsEach: !withNeeded);

        void Learn()
        {
            if (PointsLeft < PointsNeeded)
                Tip.CreateTip(TooFewPointsText).Show();
            else
                learning.Send<MsgGS2CLUpgradeTalentReply>(Ask);
        }
    }

    /// <summary>Asks for the next level, and prepares the window for the answer.</summary>
    private void Ask()
    {
        Notify(CmdConstant.SetTalentPowerUp, PowerGain);
        Notify(CmdConstant.SetTalentSkillState, true);
        Send(new MsgCL2GSUpgradeTalentRequest { HeroId = (uint)Hero.config.hero_id, TalentIndex = (uint)Page, TalentId = (uint)Row.ID });
    }

    private int LevelOf(int talentId) => Hero.GetTalentLevel(Page, talentId);
}

/// <summary>A talent and the node beside which its card stands.</summary>
public sealed record TalentPopData(Talent Talent, SceneObject skillObj);
