/*
 * Checks and applies changes to what an alliance shows of itself. Update is the main path: Set
 * checks one part of the wish, puts it into the alliance and returns the price, then Update takes
 * the payment, saves, replies and tells the members. A change of name, tag or flag also runs the
 * AllianceRenamed hooks, of which ShowOnMembers is one. The checks throw a Refusal, and CheckName
 * uses the same ones to test a name or tag without changing anything.
 */
using System.Text;
using static Protomsg.GuildParamChangeType;

namespace Server;

/// <summary><c>void Name(Turn, Alliance)</c>: its name, tag or flag has changed, which shows on whatever it owns.</summary>
internal sealed class AllianceRenamedAttribute : HookAttribute;

/// <summary>An alliance's name, tag and flag, its bulletin and its welcome.</summary>
internal static class AllianceSettings
{
    /// <summary>
    /// Leaves Type unset; Update fills it in with the part that was changed.
    /// </summary>
    public static GuildParam Of(Alliance alliance) => new()
    {
        Name = alliance.Name,
        ShortName = alliance.Tag,
        Icon = alliance.Flag,
        Bulletin = alliance.Bulletin,
        JoinType = alliance.JoinType,
        Language = alliance.Language,
        Condition = new(),
    };

    /// <summary>Checks and takes one part of the wish. The rest of it may be stale: another officer can have changed that.</summary>
    /// <returns>The price of such a change in gems.</returns>
    public static int Set(Turn turn, Alliance alliance, GuildParamChangeType part, GuildParam wish)
    {
        // Changes the object in memory and no more: the caller has to charge the returned price
        // and save the alliance.
        var config = turn.Tables.Config;
        switch (part)
        {
            case KGuildParamChangeTypeName:
                alliance.Name = CheckedName(turn, alliance, wish.Name);
                return config.allianceNameAmend;
            case KGuildParamChangeTypeShortName:
                alliance.Tag = CheckedTag(turn, alliance, wish.ShortName);
                return config.allianceAbbreviationAmend;
            case KGuildParamChangeTypeIcon:
                // The sign at index 0 must be a row of type 1, the one at index 1 of type 2, and
                // so on. An id without a row gives null, which equals no type, and is refused as
                // well.
                Refusal.Unless(FlagIcon.Unpack(wish.Icon).Index()
                    .All(sign => turn.Tables.Find<AllianceSignDefine>(sign.Item)?.type == sign.Index + 1), ErrorCode.KEcguildInvalidIcon);
                alliance.Flag = wish.Icon;
                return config.allianceSignAmend;
            default:
                // Any other part lands here. The bulletin, join type and language are taken
                // together from the wish and cost nothing.
                Refusal.Unless(wish.JoinType is GuildJoinType.KGuildJoinTypeAllow or GuildJoinType.KGuildJoinTypeApply,
                    ErrorCode.KEcguildInvalidJoinType);
                Refusal.Unless(turn.Tables.Find<AllianceLanguageSetDefine>(wish.Language) != null, ErrorCode.KEcgeneralInvalidParameter);
                (alliance.Bulletin, alliance.JoinType, alliance.Language) =
                    (CheckedText(wish.Bulletin, config.allianceNoticeNum), wish.JoinType, wish.Language);
                return 0;
        }
    }

    [Handler]
    public static void Update(Turn turn, MsgCL2GSGuildUpdateParamRequest request, MsgGS2CLGuildUpdateParamReply reply)
    {
        var (alliance, wish) = (Alliances.Require(turn, turn.Player, GuildRoot.editInfo), request.Param ?? new GuildParam());
        // Set runs as part of the argument, so a wish that fails its checks is refused before any
        // gems are taken.
        turn.Pay(turn.Player, Goods.Gems(Set(turn, alliance, wish.Type, wish)));
        turn.Save(alliance);
        reply.Param = Of(alliance);
        reply.Param.Type = wish.Type;
        AllianceLooks.TellAll(turn, alliance);
        if (wish.Type == KGuildParamChangeTypeNone)
            return;

        // The hooks come after the save and the push to members, so they work from the new values.
        foreach (var (_, run) in Hook<AllianceRenamedAttribute, Action<Turn, Alliance>>.All)
            run(turn, alliance);
    }

