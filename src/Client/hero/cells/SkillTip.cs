using System.Globalization;

namespace Client;

/// <summary>Writes what a skill's tip says.</summary>
/// <param name="IsBrief">Leaves out the levels and how to unlock it, and describes a skill that is not learnt at its best.</param>
public sealed record SkillTip(bool IsBrief)
{
    /// <summary>In the column <c>open</c>, which otherwise is the star that unlocks a skill.</summary>
    public const int AwakeningStar = 5;

    private const int AwakeningType = 4;
    private const string LineBreak = "\r\n";

    private const int TitleText = 166006;
    private const int RageText = 166007;
    private const int EffectText = 166008;
    private const int LevelsText = 166009;
    private const int UnlockText = 166010;
    private const int ValuesText = 166011;
    private const int HighlightText = 166012;
    private const int ColumnText = 166024;
    private const int AwakenedText = 166053;
    private const int BeforeAndAfterText = 166054;

    /// <summary>It is an awakening skill that takes the place of another.</summary>
    public static bool IsEnhancing(HeroSkillDefine skill) => skill is { open: AwakeningStar, type: AwakeningType };

    /// <param name="skill">Its row.</param>
    /// <param name="level">0 if it is not learnt.</param>
    public string Describe(HeroSkillDefine skill, int level)
    {
        var lines = Heading(skill);
        if (skill.type != AwakeningType)
            lines.Add(Text(EffectText, getSkillEffect(skill, level)));
        if (IsEnhancing(skill) && Data.Find<HeroSkillDefine>(skill.awakenEnhance) is { } enhanced)
            lines.Add(Text(BeforeAndAfterText, getSkillEffect(enhanced, HeroRules.MaxSkillLevel), getSkillEffect(skill, level)));
        if (!IsBrief && skill.open != AwakeningStar)
            lines.AddRange("", Text(LevelsText, LevelTable(skill, level)));
        if (!IsBrief && level == 0)
            lines.AddRange("", Text(UnlockText, Text(skill.l_openID)));
        return string.Join(LineBreak, lines);
    }

    public string DescribeAwakened(HeroSkillDefine skill, HeroSkillDefine awakening) =>
        string.Join(LineBreak, [.. Heading(skill), Text(EffectText, getSkillEffect(awakening, 1)), Text(AwakenedText)]);

    public string getSkillEffect(HeroSkillDefine skillConfig, int showLevel)
    {
        if (showLevel == 0)
            showLevel = IsBrief ? skillConfig.lvEffectDate1.Count : 1;

        var columns = ColumnsOf(skillConfig);
        var used = Array.FindLastIndex(columns, column => column.TextId != 0) + 1;
        return Text(skillConfig.l_mesID, [.. columns[..used].Select(column => Written(column.Values.ElementAtOrDefault(showLevel - 1)))]);
    }

    /// <summary>One line of the levels: a name and its five values, of which this level's stands out.</summary>
    public string GetEffectDataStr(int tid, int level, List<string> data)
    {
        if (level == 0 && IsBrief)
            level = HeroRules.MaxSkillLevel;
        if (level is < 0 or > HeroRules.MaxSkillLevel)
            return Text(ColumnText, Text(tid), "");

        var values = data.Select((value, i) => i == level - 1 ? Text(HighlightText, Written(value)) : Written(value));
        return Text(ColumnText, Text(tid), Text(ValuesText, [.. values]));
    }

    /// <summary>A number of the table as the player's language writes it.</summary>
    private static string? Written(string? value) => decimal.TryParse(value, CultureInfo.InvariantCulture, out var number)
        ? number.ToString("#,0.###", LanguageUtils.Culture)
        : value;

    private static List<string> Heading(HeroSkillDefine skill)
    {
        List<string> lines = [Text(TitleText, Text(skill.l_nameID), Text(skill.l_typeID))];
        if (skill.anger > 0)
            lines.Add(Text(RageText, ClientUtils.FormatComma(skill.anger)));
        return lines;
    }

    private static (int TextId, List<string> Values)[] ColumnsOf(HeroSkillDefine skill) =>
    [
        (skill.l_lvEffect1, skill.lvEffectDate1), (skill.l_lvEffect2, skill.lvEffectDate2),
        (skill.l_lvEffect3, skill.lvEffectDate3), (skill.l_lvEffect4, skill.lvEffectDate4),
    ];

    private string LevelTable(HeroSkillDefine skill, int level) => string.Join(
        LineBreak,
        ColumnsOf(skill).Where(column => column.TextId != 0).Select(column => GetEffectDataStr(column.TextId, level, column.Values)));
}
