/*
 * Plays one long scenario in stages and holds the client's models against those of a fresh login
 * after each. Three further players are logged in through Caller; Do sends their requests, Gm and
 * Run change the server's state directly, and the player's own requests go through Shortcuts.
 * Compare closes a stage: it reads the models, reloads, reads them again and notes the differences
 * in _untold, which is asserted at the very end. The order of the steps matters, since later ones
 * rest on ranks, marches and places that earlier ones made.
 */
using System.Text.RegularExpressions;
using Engine.UI;
using Google.Protobuf;
using Protomsg;
using Server;
using Server.Tests;
using static Protomsg.GuildPosition;
using static Protomsg.MarchCommandTarget;

namespace Client.Tests;

/// <summary>
/// Others change things while a player is in the game. His models must then hold what they hold after he has logged in again: whatever
/// differs has not been told, or was not listened to.
/// </summary>
public sealed class StateAtLoginTests : LoginTest
{
    private const int Infantry = 10101;

    /// <summary>Being here today, which is one of the daily errands.</summary>
    private const int DailyErrands = 4011, Presence = 40111101;

    /// <summary>Until the figures on the main screen have been counted up or down.</summary>
    private const double SecondsToRest = 2.5;

    /// <summary>What may differ, and why.</summary>
    private static readonly (string Reason, Regex Path)[] s_exceptions =
    [
        ("is on the screen", new(@"^(TinyHud|ScrollMessage)Proxy|\.(LoadStatus|modelObjId|des|fire(Obj)?FightingNum)$")),
        ("is on the screen", new(@"\.(m_tipEnd|HasShownLimitedPacks)$")),
        ("is the time of the latest news", new(@"\.(timeStamp|m_lastRefreshTime|LastAddTime)$")),
        ("grows by the second", new(@"^BuildingResourcesProxy\.\w+Rss|\.ShortestWait$")),
        ("a way begins where the march is now", new(@"\.(BefValue|Pos\b.*|objectPos|movePath.*|autoMoveIndex)$")),
        ("a way begins where the march is now", new(@"\.(startMillTime|StartTime|arrivalMillTime|FromPos)$")),
        ("a way begins where the march is now", new(@"^WarWarningProxy.*\.MoveSpeed$")),
        ("is worked out when it is needed", new(@"\.is(Need)?Update\w+$|^TerritoryProxy.*\.m_cells|^WarWarningProxy\.m_nextIndex$")),
        ("is worked out when it is needed", new(@"^ActivityProxy.*\.(Is\w+Change|m_reddotNum|m_(behaviorList|exchangeItems).*)$")),
        ("is new until the player looks or leaves", new(@"^BagProxy\.(ItemIdChangeList|m_redDots)\b|/UI_Model_Item/btn_btn/img_redpoint")),
        ("is asked for by each window that shows it", new(@"^AllianceProxy.*\.(Buildings.*|Power|BattlePower|KillCount)$")),
        ("is asked for by each window that shows it", new(@"\.(m_monumentInfos|m_reinforcements)\b")),
        ("is read when the mail is opened", new(@"^EmailProxy\.(m_reader|m_sync)\b")),
        ("is read when the mail is opened", new(@"^EmailProxy.*\.(emailContent|mailPlayerDatas|BattleMailInfo)\b")),
        ("holds everybody who was ever met", new(@"^ChatProxy.*\.m_people\[")),
        ("stays until the next hero comes", new(@"\.(main|deputy)HeroSkills\b")),
        ("gives way to a window that is open", new(@"/img_(upper|lower)Shade$")),
        ("shows the time", new(@"/lbl_time(_assemble)?$|/UI_Item_CurAge/img_(day|night)")),
        ("tells of the latest mail or of help for a moment", new("/UI_Pop_MailGetNew/|/UE_IF_WarnFlash_[23]")),
        ("is no alliance, or the record of none", new(@"^AllianceProxy\.m_playerGuild\.PlayerId$")),
    ];

