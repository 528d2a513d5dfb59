namespace Server;

/// <summary>The captain and the deputy of an army, and what they and their city give it.</summary>
internal sealed class Leaders
{
    private const int ActiveSkill = 99;

    private readonly ITables _tables;
    private readonly long _playerId;
    private readonly HeroInfo? _captain, _deputy;
    private readonly List<Amount> _ofCity, _ofOffice;

    /// <summary>A hero whom the player does not own counts as none.</summary>
    public Leaders(Turn turn, Player player, long captain, long deputy)
    {
        (_tables, _playerId, _ofCity) = (turn.Tables, player.Id, Attributes.Of(turn, player));
        (_captain, _deputy) = (Heroes.Find(turn, player, captain)?.Read(), Heroes.Find(turn, player, deputy)?.Read());
        _ofOffice = [.. Ranks.OfficeBonuses(turn, player)];
        Bonuses = [.. _ofCity, .. Of(_captain), .. Of(_deputy)];
    }

    public List<Amount> Bonuses { get; }

    /// <summary>Only the captain's share counts.</summary>
    public long Capacity => MarchRules.Capacity(
        OfCaptain(AttributeRules.MarchCapacity), OfCaptain((int)PlayerExtendAttribute.KExtendAttrkIncRateMarchArmyCapacity),
        AttributeRules.Sum(_ofCity, AttributeRules.MarchCapacity),
            AttributeRules.Sum(_ofCity, (int)PlayerExtendAttribute.KExtendAttrkIncRateMarchArmyCapacity));

    public long this[PlayerExtendAttribute attribute] => AttributeRules.Sum(Bonuses, (int)attribute);

    public long OfCaptain(int attribute) => AttributeRules.Sum(Of(_captain), attribute);

    public Contingent Contingent(long entityId) =>
        new(entityId, _playerId, (int)(_captain?.HeroId ?? 0), (int)(_captain?.HeroLv ?? 0), (int)(_deputy?.HeroId ?? 0),
            (int)(_deputy?.HeroLv ?? 0));

    /// <summary>A fighter whom they lead, with its first army.</summary>
    public Fighter Muster(long entityId, IEnumerable<Amount> soldiers) => new Fighter
    {
        Skills = [.. new[] { _captain, _deputy }.Select(ActiveSkillOf).OfType<int>()],
        Bonuses = BattleBonuses(),
    }.With(Contingent(entityId), soldiers);

    /// <summary>Those that count in a fight.</summary>
    public Dictionary<int, long> BattleBonuses() => Bonuses.Where(bonus => IsOfBattle(bonus.Id)).GroupBy(bonus => bonus.Id)
        .ToDictionary(same => same.Key, same => same.Sum(bonus => bonus.Count));

    /// <summary>Attack, defence and health, then damage, and what the alliance's own land gives.</summary>
    private bool IsOfBattle(int attribute) => attribute == (int)PlayerExtendAttribute.KExtendGuildAttrTerrAttackIncrease
        || (attribute is (> 500 and < 650) or > 800 && _tables.Find<BuffTypeDefine>(attribute) != null);

    /// <summary>An awakened skill comes last, and takes the place of the first.</summary>
    private int? ActiveSkillOf(HeroInfo? hero) =>
        hero?.Skills.Select(skill => _tables.Find<SkillsDefine>((int)((skill.SkillId * 100) + skill.SkillLv)))
        .LastOrDefault(row => row?.action_type == ActiveSkill)?.id;

    private IEnumerable<Amount> Of(HeroInfo? hero) => hero == null ? [] :
    [
        new(AttributeRules.MarchCapacity,
            HeroRules.LevelRow(_tables, _tables.Get<HeroDefine>((int)hero.HeroId), (int)hero.HeroLv)?.troopsnum ?? 0),
        .. hero.Skills.SelectMany(skill => AttributeRules.OfSkill(_tables, (int)skill.SkillId, (int)skill.SkillLv)),
        .. hero.Talents.Where(page => page.TalentIndex == hero.TalentIndex).SelectMany(page => page.TalentProgramme)
            .SelectMany(talent => AttributeRules.OfTalent(_tables, (int)talent.TalentId, (int)talent.TalentLv)),
        .. _ofOffice,
    ];
}
