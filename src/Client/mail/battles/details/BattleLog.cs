/*
 * Builds the text of a battle log from a downloaded report and the strings of its mail. The
 * constructor picks the two sides out of the report's objectInfos, and the other members read from
 * these two fields. Lines is the way in: it checks that both sides were found, then joins the
 * beginning, the two armies and the end under their titles. The mail's row number chooses the
 * opening sentence, while the soldiers remaining on each side choose the closing ones.
 */
using System.Globalization;
using Engine.Typography;
using SprotoType;

namespace Client;

/// <summary>Tells one battle in sentences: how it began, both armies, and its end. What the report lacks is left out.</summary>
internal sealed class BattleLog(EmailBattleLogParam param)
{
    private const int TagAndNameText = 300030, DeputyText = 200515;
    private const int BeginningTitle = 3200030, OwnTitle = 3200031, EnemyTitle = 3200032, EndTitle = 3200033;
    private const int MetText = 3200034, AttackedByText = 3200035, AttackedText = 3200036;
    private const int BuildingAttackedText = 3200037, BuildingAttackedByText = 3200038;
    private const int OwnArmyText = 3200039, OwnDeputyText = 3200040, MonsterArmyText = 3200041, MonsterDeputyText = 3200042;
    private const int EnemyArmyText = 3200043, EnemyDeputyText = 3200044;
    private const int BothStandText = 200540, LoserText = 200541, VictorText = 200542, BeatenText = 200543, WonText = 200544;

    private readonly BattleReportExDetail? m_enemy = param.Report.objectInfos?.GetValueOrDefault(param.TargetObjectIndex);
    /// <summary>
    /// Found by comparing rid as text with the first string of reportSubTile; null if no side
    /// matches, and then Lines is empty.
    /// </summary>
    private readonly BattleReportExDetail? m_own =
        param.Report.objectInfos?.Values.FirstOrDefault(side => $"{side.rid}" == param.reportSubTile.ElementAtOrDefault(0));

    /// <summary>
    /// Battles are filed under the opponent's index, as its objectInfos entry is; a missing one
    /// gives 0.
    /// </summary>
    public long Time => param.Report.battleReport?.GetValueOrDefault(param.TargetObjectIndex)?.battleBeginTime ?? 0;

    /// <summary>As the player reads positions.</summary>
    public (int X, int Y) Place => PosHelper.ServerUnitToClientPos(((int)(m_enemy?.pos?.x ?? 0), (int)(m_enemy?.pos?.y ?? 0)));

    /// <summary>
    /// For these rows the opponent's name comes from the barbarian table instead of the mail's
    /// strings.
    /// </summary>
    private bool IsMonster => param.EmailType is 200006 or 200007 or 200009 or 200010 or (>= 200039 and <= 200043);

    private string OwnName => NameOf(Part(2), Part(1));

    /// <summary>
    /// Serves the opening sentence, with the player's name as the mail has it; the enemy's army
    /// line takes the name from the report instead.
    /// </summary>
    private string EnemyName => IsMonster ? MonsterName : NameOf(Part(6), Part(5));

    private string MonsterName => Text(Data.Find<WorldBarbarianDefine>((int)(m_enemy?.monsterId ?? 0))?.l_nameId ?? 0);

    /// <summary>Titles stand alone; the lines under them are told apart by their flag.</summary>
    public IEnumerable<(string Text, bool IsTitle)> Lines()
    {
        // Beginning and End rely on this check when they use both sides without testing for null.
        if (m_own == null || m_enemy == null)
            return [];

        return
        [
            (Text(BeginningTitle), true), (Beginning(), false),
            (Text(OwnTitle), true), (ArmyOf(m_own, OwnName, OwnArmyText, OwnDeputyText), false),
            (Text(EnemyTitle), true), IsMonster
                ? (ArmyOf(m_enemy, MonsterName, MonsterArmyText, MonsterDeputyText), false)
                : (ArmyOf(m_enemy, NameOf(Part(6), m_enemy.name), EnemyArmyText, EnemyDeputyText), false),
            (Text(EndTitle), true), .. End().Select(line => (line, false)),
        ];
    }

