/*
 * Moves players into and out of alliances and creates and ends the alliances themselves. Every
 * entry goes through Enter, with Found and Join before it, and every exit through Release, which
 * Leave uses for one player and Dissolve for all. Membership is held twice, as a Member row and as
 * the player's AllianceId, and both are changed together. Hooks let other code clean up: those for
 * leaving run while the player is still a member, those for the end while the alliance and its
 * rows still exist.
 */
using Google.Protobuf;
using static Protomsg.GuildPosition;

namespace Server;

/// <summary><c>void Name(Turn, Player)</c>: the player is about to leave the alliance, and is still in it.</summary>
internal sealed class LeavesAllianceAttribute : HookAttribute;

/// <summary><c>void Name(Turn, Alliance)</c>: the alliance is about to be dissolved; its members have left.</summary>
internal sealed class AllianceEndsAttribute : HookAttribute;

/// <summary>Founding an alliance, entering and leaving it, and its end.</summary>
internal static class Membership
{
    public static Alliance Found(Turn turn, Player founder, Alliance alliance)
    {
        (alliance.Id, alliance.LeaderId) = (Kingdom.Change(turn, kingdom => kingdom.NextEntityId++), founder.Id);
        turn.Save(alliance);
        Depot.Endow(turn, alliance);
        Enter(turn, founder, alliance, KGuildPositionMaster);
        return alliance;
    }

    /// <summary>Refuses one who has an alliance, and a full one.</summary>
    public static void Join(Turn turn, Player player, Alliance alliance)
    {
        // Room is checked here and not in Enter, so a founder enters without that check.
        Refusal.Unless(HasRoom(turn, alliance), ErrorCode.KEcguildGuildFull);
        Enter(turn, player, alliance, KGuildPositionMember);
        var hasOwnWords = alliance.WelcomeMail != "";
        Post.Send(turn, player, hasOwnWords
            ? MailType.KMailGuildWelcome : MailType.KMailGuildWelcomeDefault, new NormalMailContent { Content = alliance.WelcomeMail });
    }

    public static bool HasRoom(Turn turn, Alliance alliance) => Alliances.SizeOf(turn, alliance) < Alliances.SeatsOf(turn, alliance);

    public static void Enter(Turn turn, Player player, Alliance alliance, GuildPosition rank)
    {
        Refusal.Unless(player.AllianceId == 0, ErrorCode.KEcguildAlreadyJoinGuild);
        // Read before the player is added, so that the news further down goes to the earlier
        // members only; the newcomer gets the join notice instead.
        var others = Alliances.MembersOf(turn, alliance);
        turn.Save(new Member { Id = player.Id, Rank = rank, JoinTime = turn.Now });
        Change(turn, player, alliance.Id);
        Applications.Withdraw(turn, player);
        turn.Push(player, new MsgGS2CLGuildJoinNotice { Info = AllianceLooks.Own(turn, player) });
        // Only entry hooks marked for the alliance run, and their notices follow the join notice.
        foreach (var (_, run) in Hook<EntryAttribute, Func<Turn, Player,
            IMessage[]>>.All.Where(hook => hook.Mark.Order == (int)EntryOrder.Alliance))
            Array.ForEach(run(turn, player), notice => turn.Push(player, notice));

        var news = AllianceLooks.MemberNews(turn, GuildOpType.KGuildOpTypeLogin, player);
        others.ForEach(other => turn.Push(other, news));
        AllianceLooks.TellAll(turn, alliance);
        turn.Raise(player, new Deed(DeedKind.JoinedAlliance));
    }

    /// <summary>Not for the leader, unless the alliance ends.</summary>
    public static void Leave(Turn turn, Player player, GuildOpTypeEx way = GuildOpTypeEx.GoOut)
    {
        // Built before the release, while the player still has an alliance; its GuildId then
        // serves to find the alliance that was left. It is pushed afterwards, when the player is
        // no longer a member.
        var news = AllianceLooks.MemberNews(turn, GuildOpType.KGuildOpTypeKick, player);
        news.OperateTypeEx = way;
        Release(turn, player);
        turn.PushToAlliance((long)news.GuildId, news);
        AllianceLooks.TellAll(turn, turn.Find<Alliance>((long)news.GuildId)!);
    }