    /// <summary>
    /// Keyed by player id, not by account. The player under test is not in it, so Do cannot be used
    /// with Me.
    /// </summary>
    private readonly Dictionary<ulong, Caller> _others = [];
    private readonly List<string> _untold = [];

    private static ulong Me => (ulong)Proxy<PlayerProxy>().Rid;

    [Fact]
    public void What_others_change_is_told_at_once_and_not_only_at_the_next_login()
    {
        StartInGame();
        // Goes to 100 seconds before the end of the server's day. At 36000 seconds into the day
        // this skips 86400 - 36000 - 100 = 50300. The skip of 200 seconds further down then passes
        // midnight.
        LocalServer.SkipTime(TimeSpan.SecondsPerDay - (Shortcuts.ServerNow % TimeSpan.SecondsPerDay) - 100);
        var (ally, newcomer, foe) = (Enter(7), Enter(8), Enter(9));
        Gm(ally, "alliance OAK Oaks", "depot 900000");
        Gm(Me, "alliance OAK");
        Gm(foe, "alliance FOE Foes");
        // The newcomer is given the same means as the others but no alliance, as he applies and
        // joins later.
        foreach (var lord in new[] { ally, Me, newcomer, foe })
            Gm(lord, "townhall 16", "build 16 15", "build 17 14", "build 14 10", "build 15 10", "hero 1001 20", "hero 1002 20",
                "hero 1003 20", $"troops {Infantry} 9000", "give food 900000", "give wood 900000", "give gems 90000", "clearfog");
        var (city, fort, temple, pass) = Run(turn => (Castles.Of(turn, turn.PlayerOf((long)Me)).Id,
            Barbarians.Add(turn, turn.Tables.Get<WorldBarbarianDefine>(Barbarians.Forts + 1), Near(turn, 0, -20)).Id,
            Raise(turn, turn.Tables.All<TempleDefine>()[0].id, EntityType.KEntityTypeTemple, Near(turn, -90, 0)),
            Raise(turn, turn.Tables.All<PassDefine>()[0].id, EntityType.KEntityTypePass, Near(turn, 0, 90))));
        // What was given so far reaches the client by this login, so that the first comparison
        // judges what follows.
        Reload();

        Do(ally, new MsgCL2GSRenameRequest { Name = "Aldwin" });
        Do(ally, new MsgCL2GSGuildChangePositionRequest { PlayerId = Me, Position = KGuildPositionViceMaster });
        Do(ally, new MsgCL2GSAppointOfficialRequest { PlayerId = Me, Official = GuildOfficial.KGuildOfficialWarMars });
        Do(ally, new MsgCL2GSGuildUpdateParamRequest
            { Param = new() { Name = "Old Oaks", Type = GuildParamChangeType.KGuildParamChangeTypeName } });
        Do(ally, new MsgCL2GSMailSendPrivateRequest { ReceiveIds = { Me }, Title = "News", Content = "All is well" });
        Do(ally, new MsgCL2GSSendChatMessageRequest { Type = ChatType.KChatGuild, Info = new() { TextContent = "Hello" } });
        Do(ally, new MsgCL2GSGuildRescourceDonateRequest { TechId = 101 });
        Do(ally, new MsgCL2GSGuildSetRecommendTechIdRequest { TechId = 101 });
        Do(ally, March(1002, KMarchCommandTargetJoinReenforce, city));
        Do(ally, new MsgCL2GSCreateGuildMarchRequest
            { ArmyData = Army(1001), WaitTimeIndex = 11, Command = Order(KMarchCommandTargetBattle, fort) });

        // The officers see the application before it is withdrawn.
        var oaks = (ulong)Proxy<PlayerProxy>().GuildId;
        // With Apply the request stays open as an application; Allow, set further down, lets the
        // second request take him in at once.
        SetJoining(GuildJoinType.KGuildJoinTypeApply);
        Do(newcomer, new MsgCL2GSGuildJoinRequest { GuildId = oaks });
        Driver.Pause(0.5);
        Assert.Single(Proxy<AllianceProxy>().GetGuildApplicants());
        Do(newcomer, new MsgCL2GSGuildCancelApplyRequest { GuildId = oaks });
        SetJoining(GuildJoinType.KGuildJoinTypeAllow);
        Shortcuts.Send(new MsgCL2GSActivityTaskAwardRequest { ActivityId = DailyErrands, TaskId = Presence });
        Driver.Pause(0.5);

        Do(newcomer, new MsgCL2GSGuildJoinRequest { GuildId = oaks });
        // Single throws unless there is exactly one rally, so this order depends on the guild
        // march that the ally has called above.
        Do(newcomer, March(1001, KMarchCommandTargetJoinMarch, Run(turn => Rally.All(turn).Single().Id)));
        Gm(ally, "gift 1 2", "gift 13", "keys 1250", "stock 3", "land", $"capture {temple}", $"capture {pass}", "study 102 2 60");
        Driver.Pause(0.5);
        Do(ally, new MsgCL2GSAppointOfficialRequest { PlayerId = Me, Official = GuildOfficial.KGuildOfficialConsultant });
        Compare("with an ally");

        Shortcuts.Send(new MsgCL2GSTrainRequest { Army = new() { ArmyId = Infantry, Count = 100 } });
        Shortcuts.Send(new MsgCL2GSResearchRequest { TechId = 101 });
        Driver.Pause(0.2);
        // The ally's heroes 1002 and 1001 have been sent out above, so this march takes 1003. Its
        // goal is the temple captured by the commands before.
        Do(ally, March(1003, KMarchCommandTargetJoinReenforce, temple));
        LocalServer.SkipTime(200);
        Gm(Me, "finish");
        Compare("after midnight");

        Do(ally, new MsgCL2GSGuildChangePositionRequest { PlayerId = Me, Position = KGuildPositionMember });
        Do(newcomer, new MsgCL2GSGuildQuitRequest());
        // The foe's marches come last: the city must have lost its shield and the temple its time
        // of protection before they can be attacked.
        Run(turn =>
        {
            Statuses.DropShield(turn, turn.PlayerOf((long)Me));
            return 0;
        });
        LocalServer.SkipTime(Run(turn => HolyPlaces.RulesOf(turn, turn.Find<Entity>(temple)!).Protection));
        Gm(foe, $"land {temple}");
        Do(foe, March(1001, KMarchCommandTargetBattle, city));
        Do(foe, March(1002, KMarchCommandTargetBattle, temple));
        Compare("under threat");

        // Both fights must have begun before the 600 seconds are added, or the stage could compare
        // marches that are still on their way.
        SkipUntilBattle(city);
        SkipUntilBattle(temple);
        LocalServer.SkipTime(600);
        Compare("after the fights");

        Do(ally, new MsgCL2GSGuildKickMemberRequest { PlayerId = Me });
        Compare("alone again");

        Assert.True(_untold.Count == 0, string.Join('\n', _untold));
    }

