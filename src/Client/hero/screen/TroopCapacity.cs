/*
 * Works out how many soldiers a hero can lead, and writes the tip that breaks the number down.
 * Both read the attributes of hero and city through the player's proxy at each call, so nothing is
 * kept but the hero. The total is left to MarchRules, while the tip's bonus lines are reckoned
 * here from the flat sizes.
 */
using Protomsg;
using static Client.ClientUtils;

namespace Client;

/// <summary>How many soldiers a hero leads, and where that comes from.</summary>
internal readonly struct TroopCapacity(HeroProxy.Hero hero)
{
    private const int Size = AttributeRules.MarchCapacity;
    private const int Rate = (int)PlayerExtendAttribute.KExtendAttrkIncRateMarchArmyCapacity;
    private const int TipText = 145024, SkillsText = 145069, TalentsText = 145070, VipText = 145065;
    private const int PerMille = 1000;

    public long Total => MarchRules.Capacity(OfHero(Size), OfHero(Rate), OfCity(Size), OfCity(Rate));

    private static PlayerAttributeProxy Attributes => Proxy<PlayerAttributeProxy>();

    public string Explain()
    {
        var (id, size) = (hero.config.hero_id, OfHero(Size) + OfCity(Size));
        (int TextId, long Rate)[] bonuses =
        [
            (SkillsText, Attributes.GetHeroSourceAttribute(id, EnumHeroAttrSource.Skill, Rate).origvalue),
            (TalentsText, Attributes.GetHeroSourceAttribute(id, EnumHeroAttrSource.Talent, Rate).origvalue),
            (VipText, Attributes.GetCityAttributes(Rate, EnumSourceAttr.Vip).origvalue),
        ];
        // Rates are per mille. With a size of 2000, a rate of 50 gives 2000 * 50 / 1000 = 100
        // soldiers, beside 50 * 100 / 1000 = 5 percent. The soldiers lose their fraction to
        // whole-number division; the decimal keeps that of the percentage.
        var lines = bonuses.Where(bonus => bonus.Rate > 0)
            .Select(bonus => Text(bonus.TextId, FormatComma(size * bonus.Rate / PerMille), bonus.Rate * 100m / PerMille));
        return Text(
            TipText, FormatComma(Total), Proxy<PlayerProxy>().GetTownHall(), FormatComma(OfCity(Size)), FormatComma(OfHero(Size)),
            string.Join("\r\n", lines)).TrimEnd();
    }

    private static long OfCity(int attribute) => Attributes.GetCityAttribute(attribute).origvalue;

    private long OfHero(int attribute) => Attributes.GetHeroAttribute(hero.config.hero_id, attribute).origvalue;
}