    [AllianceRenamed]
    public static void ShowOnMembers(Turn turn, Alliance alliance) =>
        Alliances.MembersOf(turn, alliance).ForEach(turn.ShowOwner);

    [Handler]
    public static void CheckName(Turn turn, MsgCL2GSGuildNameCheckRequest request, MsgCL2GSGuildNameCheckReply reply)
    {
        reply.Type = request.Type;
        // Null for a player without an alliance. No alliance then counts as their own, and the
        // name is compared for likeness with all of them.
        var own = Alliances.Of(turn, turn.Player);
        // The checked text is dropped: the answer lies in whether a Refusal is thrown. Any type
        // other than KGuildNameTypeName is checked as a tag.
        _ = request.Type == (uint)GuildNameType.KGuildNameTypeName
            ? CheckedName(turn, own, request.Name) : CheckedTag(turn, own, request.Name);
    }

    [Handler]
    public static void ReadWelcome(Turn turn, MsgCL2GSGetWelcomeMailRequest request, MsgGS2CLGetWelcomeMailReply reply) =>
        reply.Content = Alliances.Require(turn, turn.Player).WelcomeMail;

    [Handler]
    public static void WriteWelcome(Turn turn, MsgCL2GSUpdateWelcomeMailRequest request, MsgGS2CLUpdateWelcomeMailReply reply)
    {
        var alliance = Alliances.Require(turn, turn.Player, GuildRoot.editInfo);
        reply.Content = alliance.WelcomeMail = CheckedText(request.Content, AllianceRules.LongestWelcome);
        turn.Save(alliance);
    }

    private static string CheckedName(Turn turn, Alliance? own, string name)
    {
        var config = turn.Tables.Config;
        // A name is measured in UTF-8 bytes, not characters: "Élan" has 4 letters but counts as 5.
        Refusal.Unless(Fits(turn, name, Encoding.UTF8.GetByteCount(name), config.allianceNameMin, config.allianceNameMax),
            ErrorCode.KEcguildInvalidName);
        // The alliance's own name is compared letter for letter, so "Iron" can become "IRON", but
        // "Iron" again is refused as a repeat.
        Refusal.Unless(IsFree(turn, own, name, alliance => alliance.Name), ErrorCode.KEcguildRepeatName);
        return name;
    }

    private static string CheckedTag(Turn turn, Alliance? own, string tag)
    {
        var config = turn.Tables.Config;
        // Unlike a name, a tag is measured by string length, and it may hold no space.
        Refusal.Unless(Fits(turn, tag, tag.Length, config.allianceAbbreviationMin, config.allianceAbbreviationMax)
            && !tag.Contains(' '), ErrorCode.KEcguildInvalidShortName);
        Refusal.Unless(IsFree(turn, own, tag, alliance => alliance.Tag), ErrorCode.KEcguildRepeatShortName);
        return tag;
    }

    /// <summary>An alliance can write its own name another way, but pays for no change that is none.</summary>
    private static bool IsFree(Turn turn, Alliance? own, string wish, Func<Alliance, string> present) => Alliances.All(turn).TrueForAll(
        alliance => alliance.Id == own?.Id ? present(alliance) != wish : !NameLook.AreAlike(present(alliance), wish));

    /// <summary>
    /// A text that is too long is refused, not cut. One of exactly the longest length passes.
    /// </summary>
    private static string CheckedText(string text, int longest) =>
        text.Length <= longest ? text : throw new Refusal(ErrorCode.KEcguildInvalidContent);

    /// <summary>
    /// Both bounds are inclusive. The caller passes the length, so that names can count bytes and
    /// tags characters.
    /// </summary>
    private static bool Fits(Turn turn, string name, int length, int shortest, int longest) =>
        length >= shortest && length <= longest && turn.World.Names.IsFit(name);
}
