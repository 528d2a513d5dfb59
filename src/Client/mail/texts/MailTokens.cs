/*
 * Turns a text and a list of string arguments into what the player reads. Fill works in two
 * passes: the regex first replaces a {kind_0} token by what Show gives for that argument, then
 * string.Format fills the plain {0} placeholders from the same list. Show picks a table lookup or
 * a number format by kind, with the help of small formatters that can also be called directly. Bad
 * numbers and missing rows surface as exceptions in many of these; Fill catches them and gives the
 * empty text, while a direct caller has to expect them. No state is kept between calls.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>
/// Fills the texts of mails and announcements. They have placeholders, {0}, and tokens, {kind_0}, which say how to show an argument.
/// </summary>
public static partial class MailTokens
{
    /// <summary>
    /// Takes the two map coordinates as its arguments.
    /// </summary>
    private const int PlaceText = 300032;
    /// <summary>
    /// Base id: the number of the reason is added to it.
    /// </summary>
    private const int KickCauseTexts = 730056;
    /// <summary>
    /// The ids run against the levels: level 4 has 500770, level 1 has 500773.
    /// </summary>
    private const int HighestHolyPlaceText = 500770;
    private const int HolyPlaceLevels = 4;
    private const int UnknownMonsterText = 570901;
    private const int UnknownAllianceBuildingText = 570902;
    private const int UnknownLandmarkText = 570903;

    /// <summary>
    /// Group 1 is the kind, group 2 the argument's index: {item_2} gives "item" and 2. A plain {0}
    /// has no underscore, so it does not match and is left for string.Format.
    /// </summary>
    [GeneratedRegex(@"\{([0-9a-zA-Z]+)_([0-9]+)\}")]
    private static partial Regex Token { get; }

    /// <summary>Without arguments the text stays as it is. One that cannot be filled is logged, and gives the empty text.</summary>
    public static string Fill(string text, IReadOnlyList<string>? args, EntityType entityType = EntityType.KEntityTypeNone)
    {
        // string.Format is skipped here too, so doubled braces in such a text stay doubled.
        if (args is not { Count: > 0 })
            return text;

        // An index past the end throws ArgumentOutOfRangeException from a List but
        // IndexOutOfRangeException from an array. The argument may be either, so both are caught
        // below.
        try
        {
            // Doubled, the braces in a player's name are not taken for placeholders.
            var rendered = Token.Replace(text, token =>
                Show(token.Groups[1].Value, args[int.Parse(token.Groups[2].Value)], entityType).Replace("{", "{{")
                    .Replace("}", "}}"));
            return string.Format(CultureInfo.InvariantCulture, rendered, [.. args]);
        }
        catch (Exception error) when (error is FormatException or OverflowException or KeyNotFoundException or ArgumentException
            or IndexOutOfRangeException)
        {
            Log.Error(error.Message);
            Log.Error($"参数格式化异常：text:{text} args:{string.Join(' ', args)}");
            return "";
        }
    }

    /// <summary>An argument as its kind of token shows it.</summary>
    /// <exception cref="FormatException">The kind needs a number, and the value is none.</exception>
    /// <exception cref="KeyNotFoundException">The value names no row.</exception>
    public static string Show(string kind, string? value, EntityType entityType)
    {
        // A null then shows as nothing for kinds that take text, and throws FormatException for
        // those that parse a number.
        value ??= "";
        // Only the chosen arm runs, so text values are not parsed as numbers. Some ids are
        // composed: allianceMember 3 reads row 301, and allianceStudy 203 reads 2 * 100000 + 20300
        // + 1 = 220301, where the integer division must come first. A percentage counts tenths, so
        // 125 becomes 12.5. An unknown kind shows its value unchanged.
        return kind switch
        {
            "name" => GuideAbNameFormat(value),
            "playerNames" => string.Join(LanguageUtils.Culture.TextInfo.ListSeparator, value.Split('|').Select(GuideAbNameFormat)),
            "allianceBuild" => FormatAllianceBuildName(value),
            "strongHold" => FormatStrongHold(value),
            "templeTitle" => FormatTempleTitle(value),
            "temple" => Text(Row<TempleDefine>().name),
            "pass" => NameOf(Row<PassDefine>()),
            "resourceBuild" => Text(Row<ResourceGatherTypeDefine>().l_nameId),
            "activity" => Text(Row<ActivityDefine>().l_nameID),
            "activityKill" => Text(Row<ActivityStageDefine>().desc),
            "milestone" or "milestoneOrder" => Data.Find<EvolutionMilestoneDefine>(Number()) is not { } milestone
                ? MailTexts.Fail("", $"milestone not find:{value}")
                : kind == "milestone" ? Text(milestone.l_nameId) : $"{milestone.order}",
            "price" => Text(Row<PriceDefine>().l_nameID),
            "item" => LanguageUtils.getTextFormat(Row<ItemDefine>().name),
            "language" => Text(Number()),
            "allianceOfficially" => Data.Find<AllianceOfficiallyDefine>(Number()) is { } office
                ? Text(office.l_officiallyID)
                : MailTexts.Fail("", $"AllianceOfficiallyDefine not find:{value}"),
            "allianceOfficiallyDes" => Text(Row<AllianceOfficiallyDefine>().l_desID),
            "allianceOfficiallyBuff" => Row<AllianceOfficiallyDefine>().l_addDesID is [var textId, .. var values]
                ? ClientUtils.SafeFormat(Text(textId), values)
                : "",
            "allianceMember" => Data.Find<AllianceMemberDefine>(Number() * 100 + 1) is { } rank ? Text(rank.l_nameID) : "",
            "allianceStudy" => Text(Data.Get<AllianceStudyDefine>(Number() / 100 * 100000 + Number() * 100 + 1).l_nameID),
            "allianceDailyUpperLimit" => ClientUtils.FormatComma(Data.Config.AllianceDailyUpperLimit),
            "allianceWeeklyUpperLimit" => ClientUtils.FormatComma(Data.Config.AllianceWeeklyUpperLimit),
            "reasonForLeaving" => GetKickCauseByType(Number()),
            "coordinate" => value.Split(',') is [var x, var y, ..] ? Text(PlaceText, MapPosition(x), MapPosition(y)) : "",
            "amount" => ClientUtils.FormatComma(long.Parse(value)),
            "percentage" => ClientUtils.FormatPercent(Number() / 10m) + "%",
            "monster" => FormatTarget(value, entityType),
            _ => value,
        };

        int Number() => int.Parse(value);

        // For kinds whose missing row fails the whole text. The arms that use Data.Find carry on
        // with a fallback instead.
        T Row<T>() where T : class => Data.Get<T>(Number());

        static int MapPosition(string serverUnits) => PosHelper.ServerUnitToClientPos(int.Parse(serverUnits));
    }

    /// <summary>What the token "name" takes. Without a tag, the comma keeps one in the name from dividing it.</summary>
    public static string NameArgument(string tag, string name) => $"{tag},{name}";

    /// <summary>"tag,name", or a name alone.</summary>
    public static string GuideAbNameFormat(string text) => WithTag(text, name => name);

    /// <summary>
    /// The id stands after the comma: "ABC,3" looks up row 3 and joins the tag to its name. An
    /// unknown type shows its id within a general text.
    /// </summary>
    public static string FormatAllianceBuildName(string text) => WithTag(text, type =>
        Data.Find<AllianceBuildingTypeDefine>(int.Parse(type)) is { } row ? Text(row.l_nameId) : Text(UnknownAllianceBuildingText, type));

    /// <summary>
    /// Passes are looked up before holy places, so an id found in both tables is shown as the pass.
    /// An empty name counts as unknown.
    /// </summary>
    public static string FormatStrongHold(string text) => WithTag(text, id =>
        (PassName(id) ?? HolyPlaceName(id)) is { Length: > 0 } name ? name : Text(UnknownLandmarkText, id));

    /// <summary>The kind of holy place, by its level.</summary>
    public static string FormatTempleTitle(string id) =>
        Data.Find<TempleDefine>(int.Parse(id)) is { level: >= 1 and <= HolyPlaceLevels } row
        ? Text(HighestHolyPlaceText + HolyPlaceLevels - row.level)
        : Text(UnknownLandmarkText, id);

    /// <summary>
    /// A reason outside the enum's range is logged and gives Text(0), so no text id is built from
    /// it.
    /// </summary>
    public static string GetKickCauseByType(int reason) =>
        (GuildQuitReason)reason is >= GuildQuitReason.KGuildQuitReasonLongTimeOffline and <= GuildQuitReason.KGuildQuitReasonCriticalOpinion
            ? Text(KickCauseTexts + reason)
            : MailTexts.Fail(Text(0), $"获取联盟踢出原因GetKickCauseByType -> {reason},{(GuildQuitReason)reason}");

    /// <summary>
    /// The limit of 2 splits at the first comma only: ",a,b" is an empty tag and the name "a,b".
    /// NameArgument relies on this. Without a comma the whole text goes to nameOf and no tag is
    /// added.
    /// </summary>
    private static string WithTag(string text, Func<string, string> nameOf) =>
        text.Split(',', 2) is [var tag, var name] ? UIHelper.GetPlayerName(nameOf(name), tag)! : nameOf(text);

    private static string NameOf(PassDefine pass) => Text(pass.name, pass.level);

    private static string? PassName(string id) => Data.Find<PassDefine>(int.Parse(id)) is { } row ? NameOf(row) : null;

    private static string? HolyPlaceName(string id) => Data.Find<TempleDefine>(int.Parse(id)) is { } row ? Text(row.name) : null;

    /// <summary>
    /// The type of the mail's target decides how the value is read.
    /// </summary>
    private static string FormatTarget(string value, EntityType type)
    {
        // These values are shown as they came; one with a comma could not be parsed as an id
        // below.
        if (type is KEntityTypeGuildMarch or KEntityTypeCastle or KEntityTypeGuildFort or KEntityTypeGuildFlag || value.Contains(','))
            return value;

        // A temple or pass id without a row is still tried as a monster before the text for
        // unknown ones, which shows the id.
        return (type == KEntityTypeTemple ? HolyPlaceName(value) : type == KEntityTypePass ? PassName(value) : null)
            ?? (Data.Find<WorldBarbarianDefine>(int.Parse(value)) is { } monster
            ? Text(monster.l_nameId)
            : Text(UnknownMonsterText, value));
    }
}
