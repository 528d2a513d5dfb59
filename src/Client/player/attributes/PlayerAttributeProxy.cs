using Protomsg;
using AttributeTable = System.Collections.Generic.Dictionary<int, Client.PlayerAttributeProxy.AttributeValue>;

namespace Client;

/// <summary>Where a bonus of the city comes from.</summary>
public enum EnumSourceAttr
{
    Build = 1,
    Study,
    AliStudy,
    CityBuff,
    Vip,
    CivilizationBuff,
    HolylandBuff,
}

/// <summary>Where a bonus of a hero comes from. Equipment adds nothing.</summary>
public enum EnumHeroAttrSource
{
    Talent = 1,
    Skill,
    Equip,
    Officer,
}

/// <summary>
/// The sums of the player's bonuses: of each item, of each source, and in all. An item that changes is taken out whole and put in anew.
/// The tables that it hands out are its own, to be read only.
/// The tables of heroes and troops are added up at each call, so they are never stale.
/// </summary>
public sealed class PlayerAttributeProxy : GameProxy
{
    public const string ProxyNAME = nameof(PlayerAttributeProxy);

    /// <summary>The end time of a status that is listed but no longer counts.</summary>
    private const long Lapsed = -2;

    private readonly AttributeTable m_cityAttributeTotal = [];
    private readonly Dictionary<EnumSourceAttr, (AttributeTable Total, Dictionary<long, AttributeTable> Items)> m_sources =
        Enum.GetValues<EnumSourceAttr>()
            .ToDictionary(source => source, _ => (new AttributeTable(), new Dictionary<long, AttributeTable>()));

    /// <summary>The sum over all sources; 0 for an attribute to which nothing adds.</summary>
    public AttributeValue GetCityAttribute(int type) => EntryOf(m_cityAttributeTotal, type);

    public AttributeValue GetCityAttribute(PlayerExtendAttribute type) => GetCityAttribute((int)type);

    public AttributeValue GetCityAttributes(int type, EnumSourceAttr source) => EntryOf(m_sources[source].Total, type);

    public AttributeValue GetCityAttributes(PlayerExtendAttribute type, EnumSourceAttr source) => GetCityAttributes((int)type, source);

    public AttributeTable GetSourceAttrbutes(EnumSourceAttr source) => m_sources[source].Total;

    /// <summary>What one building, research, status or holy land adds.</summary>
    public AttributeTable GetAttrbutes(EnumSourceAttr source, long id) => m_sources[source].Items.GetValueOrDefault(id) ?? [];

    public void UpdateCityBuildInfo(long id, long type, long level)
    {
        if (type == (long)EnumCityBuildingType.CityWall && level > 0 && Data.Find<CityWallLvDefine>((int)level) == null)
            Log.Error($"CityWallLvDefine not find from id :{level}");
        Replace(EnumSourceAttr.Build, id, AttributeRules.OfBuilding(Data, (int)type, (int)level));
    }

    /// <summary>Takes all research anew from the player's state.</summary>
    public void UpdateTechInfo()
    {
        Clear(EnumSourceAttr.Study);
        foreach (var research in Proxy<PlayerProxy>().GetResearchInfos().Values)
            UpdateTechInfo(research.Id, research.Level);
    }

    public void UpdateTechInfo(long type, long level) =>
        Replace(EnumSourceAttr.Study, type, AttributeRules.OfResearch(Data, (int)type, (int)level));

    public void UpdateGuildTechInfo(long type, long level) =>
        Replace(EnumSourceAttr.AliStudy, type, AttributeRules.OfAllianceResearch(Data, (int)type, (int)level));

    public void UpdateCityBuf(StatusInfo status) =>
        Replace(EnumSourceAttr.CityBuff, status.Id, status.EndTime == Lapsed ? [] : AttributeRules.OfStatus(Data, (int)status.Id));

    public void RemoveCityBuf(StatusInfo status) => Replace(EnumSourceAttr.CityBuff, status.Id, []);

    public void UpdateVip(long level) => Replace(EnumSourceAttr.Vip, 0, AttributeRules.OfVip(Data, level));

    public void UpdateCivilization(int id) => Replace(EnumSourceAttr.CivilizationBuff, 0, AttributeRules.OfCivilisation(Data, id));

    /// <summary>Takes the alliance's holy lands anew, by their rows; passes give nothing and are not named.</summary>
    public void UpdateHolyland(IEnumerable<int> templeIds)
    {
        Clear(EnumSourceAttr.HolylandBuff);
        foreach (var id in templeIds)
            Replace(EnumSourceAttr.HolylandBuff, id, AttributeRules.OfHolyLand(Data, id));
    }

    /// <summary>Takes out all that a source adds.</summary>
    public void Clear(EnumSourceAttr source)
    {
        foreach (var id in m_sources[source].Items.Keys.ToArray())
            Replace(source, id, []);
    }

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

    private static AttributeValue EntryOf(AttributeTable table, int type) =>
        table.TryGetValue(type, out var entry) ? entry : table[type] = new AttributeValue(Data.Find<BuffTypeDefine>(type), 0);

    /// <summary>An attribute without a row is ignored.</summary>
    private static AttributeTable Add(AttributeTable table, IEnumerable<Amount> amounts)
    {
        foreach (var (type, amount) in amounts.Where(amount => Data.Find<BuffTypeDefine>(amount.Id) != null))
            EntryOf(table, type).origvalue += amount;
        return table;
    }

    private static IEnumerable<Amount> AmountsOf(AttributeTable table, int sign = 1) =>
        table.Select(entry => new Amount(entry.Key, sign * entry.Value.origvalue));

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

    private void Replace(EnumSourceAttr source, long id, IEnumerable<Amount> amounts)
    {
        var (before, after) = (GetAttrbutes(source, id), Add([], amounts));
        Amount[] change = [.. AmountsOf(before, -1), .. AmountsOf(after)];
        Add(m_cityAttributeTotal, change);
        Add(m_sources[source].Total, change);
        m_sources[source].Items[id] = after;
    }

    /// <summary>A sum with the row that says how to read it.</summary>
    public sealed class AttributeValue(BuffTypeDefine? define, long value)
    {
        public readonly BuffTypeDefine? define = define;

        /// <summary>In the table's unit: thousandths for a percentage.</summary>
        public long origvalue = value;

        private const int Plain = 1, Percentage = 2;

        /// <summary>A fraction for a percentage, else the sum itself.</summary>
        public float value => AttributeRules.ValueOf(define, origvalue);

        public float perfValue => value * 100;

        /// <summary>A percentage comes without its sign.</summary>
        public string GetShowValue()
        {
            if (define?.number_percent is Plain or Percentage)
                return define.number_percent == Percentage
                    ? ClientUtils.FormatPercent((decimal)perfValue)
                    : origvalue.ToString("N0", LanguageUtils.Culture);

            Log.Warning($"不能处理的类型，{define?.buff_id}");
            return $"{(origvalue > 0 ? "+" : "")}{origvalue:N0}";
        }
    }
}
