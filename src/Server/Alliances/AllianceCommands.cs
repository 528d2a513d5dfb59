/*
 * Lets a developer move a player between alliances, change their rank and write the bulletin,
 * through Membership and Ranks. Joining begins with leaving, so the player enters or founds the
 * next alliance without ties to the last. Where a leader goes or steps down, HeirOf names the
 * successor, and the lead is handed over before the player's own place changes.
 */
using System.Globalization;

namespace Server;

/// <summary>Developer mode's ways into an alliance and up its ranks.</summary>
internal static class AllianceCommands
{
    [Gm("alliance TAG [NAME]|leave", "joins the alliance of that tag, founding it if there is none")]
    public static void Join(Turn turn, Player player, GmWords words)
    {
        // Runs even if the tag is that of the present alliance. A lone leader who names their own
        // tag dissolves it and then founds another.
        Leave(turn, player);
        var tag = words.Text(0);
        if (tag == "leave")
            return;

        // The tag must match exactly, capitals included. Neither the join type nor free seats are
        // looked at here.
        if (Alliances.All(turn).Find(alliance => alliance.Tag == tag) is { } known)
        {
            Membership.Enter(turn, player, known, GuildPosition.KGuildPositionMember);
            return;
        }

        // The words after the tag are the name: "alliance ELM Old Elms" gives "Old Elms", and
        // "alliance ELM" alone gives "ELM".
        var name = words.Count > 1 ? string.Join(' ', Enumerable.Range(1, words.Count - 1).Select(words.Text)) : tag;
        Membership.Found(turn, player, new Alliance { Tag = tag, Name = name, Flag = FlagIcon.Default, Language = 1 });
    }

    [Gm("rank RANK", "sets the player's rank in the alliance; 5 takes the lead, and a leader who steps down passes it on")]
    public static void SetRank(Turn turn, Player player, GmWords words)
    {
        var (alliance, rank) = (Alliances.Require(turn, player), (GuildPosition)words.Number(0, 1, 5));
        var isLeader = alliance.LeaderId == player.Id;
        // The lead changes hands if just one of the two holds: the player leads now, or rank 5 is
        // asked for. A leader asking for 3 needs an heir or is refused, a member asking for 5
        // takes over, and a leader asking for 5 changes nothing.
        if (isLeader != (rank == GuildPosition.KGuildPositionMaster))
            Ranks.HandOver(turn, alliance, isLeader
                ? HeirOf(turn, alliance) ?? throw new Refusal(ErrorCode.KEcguildMasterQuitForbidden) : player);

        Ranks.Set(turn, player, rank);
    }

    [Gm("bulletin WORDS", "sets the alliance's bulletin; a number is the text of that id")]
    public static void SetBulletin(Turn turn, Player player, GmWords words)
    {
        var alliance = Alliances.Require(turn, player);
        var written = string.Join(' ', Enumerable.Range(0, words.Count).Select(words.Text));
        // The whole text must parse as a number to count as an id, so "3 wolves" stays as written.
        alliance.Bulletin = int.TryParse(written, CultureInfo.InvariantCulture, out var id) ? turn.World.Text(id) : written;
        turn.Save(alliance);
        AllianceLooks.TellAll(turn, alliance);
    }

    /// <summary>
    /// Members come in order of id, so this is the lowest id besides the leader's, or null if the
    /// leader is alone.
    /// </summary>
    private static Player? HeirOf(Turn turn, Alliance alliance) =>
        Alliances.MembersOf(turn, alliance).Find(member => member.Id != alliance.LeaderId);

    /// <summary>A leader hands over to the oldest player; the last member takes the alliance along.</summary>
    private static void Leave(Turn turn, Player player)
    {
        if (Alliances.Of(turn, player) is not { } alliance)
            return;

        // The hand-over must come before the next test, which reads LeaderId again: a former
        // leader then just leaves, while one without an heir still leads and dissolves the
        // alliance.
        if (alliance.LeaderId == player.Id && HeirOf(turn, alliance) is { } heir)
            Ranks.HandOver(turn, alliance, heir);

        if (alliance.LeaderId == player.Id)
            Membership.Dissolve(turn, alliance);
        else
            Membership.Leave(turn, player);
    }
}