    /// <summary>Nobody stays who could be told that the others go: whoever has left would take it for news of an alliance of theirs.</summary>
    public static void Dissolve(Turn turn, Alliance alliance)
    {
        // The leader is released like the others but gets no mail about it.
        foreach (var member in Alliances.MembersOf(turn, alliance))
        {
            Release(turn, member);
            if (member.Id != alliance.LeaderId)
                Post.Send(turn, member, MailType.KMailGuildDelete, new NormalMailContent());
        }

        foreach (var (_, run) in Hook<AllianceEndsAttribute, Action<Turn, Alliance>>.All)
            run(turn, alliance);

        // Goes by the mapped types, so a new kind of AllianceRow is cleared as well once its table
        // is mapped, with no change here.
        foreach (var table in turn.Db.TableMappings.Where(table => table.MappedType.IsSubclassOf(typeof(AllianceRow))))
            turn.Db.Execute($"delete from {table.TableName} where AllianceId = ?", alliance.Id);

        turn.Drop(alliance);
    }

    [Handler]
    public static void Create(Turn turn, MsgCL2GSGuildCreateRequest request, MsgGS2CLGuildCreateReply reply)
    {
        var (alliance, wish) = (new Alliance(), request.Param ?? new GuildParam());
        // Enter would refuse this too, but only after the price was paid and the alliance saved.
        Refusal.Unless(turn.Player.AllianceId == 0, ErrorCode.KEcguildAlreadyJoinGuild);
        // Runs through each part, even when the request has no Param and the wish is empty. The
        // settings go onto an alliance that is not yet saved or paid for.
        foreach (var part in Enum.GetValues<GuildParamChangeType>())
            AllianceSettings.Set(turn, alliance, part, wish);

        turn.Pay(turn.Player, Goods.Gems(turn.Tables.Config.allianceEstablishCost));
        reply.GuildId = (ulong)Found(turn, turn.Player, alliance).Id;
    }

    [Handler]
    public static void Quit(Turn turn, MsgCL2GSGuildQuitRequest request, MsgGS2CLGuildQuitReply reply)
    {
        // The leader can get out only by dissolving the alliance, which Dismiss does.
        Refusal.Unless(Alliances.Require(turn, turn.Player).LeaderId != turn.Player.Id, ErrorCode.KEcguildMasterQuitForbidden);
        Leave(turn, turn.Player);
    }

    [Handler]
    public static void Dismiss(Turn turn, MsgCL2GSGuildDismissRequest request, MsgGS2CLGuildDismissReply reply) =>
        Dissolve(turn, Alliances.Require(turn, turn.Player, GuildRoot.endGuild));

    [Handler]
    public static void Kick(Turn turn, MsgCL2GSGuildKickMemberRequest request, MsgGS2CLGuildKickMemberReply reply)
    {
        reply.PlayerId = request.PlayerId;
        var alliance = Alliances.Require(turn, turn.Player, GuildRoot.removeMember);
        // The target is looked up relative to the player who kicks, on top of the right to remove
        // members.
        var member = Ranks.Subordinate(turn, turn.Player, request.PlayerId);
        Leave(turn, member, GuildOpTypeEx.Kick);
        Applications.Rebuff(turn, member, alliance);
        Post.Send(turn, member, MailType.KMailGuildKickOut,
            new GuildKickOutContent { Reason = request.Reason, Kicker = Alliances.Signature(turn.Player) });
    }

    private static void Release(Turn turn, Player player)
    {
        // The order matters: the parting mail names the alliance and the hooks look it up, so both
        // come before the Member row and the AllianceId go.
        SendOff(turn, player);
        foreach (var (_, run) in Hook<LeavesAllianceAttribute, Action<Turn, Player>>.All)
            run(turn, player);

        turn.Drop(Alliances.MemberOf(turn, player));
        Change(turn, player, 0);
    }

    /// <summary>What the player could still have collected here. Computer players leave it.</summary>
    private static void SendOff(Turn turn, Player player)
    {
        if (ComputerPlayers.Includes(turn, player))
            return;

        // Both calls collect what is due, and no mail goes out if they bring nothing.
        var goods = ResourcePoints.PayOut(turn, player) + Gifts.OpenRest(turn, player);
        if (goods.Entries.Count > 0)
            Post.Send(turn, player, MailType.KMailGuildParting, new CommonMailContent { Content = { Alliances.Of(turn, player)!.Name } },
                goods.Merged(), isDelivered: true);
    }

    /// <summary>Written at once, so that the rest of the turn finds the members as they are.</summary>
    private static void Change(Turn turn, Player player, long allianceId)
    {
        // An id of 0 means no alliance, which is what Enter demands. The object and the row are
        // set together, so queries and code holding this player agree.
        player.AllianceId = allianceId;
        turn.Db.Execute("update players set AllianceId = ? where Id = ?", allianceId, player.Id);
        turn.ShowOwner(player);
        Attributes.Changed(turn, player);
    }
}
