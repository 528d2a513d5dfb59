using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>How the rows of a ranking and the player's own block show a rank and a name.</summary>
internal static class RankLooks
{
    private const int AllianceBoard = 2;
    private const int DashText = 300232, TaggedText = 300030, BeyondText = 785020, LeaderText = 785002;

    private static readonly string[] s_badges =
        ["ui_activity[img_activity_rank1]", "ui_activity[img_activity_rank2]", "ui_activity[img_activity_rank3]"];

    public static string Dash => Text(DashText);

    public static bool ListsAlliances(this RankingDefine board) => board.type == AllianceBoard;

    /// <summary>The others rank the members of one alliance.</summary>
    public static bool IsOfKingdom(this RankingDefine board) => board.type <= AllianceBoard;

    public static string OrDash(string text) => text.Length > 0 ? text : Dash;

    public static string AllianceOf(RankMiscInfo who) =>
        who.GuildName.Length > 0 ? Text(TaggedText, OrDash(who.GuildShortName), who.GuildName) : Dash;

    /// <summary>A player and their alliance, or an alliance and its leader.</summary>
    public static (string Name, string Below) NamesOf(RankingDefine board, RankMiscInfo who) => board.ListsAlliances()
        ? (AllianceOf(who), who.GuildName.Length > 0 ? Text(LeaderText, OrDash(who.PlayerName)) : Dash)
        : (who.GuildName.Length > 0 ? Text(TaggedText, OrDash(who.GuildShortName), who.PlayerName) : who.PlayerName, OrDash(who.GuildName));

    /// <summary>The first three have a badge, which bears their number.</summary>
    public static void ShowRank(RankingDefine board, long rank, Text label, PolygonImage badge)
    {
        var sprite = s_badges.ElementAtOrDefault((int)rank - 1);
        label.text = rank > board.showLimit ? Text(BeyondText, board.showLimit) : ClientUtils.FormatComma(rank);
        (label.Enabled, badge.Enabled) = (sprite == null, sprite != null);
        ClientUtils.LoadSprite(badge, sprite);
    }

    /// <summary>A newcomer, whose last rank is 0, has risen.</summary>
    public static void ShowTrend(long rank, long lastRank, Component up, Component down)
    {
        up.SetVisible(lastRank == 0 || rank < lastRank);
        down.SetVisible(lastRank != 0 && rank > lastRank);
    }

    public static void ShowEmblem(RankingDefine board, RankMiscInfo who, UI_Model_PlayerHead_SubView head, UI_Model_GuildFlag_SubView flag)
    {
        head.SetVisible(!board.ListsAlliances());
        flag.SetVisible(board.ListsAlliances() && who.GuildId != 0);
        if (board.ListsAlliances())
            flag.setData(who.GuildIcon);
        else
            head.LoadPlayerIcon2(who.PlayerHead);
    }
}