    /// <summary>
    /// Without a tag the name stands bare. The result is escaped, so that markup characters in a
    /// player's name are not read as rich text.
    /// </summary>
    private static string NameOf(string tag, string? name) =>
        RichText.Escape(tag.Length == 0 ? name : Text(TagAndNameText, tag, name));

    private static string HeroName(long id) => Text(Data.Find<HeroDefine>((int)id)?.l_nameID ?? 0);

    /// <summary>
    /// The deputy's part is a text of its own, passed as one argument of the army's sentence; it is
    /// empty for a deputy id below 1. The count is that of the battle's beginning, not of its end.
    /// </summary>
    private static string ArmyOf(BattleReportExDetail side, string name, int text, int deputyText)
    {
        var deputy = side.deputyHeroId < 1
            ? ""
            : Text(deputyText, Text(DeputyText), HeroName(side.deputyHeroId), side.deputyHeroLevel);
        return Text(text, name, HeroName(side.mainHeroId), side.mainHeroLevel, deputy, ClientUtils.FormatComma(side.beginArmyCount));
    }

    /// <summary>Towers do not count.</summary>
    private static long Remaining(BattleReportExDetail side, BattleReportExDetail against) =>
        (side.soldierDetail?.GetValueOrDefault(against.objectIndex)?.battleSoldierHurt ?? []).Values
            .Where(kind => !TroopCount.TroopIsTower(kind.soldierId)).Sum(kind => kind.remain);

    /// <summary>
    /// An index beyond the list gives an empty string, so a short list leaves out a tag or a name
    /// instead of throwing.
    /// </summary>
    private string Part(int index) => param.reportSubTile.ElementAtOrDefault(index) ?? "";

    private string Beginning()
    {
        var (own, enemy) = (HeroName(m_own!.mainHeroId), HeroName(m_enemy!.mainHeroId));
        // The row decides who is named first. 200002 gives DefendedCity, with the enemy and its
        // hero in front; 200004 gives AttackedCity, with the own side in front. A row that no case
        // lists gives an empty line.
        return param.EmailType switch
        {
            200000 or 200001 or 200011 => Met(),
            _ when IsMonster => Met(),
            200002 or 200003 or 200017 or 200018 or 200044 or 200045 => DefendedCity(),
            200004 or 200005 or (>= 200012 and <= 200014) or 200048 => AttackedCity(),
            >= 200021 and <= 200023 => AttackedBuilding(),
            >= 200024 and <= 200029 => DefendedBuilding(),
            _ => "",
        };

        string Met() => Text(MetText, OwnName, own, EnemyName, enemy);
        string AttackedCity() => Text(AttackedText, OwnName, own, EnemyName);
        string DefendedCity() => Text(AttackedByText, EnemyName, enemy, OwnName);
        string AttackedBuilding() => Text(BuildingAttackedText, OwnName, own, EnemyName, BuildingName());
        string DefendedBuilding() => Text(BuildingAttackedByText, EnemyName, enemy, OwnName, BuildingName());
    }

    /// <summary>
    /// Empty when the string is not a number or the table has no such building.
    /// </summary>
    private string BuildingName() => int.TryParse(Part(4), CultureInfo.InvariantCulture, out var id)
        && Data.Find<AllianceBuildingTypeDefine>(id) is { } row ? Text(row.l_nameId) : "";

    private string[] End()
    {
        // Each side's count is read from its own detail against the other side. A missing detail
        // counts as 0, and so does a side left with nothing but towers.
        var (own, enemy) = (Remaining(m_own!, m_enemy!), Remaining(m_enemy!, m_own!));
        // With 1200 own soldiers left and 0 of the enemy's, the enemy's line comes first with 0
        // and the own line follows with 1200. In both one-sided cases the losing side is told
        // first; if neither has soldiers left, only the title of this section remains.
        return (own > 0, enemy > 0) switch
        {
            (true, true) => [Text(BothStandText)],
            (false, true) => [Standing(LoserText, m_own!, own), Standing(VictorText, m_enemy!, enemy)],
            (true, false) => [Standing(BeatenText, m_enemy!, enemy), Standing(WonText, m_own!, own)],
            _ => [],
        };

        static string Standing(int text, BattleReportExDetail side, long left) =>
            Text(text, HeroName(side.mainHeroId), ClientUtils.FormatComma(left));
    }
}
