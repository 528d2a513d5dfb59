/*
 * Checks how banned words are found and masked, from a single matcher up to lists that are built
 * over several frames. BannedWord is used through static calls, so a test loads the list it needs
 * before it asks. The asynchronous builds are started on the main thread and carried on with Step
 * and StepUntil, which shows what is answered while a build is unfinished.
 */
namespace Client.Tests;

public sealed class BannedWordTests : ClientTest
{
    /// <summary>
    /// The search goes on behind a masked hit: "aa" in "aaa" covers the first two letters and
    /// leaves the third.
    /// </summary>
    [Theory]
    [InlineData("bad", "A BaD day, too bad", "A *** day, too ***")]
    [InlineData("aa", "aaa", "**a")]
    [InlineData("longer", "long", "long")]
    [InlineData("\n坏蛋", "你是坏蛋吗", "你是**吗")]
    public void WordsAreMaskedUnitByUnit(string word, string text, string masked)
    {
        // The empty word and the lone line break must match nothing, and the break before 坏蛋 must
        // not keep that word from matching.
        BannedWord.InitBadWord(["", word, "\n"]);

        Assert.Equal(masked, BannedWord.CheckBannedWord(text));
        Assert.Equal(masked != text, BannedWord.ChackHasBannedWord(text));
    }

    [Fact]
    public void TheMatcherAgreesWithAPlainSearch()
    {
        // The fixed seed makes a failure repeatable, and three letters give frequent hits and
        // overlaps.
        var random = new Random(5);
        for (var round = 0; round < 3000; round++)
        {
            var word = new string(random.GetItems<char>("abc", random.Next(1, 6)));
            var text = new string(random.GetItems<char>("abc", random.Next(30)));

            Assert.Equal(text.Replace(word, new string('*', word.Length)), new BoyerMooreStringMatcher(word).CheckAndRePlace(text));
        }
    }

    [Theory]
    [InlineData("a class act", false)]
    [InlineData("you ass!", true)]
    [InlineData("是ass", true)]
    public void AnAccurateMatchIsAWholeWord(string text, bool matches) =>
        Assert.Equal(matches, new BoyerMooreStringMatcher("ass").TryMatch(text, Accurate: true));

    [Fact]
    public void MailThatIsMaskedWhileTheListIsBuiltWaitsForIt()
    {
        string? sent = null;
        MainThread.Post(() =>
        {
            _ = BannedWord.InitBadWordAsync(Enumerable.Range(0, 2500).Select(number => $"w{number}x"));
            _ = BannedWord.CheckBannedWordAsync("hello w2499x", text => sent = text);
        });

        // After two frames the 2500 words are not yet built: the text is held back and even
        // harmless text counts as banned.
        Step(2);
        Assert.Null(sent);
        Assert.True(BannedWord.ChackHasBannedWord("anything"));

        StepUntil(() => sent != null);
        Assert.Equal("hello ******", sent);
        Assert.False(BannedWord.ChackHasBannedWord("anything"));
    }

    [Fact]
    public void ARestartDuringTheBuildDoesNotBanEveryName()
    {
        var first = Boot();
        MainThread.Post(() => _ = BannedWord.InitBadWordAsync(Enumerable.Range(0, 2500).Select(number => $"w{number}x")));
        Step(2);

        CoreUtils.RestarGame();
        StepUntil(() => Scene.FindComponent<ClientApp>() is { mCanUpdate: true } app && app != first);
        MainThread.Post(() => _ = BannedWord.InitBadWordAsync(["bad"]));
        Step(2);

        Assert.False(BannedWord.ChackHasBannedWord("Samira"));
        Assert.True(BannedWord.ChackHasBannedWord("bad"));
    }

    [Fact]
    public void ChatWordsAreBannedInTheChatAlone()
    {
        BannedWord.InitBadWord(["bad"]);
        BannedWord.InitChatWord(["spam"]);

        Assert.Equal("*** ****", BannedWord.CheckChatBannedWord("bad spam"));
        Assert.True(BannedWord.CheckChatHasBannedWord("spam"));
        Assert.False(BannedWord.ChackHasBannedWord("spam"));
        // The run of three asterisks becomes one replacement, the single one stays, and "$1" goes
        // in literally instead of as a regex group.
        Assert.Equal("ab$1cd*e", BannedWord.ReplaceBannedWord("ab***cd*e", "$1"));
    }
}
