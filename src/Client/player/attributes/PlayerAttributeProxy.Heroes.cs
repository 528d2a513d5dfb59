using Protomsg;
using AttributeTable = System.Collections.Generic.Dictionary<int, Client.PlayerAttributeProxy.AttributeValue>;

namespace Client;

/// <summary>Where a bonus of a hero comes from. Equipment adds nothing.</summary>
public enum EnumHeroAttrSource
{
    Talent = 1,
    Skill,
    Equip,
    Officer,
}

// Heroes and troops. Their tables are added up at each call, so they are never stale; each holds every attribute that has a row.
public sealed partial class PlayerAttributeProxy
{
    /// <summary>
    /// What a hero brings: the capacity of the level, the player's office, the skills and, unless as a deputy, the talents.
    /// </summary>
    public AttributeTable GetHeroAttribute(long captionId, bool isDeldeputyAttr) => TableOf(OfHero(captionId, isDeldeputyAttr));

    public AttributeValue GetHeroAttribute(long captionId, int type) => ValueOf(OfHero(captionId, isDeputy: false), type);

    public AttributeValue GetHeroAttribute(long captionId, PlayerExtendAttribute type) => GetHeroAttribute(captionId, (int)type);

    public AttributeTable GetHeroSourceAttribute(long captainId, EnumHeroAttrSource source) => TableOf(OfHero(captainId, source));

    public AttributeValue GetHeroSourceAttribute(long captainId, EnumHeroAttrSource source, int type) =>
        ValueOf(OfHero(captainId, source), type);

    /// <summary>Both heroes and the city together. An id of 0 is no hero.</summary>
    public AttributeTable GetTroopAttribute(long mainHeroId, long deputyHeroId, bool isDeldeputyAttr) =>
        TableOf([.. OfHero(mainHeroId, isDeputy: false), .. AmountsOf(m_cityAttributeTotal), .. OfHero(deputyHeroId, isDeldeputyAttr)]);

    public AttributeValue GetTroopAttribute(long mainHeroId, long deputyHeroId, int type) =>
        ValueOf([.. OfHero(mainHeroId, isDeputy: false), new(type, GetCityAttribute(type).origvalue),
            .. OfHero(deputyHeroId, isDeputy: false)], type);

    public AttributeValue GetTroopAttribute(long mainHeroId, long deputyHeroId, PlayerExtendAttribute type) =>
        GetTroopAttribute(mainHeroId, deputyHeroId, (int)type);

    /// <summary>The attributes that the march window lists, in its order.</summary>
    public List<AttributeValue> GetTroopShowAttribute(long mainHeroId, long deputyHeroId) =>
    [
        .. GetTroopAttribute(mainHeroId, deputyHeroId, isDeldeputyAttr: false).Values
            .Where(entry => entry.define!.display_order > 0).OrderBy(entry => entry.define!.display_order),
    ];

    private static AttributeTable TableOf(IEnumerable<Amount> amounts) =>
        Add(Data.All<BuffTypeDefine>().ToDictionary(row => row.buff_id, row => new AttributeValue(row, 0)), amounts);

    private static AttributeValue ValueOf(IEnumerable<Amount> amounts, int type) =>
        Data.Find<BuffTypeDefine>(type) is { } row
            ? new AttributeValue(row, AttributeRules.Sum(amounts, type)) : new AttributeValue(null, 0);

    private static IEnumerable<Amount> OfHero(long id, bool isDeputy) =>
    [
        new(AttributeRules.MarchCapacity, Proxy<HeroProxy>().GetHeroByID(id)?.levelConfig?.troopsnum ?? 0),
        .. OfHero(id, EnumHeroAttrSource.Officer), .. OfHero(id, EnumHeroAttrSource.Skill),
        .. isDeputy ? [] : OfHero(id, EnumHeroAttrSource.Talent),
    ];

    private static IEnumerable<Amount> OfHero(long id, EnumHeroAttrSource source) => (Proxy<HeroProxy>().GetHeroByID(id), source) switch
    {
        ({ data: { } data }, EnumHeroAttrSource.Skill) =>
            data.skills.SelectMany(skill => AttributeRules.OfSkill(Data, skill.skillId, skill.skillLevel)),
        ({ data: not null } hero, EnumHeroAttrSource.Talent) =>
            hero.TalentsOn(hero.talentIndex).SelectMany(talent => AttributeRules.OfTalent(Data, talent.Id, talent.Level)),
        ({ data: not null }, EnumHeroAttrSource.Officer) =>
            AttributeRules.OfOffice(Data, (int)(Proxy<AllianceProxy>().GetGuildOfficerByPlayerId(Proxy<PlayerProxy>().Rid)?.Official ?? 0)),
        _ => [],
    };
}
