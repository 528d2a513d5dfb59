using Google.Protobuf;

namespace Server;

/// <summary>An owned hero who is being changed. Each change is stored at once and told to the owner, attribute by attribute.</summary>
internal sealed class GrowingHero
{
    private readonly Turn _turn;
    private readonly Player _player;
    private readonly OwnedHero _stored;

    public GrowingHero(Turn turn, Player player, long heroId)
    {
        (_turn, _player) = (turn, player);
        _stored = Heroes.Find(turn, player, heroId) ?? throw new Refusal(ErrorCode.KEcheroNotOwned);
        (Info, Row) = (_stored.Read(), turn.Tables.Get<HeroDefine>(_stored.HeroId));
    }

    public HeroInfo Info { get; }

    public HeroDefine Row { get; }

    public int Level => (int)Info.HeroLv;

    public int Stars => (int)Info.Star;

    /// <summary>The highest level that the stars allow.</summary>
    public int LevelLimit => HeroRules.StarRow(_turn.Tables, Row, Stars)?.starLimit ?? Level;

    /// <summary>Crests are of no more use to him.</summary>
    public bool HasLearntAll => Info.Skills.Count(skill => skill.SkillLv >= HeroRules.MaxSkillLevel) >= Row.skill.Count;

    /// <summary>The crests for all that he has still to learn, with the skills that more stars will unlock.</summary>
    public long CrestsToLearn
    {
        get
        {
            var done = Info.Skills.Where(skill => Row.skill.Contains((int)skill.SkillId)).Sum(skill => (int)skill.SkillLv - 1);
            var left = (Row.skill.Count * (HeroRules.MaxSkillLevel - 1)) - done;
            return Enumerable.Range(done, left).Sum(upgrade => (long)HeroRules.SkillPrice(_turn.Tables, Row, upgrade));
        }
    }

    /// <returns>How much of it the hero could take: at the limit of his stars only what the next level asks for.</returns>
    public long AddExperience(long experience)
    {
        var (level, left) = (Level, (long)Info.Exp + experience);
        while (level < LevelLimit && HeroRules.LevelRow(_turn.Tables, Row, level + 1) is { } next && left >= next.exp)
            (level, left) = (level + 1, left - next.exp);

        var rises = level > Level;
        if (rises)
        {
            Heroes.Grown(_turn, Info, level, Stars);
            Tell(HeroAttributes.KHeroAttrLv, Info.HeroLv);
            Tell(HeroAttributes.KHeroTalentPoint, Info.TalentPoint);
        }

        Info.ExpAll += (ulong)experience;
        Info.Exp = (ulong)Math.Min(left, HeroRules.LevelRow(_turn.Tables, Row, level + 1)?.exp ?? 0);
        Tell(HeroAttributes.KHeroAttrExp, Info.Exp);
        Store();

        // The tasks count the stored heroes.
        if (rises)
            _turn.Raise(_player, new Deed(DeedKind.RaisedHero, Subject: Row.hero_id, Detail: level));
        return experience - (left - (long)Info.Exp);
    }

    /// <summary>One gain can bring several stars. What is left over at the last one is lost.</summary>
    public void AddStarExperience(long experience)
    {
        var (stars, left, knownSkills) = (Stars, (long)Info.StarExp + experience, Info.Skills.Count);
        while (HeroRules.StarPrice(_turn.Tables, Row, stars) is > 0 and var price && left >= price)
            (stars, left) = (stars + 1, left - price);

        var rises = stars > Stars;
        if (rises)
        {
            Heroes.Grown(_turn, Info, Level, stars);
            Tell(HeroAttributes.KHeroAttrStar, Info.Star);
        }

        Info.StarExp = stars < Row.star ? (ulong)left : 0;
        Tell(HeroAttributes.KHeroAttrStarExp, Info.StarExp);
        foreach (var skill in Info.Skills.Skip(knownSkills))
            Tell(skill);
        Tell(HeroAttributes.KHeroTalentPoint, Info.TalentPoint);
        Store();
        if (rises)
            _turn.Raise(_player, new Deed(DeedKind.RaisedStar, Subject: Row.hero_id, Detail: stars));
    }

    /// <summary>A skill that the hero lacks is learnt at level 1.</summary>
    public SkillInfo RaiseSkill(int skillId)
    {
        if (Info.Skills.FirstOrDefault(known => known.SkillId == skillId) is not { } skill)
            Info.Skills.Add(skill = new SkillInfo { SkillId = (uint)skillId });

        skill.SkillLv++;
        Tell(skill);
        Store();
        return skill;
    }

    public TalentInfo Page(uint index) =>
        Info.Talents.FirstOrDefault(page => page.TalentIndex == index) ?? throw new Refusal(ErrorCode.KEcheroTalentIndexNotExist);

    public long PointsLeftOn(TalentInfo page) => Info.HistoryTalentPoint - page.TalentProgramme.Sum(talent => talent.TalentLv);

    /// <summary>Ends a change of the talents, and gives the notice of the points that the page in use has left.</summary>
    public MsgGS2CLHeroAttrNotice SettleTalents()
    {
        Info.TalentPoint = (uint)PointsLeftOn(Page(Info.TalentIndex));
        Store();
        return Notice(HeroAttributes.KHeroTalentPoint, Info.TalentPoint);
    }

    public void Store()
    {
        _stored.Info = Info.ToByteArray();
        _turn.Save(_stored);
        _turn.PowerChanged(_player);
    }

    private void Tell(SkillInfo skill) => _turn.Push(_player, Notice(HeroAttributes.KHeroSkillLv, skill.SkillLv, skill.SkillId));

    private void Tell(HeroAttributes attribute, ulong value) => _turn.Push(_player, Notice(attribute, value));

    private MsgGS2CLHeroAttrNotice Notice(HeroAttributes attribute, ulong value, uint id = 0) =>
        new() { HeroId = Info.HeroId, Attr = attribute, Value = value, Id = id };
}