    public override void Dispose()
    {
        foreach (var caller in _others.Values)
            caller.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Offsets are given in thousands of map units, so (0, -20) moves the place by -20000 on the y
    /// axis.
    /// </summary>
    private static MapPoint Near(Turn turn, int x, int y) => Castles.Of(turn, turn.PlayerOf((long)Me)).Place.Moved(x * 1000, y * 1000);

    private static long Raise(Turn turn, int id, EntityType type, MapPoint place)
    {
        // The table's id serves as the entity's id too, which is why the returned value can be the
        // goal of later orders.
        turn.Save(new Entity { Id = id, Type = type, ConfigId = id, Level = 1, Place = place });
        return id;
    }

    private static MsgCL2GSCreateMarchRequest March(uint hero, MarchCommandTarget errand, long target) =>
        new() { Army = Army(hero), Command = Order(errand, target) };

    /// <summary>
    /// A march takes 1000 of the 9000 soldiers each lord was given, so the ally's three marches fit
    /// in.
    /// </summary>
    private static Protomsg.ArmyData Army(uint hero) =>
        new() { Hero1 = hero, CurrentTroops = { new Protomsg.TroopData { TroopId = Infantry, TroopUints = 1000 } } };

    private static MarchCommand Order(MarchCommandTarget errand, long target) => new() { TargetType = errand, TargetId = (ulong)target };

    private ulong Enter(ulong account)
    {
        // This connection only fetches the ticket and closes with the method. The game runs over a
        // second Caller, which lives until Dispose.
        using var login = new Caller(LocalServer.Port);
        var ticket = login.Ask<MsgLS2CLLoginReply>(new MsgCL2LSLoginRequest { Account = account, CampId = 101, WebSession = "key" });
        _others[ticket.PlayerId] = new Caller(LocalServer.Port).Enter(ticket);
        return ticket.PlayerId;
    }

    /// <summary>
    /// Without this check a refused order would change nothing, and the comparison would pass
    /// without having tested it.
    /// </summary>
    private void Do(ulong player, IMessage request) => Assert.Equal(default, _others[player].CodeOf(request));

    private T Run<T>(Func<Turn, T> rule) => LocalServer.Run(rule);

    private void Gm(ulong player, params string[] lines) => Run(turn =>
    {
        Array.ForEach(lines, line => GmCommands.Run(turn, turn.PlayerOf((long)player), line));
        return 0;
    });

    private void SetJoining(GuildJoinType type) => Run(turn =>
    {
        var alliance = Alliances.Require(turn, turn.PlayerOf((long)Me));
        alliance.JoinType = type;
        turn.Save(alliance);
        return 0;
    });

    private void SkipUntilBattle(long place)
    {
        // Looks before each skip of 5 seconds and gives up after 120 of them, at 600 seconds. A
        // BattleId of 0 means no battle.
        for (var seconds = 0; Run(turn => turn.Find<Entity>(place)!.BattleId) == 0; seconds += 5)
        {
            Assert.True(seconds < 600, "There is no battle.");
            LocalServer.SkipTime(5);
        }
    }

    private void Reload()
    {
        Send(CmdConstant.ReloadGame);
        // Waiting for one entry more than so far keeps the game that is still running from being
        // taken for the new one.
        ReachGame(Entries + 1);
    }

    /// <summary>The models, and what the main screen shows of them.</summary>
    private static Dictionary<string, string> Read()
    {
        var state = ModelState.Read();
        // Parts can share a path, while Add throws on a key it already has, so they are joined
        // first: labels 3 and 4 at one path become the entry "3, 4".
        foreach (var parts in UI.s_mainInterface.uiObj!.GetAllInChildren<Graphic>().GroupBy(part => part.Object.Path))
            state.Add(parts.Key, string.Join(", ", parts.Select(part => part is Text label ? label.text : "shown")));
        return state;
    }

    /// <summary>
    /// The reload that gives the reference also brings the client up to date, so a difference is
    /// noted in its own stage and does not run on into the next.
    /// </summary>
    private void Compare(string when)
    {
        Driver.Pause(SecondsToRest);
        var told = Read();
        Reload();
        Driver.Pause(SecondsToRest);
        var held = Read();
        // Union keeps paths that exist on one side only; the missing side reads as "nothing". An
        // exception matches anywhere in a path unless its pattern has ^ or $, so a loose one can
        // hide more paths than intended. Its Reason is not used here and serves the reader.
        _untold.AddRange(
            from path in told.Keys.Union(held.Keys).Order(StringComparer.Ordinal)
            let values = (Told: told.GetValueOrDefault(path), Held: held.GetValueOrDefault(path))
            where values.Told != values.Held && !Array.Exists(s_exceptions, exception => exception.Path.IsMatch(path))
            select $"{when}, {path} is {values.Told ?? "nothing"}, and {values.Held ?? "nothing"} after the next login");
    }
}
