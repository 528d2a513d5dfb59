/*
 * Compares the error codes named in the server's source with the texts the client has for them.
 * Raised collects the codes by searching the source files, the first table takes out those that
 * need no text, and the rest must have a text that no code of another cause shares. A code newly
 * used in the server therefore fails the test until it gets a text or an entry in a table.
 */
using System.Text.RegularExpressions;
using Protomsg;
using static Protomsg.ErrorCode;

namespace Client.Tests;

/// <summary>Whatever the server refuses, the player is told why.</summary>
public sealed class RefusalTests : ModelTest
{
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

    /// <summary>
    /// Searches the source as plain text, so a code named in a comment or a comparison counts as
    /// well. A word with K that is no error code is turned into KEcsuccess, which the last filter
    /// drops together with the real one. The files are read again at each use, so the test keeps
    /// the result in a variable.
    /// </summary>
    private static ErrorCode[] Raised =>
    [
        .. Directory.EnumerateFiles(FindServer(), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), @"\bK\w+"))
            .Select(name => Enum.TryParse<ErrorCode>(name.Value, out var code) ? code : KEcsuccess)
            .Where(code => code != KEcsuccess).Distinct(),
    ];

    [Fact]
    public void Each_refusal_has_a_text_of_its_own_cause()
    {
        var exempt = s_withoutText.Values.SelectMany(codes => codes).ToArray();
        var raised = Raised;

        // An exemption must go when the server no longer names its code.
        Assert.Empty(exempt.Except(raised));
        // A code without a text of its own gets the general text 1908901 with its number filled
        // in, which is how it is recognised here.
        AssertNone(raised.Except(exempt).Where(code => ErrorCodeHelper.TextOf(code) == Text(1908901, (int)code)));
        // Codes that share a text pass only if a single entry of s_sameCause holds them all.
        // KEcnameError and KEcguildInvalidName may share one; a third code with the same text
        // would be left over by Except, and the whole group reported.
        AssertNone(raised.Except(exempt).GroupBy(ErrorCodeHelper.TextOf)
            .Where(codes => codes.Count() > 1 && !Array.Exists(s_sameCause, same => !codes.Except(same).Any()))
            .Select(codes => $"{codes.Key} {string.Join(", ", codes)}"));
    }

    /// <summary>
    /// Puts all the faults into the failure message, one to a line, so that one run shows
    /// everything to be mended.
    /// </summary>
    private static void AssertNone<T>(IEnumerable<T> faults)
    {
        var list = string.Join('\n', faults);
        Assert.True(list == "", list);
    }

    /// <summary>
    /// Climbs from the folder of the test binaries to the first one that contains src/Server. At
    /// the root of the drive Parent is null, and the search ends in an exception instead of an
    /// empty set of codes.
    /// </summary>
    private static string FindServer()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "src", "Server")))
            folder = folder.Parent ?? throw new DirectoryNotFoundException("The tests have been taken out of their repository.");
        return Path.Combine(folder.FullName, "src", "Server");
    }
}
