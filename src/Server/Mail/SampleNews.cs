/*
 * Sends the player invented news in which others play a part. Mails about scouting and absence
 * need a neighbour's castle without a shield and are left out if there is none; the rest go out
 * regardless. The player must own a castle, since its place is used in both parts.
 */
using Google.Protobuf;
using static Protomsg.EntityType;
using static Protomsg.MailType;

namespace Server;

/// <summary>Sample mails about other players: their scouts, their deeds and their absence.</summary>
internal static class SampleNews
{
    private const int Donors = 12;

    public static void Send(Turn turn, Player player)
    {
        // Carries no goods, so rewards in these bodies are only text to the mailbox and cannot be
        // claimed.
        void Send(MailType type, IMessage body) => Post.Send(turn, player, type, body, isQuiet: true);

        var (cities, me) = (turn.Query<Entity>("select * from entities where Type = ? order by Id", (int)KEntityTypeCastle),
            Alliances.OwnerData(turn, player));
        var home = cities.Find(city => city.OwnerId == player.Id)!;
        // The owner is compared first, so the player's own castle is never tested for a shield.
        // The lowest id that passes is taken.
        if (cities.Find(city => city.OwnerId != player.Id && !Statuses.HasShield(turn, turn.PlayerOf(city.OwnerId))) is { } city)
        {
            var neighbour = Alliances.OwnerData(turn, turn.PlayerOf(city.OwnerId));
            // The same two lords with their roles exchanged: in the first the player spies on the
            // neighbour's city, in the second the neighbour spies on the player's home.
            var (mine, theirs) = (Order(me, neighbour, city), Order(neighbour, me, home));
            SpyReports.Send(turn, player, mine, city);
            Send(KMailScoutAntiInvestigation, mine);
            Send(KMailScoutedAntiInvestigation, theirs);
            Send(KMailBeScoutedCastle, theirs);
            Send(KMailBeScoutedCastleGreater, theirs);
            // The absence is invented: 12 days, or 1,036,800 seconds, before now, whenever the
            // neighbour was really here.
            Send(KMailGuildInactive, new GuildInactiveContent
            {
                Data =
                {
                    new InactiveData { Player = Alliances.Signature(turn.PlayerOf(city.OwnerId)), LastLoginTime = turn.Now - (12 * 86_400) },
                },
            });
        }

        // Whole-number division gives values that fall with the rank: 2000 for the first, 666 for
        // the third, 166 for the twelfth.
        Send(KMailGuildRankDayAward, new GuildRankAwardContent
        {
            RankList = { Enumerable.Range(1, Donors).Select(i => new PlayerGuildRank { Name = player.Name, Rank = (uint)i, Value = 2000 / (uint)i }) },
        });
        Send(KMailTempleCaptureNotice, new TempleCaptureNoticeContent { TempleId = (ulong)turn.Tables.All<TempleDefine>()[0].id });
        Send(KMailPassLostNotice, new PassLostNoticeContent { PassId = (ulong)turn.Tables.All<PassDefine>()[0].id, GuildName = "The Ford" });
        Send(KMailKillSummon, new SummonContent
        {
            Id = (uint)turn.Tables.All<WorldBarbarianDefine>()[^1].id,
            Position = home.Place.ToWire(),
            PlayerRewards =
            {
                new PlayerSummonRewardItem { PlayerName = player.Name, Head = player.Head, Ress = turn.Draw(1001).Merged().ToSet() },
            },
        });
    }

    /// <summary>
    /// Place, row and type are read from the target, so the owner passed in has to be the owner of
    /// that same entity.
    /// </summary>
    private static ScoutCommonContent Order(EntityOwnerData spy, EntityOwnerData owner, Entity target) => new()
    {
        Owner = spy, Target = owner, TargetPos = target.Place.ToWire(), ConfigId = (uint)target.ConfigId, EntityType = target.Type,
    };
}
