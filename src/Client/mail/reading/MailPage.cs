/*
 * Sorts and bundles the mails of one tab. The constructor walks all mails from the newest, counts
 * the unread ones for the tab each belongs to, and keeps those of its own page as single entries
 * or in bundles. One mail of each bundle becomes its entry in the list, and MailsOf leads from
 * that to the rest. The grouping and counts are fixed at construction, so changed mails call for a
 * new MailPage.
 */
using Protomsg;

namespace Client;

/// <summary>One tab's mails in the order of the list, where related reports make one entry, and the unread counts of all tabs.</summary>
public sealed class MailPage
{
    /// <summary>
    /// Bounds of the table keys from which BundleOf makes two separate bundles of scouted reports:
    /// 200113 to 200116, and 200117 to 200118.
    /// </summary>
    private const int FirstCityScouted = 200113, LastCityScouted = 200116, LastTroopScouted = 200118;

    private readonly Dictionary<EmailInfo, List<EmailInfo>> m_bundles = [];
    private readonly Dictionary<EmailType, int> m_unread = [];
    private readonly EmailType m_page;

    public MailPage(EmailType page, IEnumerable<EmailInfo> mails)
    {
        m_page = page;
        var (entries, bundles) = (new List<EmailInfo>(), new Dictionary<(MailGroup, int), List<EmailInfo>>());
        // Mails with a negative sendTime are neither listed nor counted. The order puts the newest
        // mail first in each bundle, and the index settles equal times.
        foreach (var mail in mails.Where(mail => mail.sendTime >= 0).OrderByDescending(mail => (mail.sendTime, mail.emailIndex)))
        {
            if (MailTexts.KindOf(mail) is not { } kind)
            {
                Log.Error("mailDefine为null!");
                continue;
            }

            // A saved mail counts under the collection, whatever tab its row names.
            var home = mail.isCollect ? EmailType.collection : (EmailType)kind.tab;
            // Counted before the page is checked, so that the counts cover all tabs.
            if (!mail.IsRead)
                m_unread[home] = UnreadOn(home) + 1;
            // The sent and decree pages also keep their saved mails. A saved decree therefore
            // appears under both collection and decree, but its unread count goes to collection.
            if (home != page && !(page is EmailType.sent or EmailType.decree && page == (EmailType)kind.tab))
                continue;

            if (BundleOf(page, kind) is not { } key)
                entries.Add(mail);
            else if (!bundles.TryAdd(key, [mail]))
                bundles[key].Add(mail);
        }

        foreach (var ((group, _), found) in bundles)
        {
            // False sorts before true and OrderBy is stable, so unexplored discoveries come first,
            // with the newest leading. The entry is thus unexplored as long as one of them is.
            List<EmailInfo> bundle = group == MailGroup.Discovery ? [.. found.OrderBy(IsExplored)] : found;
            m_bundles[bundle[0]] = bundle;
        }

        // A bundle is placed by the time of its first mail, which for discoveries need not be the
        // newest.
        Entries = [.. entries.Concat(m_bundles.Keys).OrderByDescending(mail => (mail.sendTime, mail.emailIndex))];
    }

    /// <summary>The newest first.</summary>
    public List<EmailInfo> Entries { get; }

    /// <summary>What "read all" is asked for.</summary>
    public List<long> UnreadOrUnclaimed => IdsOf(mail => !mail.IsRead || mail.HasUntakenAttachment);

    /// <summary>What "delete read" is asked for. A discovery stays until its place has been explored.</summary>
    public List<long> DoneWith => IdsOf(mail => GroupOf(mail) == MailGroup.Discovery
        ? IsExplored(mail)
        : mail.IsRead && !mail.HasUntakenAttachment);

    /// <summary>
    /// A mail without a table row gives 0, which is no member of MailGroup.
    /// </summary>
    public static MailGroup GroupOf(EmailInfo mail) => (MailGroup)(MailTexts.KindOf(mail)?.group ?? 0);

    /// <summary>
    /// Temples and passes carry a flag in the mail itself, while villages and caves are looked up
    /// by their id. Any other content or entity counts as unexplored.
    /// </summary>
    public static bool IsExplored(EmailInfo mail) => MailBody.Of(mail).content is ScoutFindContent it && it.EntityType switch
    {
        EntityType.KEntityTypeTemple or EntityType.KEntityTypePass => mail.IsContainStatus(EmailReadFlag.kMailDoneStatus),
        EntityType.KEntityTypeVillage => Proxy<RssProxy>().IsVillageVisit((long)it.EntityId),
        EntityType.KEntityTypeCave => Proxy<RssProxy>().IsCaveVisit((long)it.EntityId),
        _ => false,
    };

    public int UnreadOn(EmailType page) => m_unread.GetValueOrDefault(page);

    /// <summary>The mails that an entry stands for, itself first.</summary>
    public List<EmailInfo> MailsOf(EmailInfo entry) => m_bundles.GetValueOrDefault(entry) ?? [entry];

    /// <summary>A bundle keeps its place with each report that joins it, whatever its kind.</summary>
    public (object Thing, object? Offer) PlaceOf(EmailInfo entry) =>
        (MailTexts.KindOf(entry) is { } kind && BundleOf(m_page, kind) is { } bundle ? bundle : entry.emailIndex, null);

    /// <summary>
    /// The second number parts bundles within a group: key 200114 gives (Scouted, 200116) and
    /// 200118 gives (Scouted, 200118). Null means that the mail stands alone, as it does on all
    /// tabs but system and report.
    /// </summary>
    private static (MailGroup, int)? BundleOf(EmailType page, MailDefine kind) => (page, (MailGroup)kind.group) switch
    {
        (EmailType.system, MailGroup.Caravan or MailGroup.BoardMessage)
            or (EmailType.report, MailGroup.Gathering or MailGroup.Discovery) => ((MailGroup)kind.group, 0),
        (EmailType.report, MailGroup.Scouted) => (MailGroup.Scouted, kind.key switch
        {
            >= FirstCityScouted and <= LastCityScouted => LastCityScouted,
            > LastCityScouted and <= LastTroopScouted => LastTroopScouted,
            _ => 0,
        }),
        _ => null,
    };

    private List<long> IdsOf(Func<EmailInfo, bool> isWanted) =>
    [
        .. Entries.SelectMany(entry => GroupOf(entry) == MailGroup.BoardMessage ? [entry] : MailsOf(entry))
            .Where(isWanted).Select(mail => mail.emailIndex),
    ];
}
