using System.Globalization;
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The alliance's members in the order of one score. Those whom the server does not list have none.</summary>
internal sealed class MemberBoard(IEnumerable<MemberRankInfo> scores)
{
    private readonly Dictionary<ulong, MemberRankInfo> m_scores = scores.ToDictionary(entry => entry.PlayerId);

    /// <summary>Only who is in the alliance now.</summary>
    public List<MemberRankInfo> Places =>
    [
        .. Proxy<AllianceProxy>().GetGuildAllMembers().Keys
            .Select(id => m_scores.GetValueOrDefault((ulong)id) ?? new MemberRankInfo { PlayerId = (ulong)id })
            .OrderByDescending(entry => entry.Score).ThenBy(entry => entry.PlayerId),
    ];

    /// <summary>The first three have a medal, which bears their number. Who has no score yet has no place either.</summary>
    public static void ShowPlace(int index, long score, Text label, PolygonImage medal)
    {
        var sprite = score > 0 ? RS.RankingTop3IconName.ElementAtOrDefault(index) : null;
        medal.SetVisible(sprite != null);
        label.SetVisible(sprite == null);
        label.text = score > 0 ? (index + 1).ToString(CultureInfo.InvariantCulture) : RankLooks.Dash;
        if (sprite != null)
            ClientUtils.LoadSprite(medal, sprite);
    }

    public static string OfficeOf(long playerId) =>
        Proxy<AllianceProxy>().GetGuildOfficerByPlayerId(playerId) is { } officer
        && Data.Find<AllianceOfficiallyDefine>((int)officer.Official) is { } office ? Text(office.l_officiallyID) : RankLooks.Dash;
}
