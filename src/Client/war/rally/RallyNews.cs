/*
 * Chooses the words for a rally's start or end and the analytics event for taking part in one.
 * CreateRallyTip and AddCancelRallyTip pass the chosen text to the alliance's announcements, while
 * StartText, EndText and EventOf only work out a result and show nothing. The choice rests on the
 * target's type and on whether the alliance is defending. Null stands for nothing to tell or to
 * count.
 */
using Engine.Typography;
using Protomsg;
using static Protomsg.DisbandGuildMarchReason;
using static Protomsg.EntityType;

namespace Client;

/// <summary>What the player is told when a rally starts or is called off, and what the analytics are told.</summary>
public static class RallyNews
{
    private const int CalledOffText = 730267;
    private const int TooFewText = 730270;
    /// <summary>
    /// The texts named "OnOur" are for defence and take the attacking alliance as their first
    /// value; the other start texts take the leader first.
    /// </summary>
    private const int OnOurCityText = 730271;
    private const int OnOurFlagText = 730272;
    private const int OnOurFortressText = 730273;
    private const int OnOurPlaceText = 730367;
    private const int OnOurRallyText = 730380;
    private const int OnBuildingText = 730283;
    private const int OnAlliedCityText = 730321;
    private const int OnRallyText = 730322;
    private const int OnCityText = 730354;
    private const int OnMonsterText = 730355;
    private const int OnPlaceText = 730358;
    /// <summary>
    /// EventOf counts a barbarian fort only if its row has this type and level 1 or 2; a fort of
    /// level 3 gives null.
    /// </summary>
    private const int BarbarianFortType = 2;

    public static void CreateRallyTip(GuildMarchInfo rally) => AllianceAnnouncement.Show(StartText(rally));

    /// <summary>
    /// A shortage of members is matched before the target is looked at, so such a rally gets its
    /// text even without TargetData. With the normal reason, a missing target gives null.
    /// </summary>
    public static void AddCancelRallyTip(DisbandGuildMarchReason reason, GuildMarchInfo rally) =>
        AllianceAnnouncement.Show(EndText(reason, rally));

    /// <summary>Null for a target that is not worth a tip.</summary>
    public static string? StartText(GuildMarchInfo rally)
    {
        if (rally.TargetData is not { } target)
            return null;

        // Names are escaped because they go into rich text, where markup in a name would otherwise
        // take effect.
        var (leader, alliance) = (RichText.Escape(rally.PlayerName), RichText.Escape(rally.GuildName));
        var (name, targetAlliance) = (RichText.Escape(target.Name), RichText.Escape(target.GuildName));
        var configId = (int)target.ConfigId;
        // The order of the cases matters: those for defence stand before the general ones of the
        // same type, which would otherwise catch them. A building or monster whose row is not
        // found falls through to null. The holy land case always matches its type, as "is var"
        // only names the place.
        return target.Type switch
        {
            KEntityTypeGuildMarch => rally.IsDefense ? Text(OnOurRallyText, alliance) : Text(OnRallyText, leader, name),
            KEntityTypeCastle when rally.IsDefense => Text(OnOurCityText, alliance, name),
            KEntityTypeCastle =>
                targetAlliance == "" ? Text(OnCityText, leader, name) : Text(OnAlliedCityText, leader, targetAlliance, name),
            KEntityTypeGuildFort when rally.IsDefense => Text(OnOurFortressText, alliance),
            KEntityTypeGuildFlag when rally.IsDefense => Text(OnOurFlagText, alliance),
            KEntityTypeGuildFort or KEntityTypeGuildFlag when Data.Find<AllianceBuildingTypeDefine>(configId) is { } building =>
                Text(OnBuildingText, leader, targetAlliance, Text(building.l_nameId)),
            KEntityTypeTemple or KEntityTypePass when AllianceHolyLands.NameOf(configId, target.Type == KEntityTypePass) is var place =>
                rally.IsDefense ? Text(OnOurPlaceText, alliance, place) : Text(OnPlaceText, leader, place),
            KEntityTypeBarbarianFort or KEntityTypeSummon when Data.Find<WorldBarbarianDefine>(configId) is { } monster =>
                Text(OnMonsterText, leader, Text(monster.l_nameId)),
            _ => null,
        };
    }

    /// <summary>Null for a rally that has simply run its course.</summary>
    public static string? EndText(DisbandGuildMarchReason reason, GuildMarchInfo rally) => (reason, rally.TargetData?.Type) switch
    {
        (KDisbandGuildMarchReasonBuildUpMemberEnough or KDisbandGuildMarchReasonWaitArrivalMemberEnough, _) =>
            rally.IsDefense ? CalledOff(rally.GuildName) : Text(TooFewText),
        (KDisbandGuildMarchReasonNormal, KEntityTypeBarbarianFort or KEntityTypeSummon) => CalledOff(rally.PlayerName),
        (KDisbandGuildMarchReasonNormal, { } type) when IsHeldByPlayers(type) =>
            CalledOff(rally.IsDefense ? rally.GuildName : rally.PlayerName),
        _ => null,
    };

    /// <summary>What taking part in a rally against a target counts as, if anything.</summary>
    public static EnumEventTracking? EventOf(EntityBaseData? target) => target?.Type switch
    {
        { } type when type == KEntityTypeMarch || IsHeldByPlayers(type) => EnumEventTracking.RallyBattle,
        KEntityTypeBarbarianFort when Data.Find<WorldBarbarianDefine>((int)target.ConfigId) is { type: BarbarianFortType, level: 1 or 2 } =>
            EnumEventTracking.BarbarianStronghold,
        _ => null,
    };

    /// <summary>
    /// Shared by EndText and EventOf, so a type added here changes both the notice of a normal end
    /// and what counts as a rally battle. A plain march is not included: EventOf adds it itself,
    /// and a normal end against one gives no text.
    /// </summary>
    private static bool IsHeldByPlayers(EntityType type) =>
        type is KEntityTypeGuildMarch or KEntityTypeCastle or KEntityTypeGuildFort or KEntityTypeGuildFlag or KEntityTypeTemple
            or KEntityTypePass;

    /// <summary>
    /// Escapes the name itself, so callers pass it raw; escaping it beforehand would do so twice.
    /// </summary>
    private static string CalledOff(string name) => Text(CalledOffText, RichText.Escape(name));
}
