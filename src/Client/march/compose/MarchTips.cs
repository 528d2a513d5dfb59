/*
 * Builds help bubbles from the draft and the player's attributes. ShowBonuses and ShowSize compose
 * their texts and hand them to Over, which places the bubble above its button; Under places one
 * below and is there for callers with a plain text.
 */
using static Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>The bubbles that explain the figures of the march window.</summary>
internal static class MarchTips
{
    private const int SizeHelp = 3001, ExpeditionSizeHelp = 6000;
    private const int FromSkills = 145069, FromTalents = 145070, FromVip = 145065, Gain = 182063, Loss = 181271, NoBonuses = 1965024;
    private const int PercentText = 180357;
    private const float Gap = 5, ExpeditionGap = 30;

    public static void Over(HelpTip tip, float gap = Gap) => tip.SetStyle(HelpTipData.Style.arrowDown).SetOffset(gap).Show();

    public static void Under(HelpTip tip) => tip.SetStyle(HelpTipData.Style.arrowUp).SetOffset(Gap).Show();

    /// <summary>All that the heroes give. Only percentages are listed.</summary>
    public static void ShowBonuses(MarchDraft draft, SceneObject button)
    {
        // Bonuses of 0 are left out. The sign picks the wording, gain or loss, and if nothing
        // remains a single line says that there are no bonuses.
        var lines = Proxy<PlayerAttributeProxy>().GetTroopShowAttribute(draft.CaptainId, draft.DeputyId)
            .Where(bonus => bonus.origvalue != 0)
            .Select(bonus => (bonus, title: LanguageUtils.getTextFormat(bonus.define?.title)))
            .Select(line => line.bonus.origvalue >= 1
                ? Text(Gain, line.title, line.bonus.GetShowValue())
                : Text(Loss, line.title, Text(PercentText, line.bonus.GetShowValue())));
        Over(HelpTip.CreateTip(string.Join('\n', lines.DefaultIfEmpty(Text(NoBonuses))), button));
    }

    /// <summary>Where the size of the march comes from.</summary>
    public static void ShowSize(MarchDraft draft, SceneObject button)
    {
        // Expeditions get a fixed explanation and a wider gap; nothing is calculated for them.
        if (draft.Order.ExpeditionTroopIndex != 0)
        {
            Over(HelpTip.CreateTip(ExpeditionSizeHelp, button), ExpeditionGap);
            return;
        }

        if (Data.Find<HelpTipsDefine>(SizeHelp) is not { } row)
            return;

        const int Rate = (int)KExtendAttrkIncRateMarchArmyCapacity;
        var (attributes, hero) = (Proxy<PlayerAttributeProxy>(), draft.CaptainId);
        // A captain id of 0 means that nobody leads. The hero's share and the rates from skills
        // and talents are then 0 without a lookup.
        var ofHero = hero == 0 ? 0 : attributes.GetHeroAttribute(hero, KExtendAttrkMarchArmyCapacity).origvalue;
        var ofCity = attributes.GetCityAttribute(KExtendAttrkMarchArmyCapacity).origvalue;
        (int Text, long Rate)[] sources =
        [
            (FromSkills, hero == 0 ? 0 : attributes.GetHeroSourceAttribute(hero, EnumHeroAttrSource.Skill, Rate).origvalue),
            (FromTalents, hero == 0 ? 0 : attributes.GetHeroSourceAttribute(hero, EnumHeroAttrSource.Talent, Rate).origvalue),
            (FromVip, attributes.GetCityAttributes(Rate, EnumSourceAttr.Vip).origvalue),
        ];
        // Rates are in thousandths of the flat sizes of hero and city together: a rate of 50 on
        // 20,000 reads as 1,000 soldiers and 5 percent. Sources that give nothing get no line.
        var extras = sources.Where(source => source.Rate > 0)
            .Select(source => Text(source.Text, ClientUtils.FormatComma(source.Rate * (ofHero + ofCity) / 1000), source.Rate / 10f));
        var text = Text(row.l_data1, ClientUtils.FormatComma(ArmyFigures.Capacity(hero)), Proxy<PlayerProxy>().Level,
            ClientUtils.FormatComma(ofCity), ClientUtils.FormatComma(ofHero), string.Join('\n', extras));
        // With no extras the last placeholder is empty; trimming removes the blank end it may
        // leave in the bubble.
        Over(HelpTip.CreateTip(text.TrimEnd(), button));
    }
}
