using System.Text.RegularExpressions;
using Google.Protobuf;
using Protomsg;
using Server;
using static Protomsg.ErrorCode;

namespace Client.Tests;

/// <summary>Whatever the server refuses, the player is told, and told why.</summary>
public sealed class RefusalTests : ModelTest
{
    private const int Any = (int)KEcarmyLock;

    /// <summary>The codes that need no text, and why.</summary>
    private static readonly Dictionary<string, ErrorCode[]> s_withoutText = new()
    {
        ["Only a forged request names what no table, window or list has."] =
        [
            KEcgeneralInvalidParameter, KEcgeneralInvalidMessage, KEcarmyUnknown, KEcchatClentChatMsgTypeLimit, KEcchatNotFoundChatRoomType,
            KEcguildBuildingEntityType, KEcguildGuildMarchStartTimeIndex, KEcguildInvalidIcon, KEcguildInvalidJoinType, KEcguildNotOfficial,
            KEcguildTechNotExist, KEcheroSkillNotFound, KEcheroStarItemLimit, KEcheroTalentIndexNotExist, KEcheroUnknown, KEcitemNotExist,
            KEcitemUnknown, KEcmapRepeatHero, KEcmapRepeatTroop, KEcmapUnknownMapSearchType, KEcmapUnknownMarchCommandType,
            KEcmileStoneNotExist, KEcrankNoExistRankBoard, KEcscoutUnknownCommandType, KEcstatusInvalidStatusId, KEctechnologyUnknown,
            KEctransportCommandUnknowType,
        ],
        ["The login has messages of its own."] =
        [
            KEcloginCreatePlayerFailure, KEcloginInvalidAccount, KEcloginInvalidCampId, KEcloginInvalidSessionKey, KEcloginInvalidStatus,
            KEcloginSessionError, KEcneedCampIdForNewPlayer, KEcnoFreeGs,
        ],
        ["Only developers give commands."] = [KEcpmForbidden, KEcpmInvalidCommand],
        ["The helper explains it by what was ordered."] =
            [KEcguildGuildMarchAlreadyStart, KEcmapMarchInvalidTarget, KEcmapNotEnougthTroopCount],
        ["Whoever searches or clears fog sees that nothing is left."] = [KEcmapMapSearchNone, KEcscoutAlreadyClear],
    };

    /// <summary>The codes of one cause in different places.</summary>
    private static readonly ErrorCode[][] s_sameCause =
    [
        [KEcgeneralFailedInAddItem, KEcgeneralFailedInAddResource],
        [KEcnameError, KEcguildInvalidName],
        [KEcmapInvalidReenforceTarget, KEcmapReenforceSelf],
        [KEcguildJoinMarchArmyCountLimit, KEcmapReenforceOverLimit],
        [KEcguildTechMaxLevel, KEctechnologyMaxLevel],
        [KEcguildTechPreTechNotMatch, KEctechnologyRequestScienceLimit],
        [KEcguildGiftNoExist, KEcguildGiftAlreadyExpired, KEcguildTreasureNoExist],
        [KEcguildAssistNoUpgrading, KEcarmyBadWorkStatus],
        [KEcpassNotOpenLevel, KEctempleNotOpenLevel],
        [KEcchangeCampArmyOutside, KEcchangeCampArmyTraining],
        [
            KEcguildGiftAlreadyRecv, KEcguildTreasureAlreadyRecv, KEcLordRecvApCountLimit, KEctechnologyNotNoneDeal,
            KEcmileStoneRewardIsGet, KEcvipAlreadyReceived, KEcrechargeAlreadyReceived,
        ],
    ];

    /// <summary>The client asks by itself, and will again. No player waits for the answer.</summary>
    private static readonly Type[] s_unasked =
    [
        typeof(MsgGS2CLGuildAssistListReply), typeof(MsgGS2CLGuildBuildingListReply), typeof(MsgGS2CLQueryKingdomPlayerCityInfoReply),
        typeof(MsgGS2CLReadMaxMsgIdReply), typeof(MsgGS2CLClearNoticCountReply), typeof(MsgCL2GSGuideRecordReply),
        typeof(MsgGS2CLRechargeTimeLimitExpiredReply), typeof(MsgGS2CLSetGuildWarStatusReply),
    ];

    private static readonly string s_source = FindSource();

    private static ErrorCode[] Raised =>
    [
        .. Named("Server", @"\bK\w+").Select(name => Enum.TryParse<ErrorCode>(name, out var code) ? code : KEcsuccess)
            .Where(code => code != KEcsuccess).Distinct(),
    ];

    [Fact]
    public void Each_refusal_has_a_text_of_its_own_cause()
    {
        var exempt = s_withoutText.Values.SelectMany(codes => codes).ToArray();
        var raised = Raised;

        Assert.Empty(exempt.Except(raised));
        AssertNone(raised.Except(exempt).Where(code => ErrorCodeHelper.TextOf(code) == Text(1908901, (int)code)));
        AssertNone(raised.Except(exempt).GroupBy(ErrorCodeHelper.TextOf)
            .Where(codes => codes.Count() > 1 && !Array.Exists(s_sameCause, same => !codes.Except(same).Any()))
            .Select(codes => $"{codes.Key} {string.Join(", ", codes)}"));
    }

    /// <summary>A window's listener and its lock leave a late refusal to <see cref="RequestLock.TellRefusal"/>.</summary>
    [Fact]
    public void Each_refusal_is_heard_by_a_global_mediator_or_by_the_window_that_asked()
    {
        var heardByWindows = Named("Client", @"(?<=\b(On|Hear|Request|Send)<)\w+(?=>)").ToHashSet();
        var replies = Handler.ById.Values.Where(handler => handler.Stage == Stage.InGame).Select(handler => handler.NewReply())
            .OfType<IMessage>().Where(reply => reply.Descriptor.FindFieldByName("error_code") != null);

        AssertNone(replies.Where(reply => !IsTold(reply)).Select(reply => reply.Descriptor.Name)
            .Except(heardByWindows).Except(s_unasked.Select(reply => reply.Name)));
    }

    private static void AssertNone<T>(IEnumerable<T> faults)
    {
        var list = string.Join('\n', faults);
        Assert.True(list == "", list);
    }

    private bool IsTold(IMessage reply)
    {
        Step();
        Refusal.WriteCode(reply, (ErrorCode)Any);
        Receive(reply);
        return ErrorCodeHelper.WasTold(Any, Time.Frame);
    }

    private static IEnumerable<string> Named(string project, string pattern) =>
        Directory.EnumerateFiles(Path.Combine(s_source, project), "*.cs", SearchOption.AllDirectories)
            .Where(file => !Regex.IsMatch(file, @"[\\/]obj[\\/]|GlobalMediator"))
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), pattern)).Select(match => match.Value);

    private static string FindSource()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "src", "Server")))
            folder = folder.Parent ?? throw new DirectoryNotFoundException("The tests have been taken out of their repository.");
        return Path.Combine(folder.FullName, "src");
    }
}
