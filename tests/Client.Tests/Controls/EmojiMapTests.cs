/*
 * Checks the translation of emoji sequences into single private-use characters and back. The
 * constructor registers four keys, and their order fixes the codes: U+E030 for the first up to
 * U+E033 for the fourth. Text is matched by whole sequences, so a part of a registered sequence is
 * not enough.
 */
using Tables;

namespace Client.Tests;

public class EmojiMapTests : TextControlTest
{
    private const string Flag = "\U0001F1E9\U0001F1EA";
    private const string Keycap = "#\uFE0F\u20E3";
    private const string Family = "\U0001F468\u200D\U0001F469\u200D\U0001F467";

    public EmojiMapTests()
    {
        foreach (var key in new[] { Grin, Flag, Keycap, Family })
            EmojiMap.AddEmojiKey(key);
    }

    /// <summary>
    /// Two flags in a row are four regional letters and must be split into pairs. Unregistered
    /// sequences are dropped, as is a known face with a skin tone, while a joiner after a face
    /// leaves a space. The last column tells whether the way back restores the text.
    /// </summary>
    [Theory]
    [InlineData("a" + Grin + "b", "a\uE030b", true)]
    [InlineData(Flag + Flag + Family, "\uE031\uE031\uE033", true)]
    [InlineData("#1" + Keycap + "#", "#1\uE032#", true)]
    [InlineData("\U0001F468\u200D\U0001F469!", "!", false)]
    [InlineData(Grin + "\U0001F3FD\U0001F1E9x©", "x", false)]
    [InlineData(Grin + "\u200Da", " \u200Da", false)]
    [InlineData(Grin + "\u200D", " ", false)]
    [InlineData("\u2B50\uE100", "\u2B50\uE100", true)]
    public void TranslatesWholeSequences(string text, string codeForm, bool comesBack)
    {
        Assert.Equal(codeForm, new EmojiMap().Translate(text));
        Assert.Equal(comesBack, EmojiMap.InvTranslate(codeForm) == text);
    }

    [Fact]
    public void BrokenAndRareCharactersAreLogged()
    {
        var map = new EmojiMap();

        // A lone surrogate makes the whole text come back untranslated, including the valid emoji
        // before it.
        Assert.Equal(Grin + "\uD83D", map.Translate(Grin + "\uD83D"));
        Assert.Equal("a \uE030", map.Translate("a\U00020000" + Grin));

        Assert.StartsWith("Translate Emoji Exception", Logged[^2]);
        Assert.EndsWith("codepoint:131072", Logged[^1]);
        // Indexes count characters of the last translated text, where the emoji stands at 2 behind
        // the letter and the space.
        Assert.Equal([null, Grin, null], new[] { 1, 2, 3 }.Select(map.GetEmojiKeyOfIndex));
        Assert.Equal(("❓", false), (EmojiMap.GetEmojiKeyOfCode(0xE034, out var isRegistered), isRegistered));
    }

    [Fact]
    public void EveryEmojiOfTheTableLoadsAndIsOneCharacter()
    {
        LinkImageText.ClearEmojiDic();
        var rows = CoreUtils.dataService.QueryRecords<ChatEmojiDefine>().Where(row => row.type == 1).ToList();
        Facade.RegisterProxy(new DataProxy());
        var all = string.Concat(rows.Select(row => LinkImageText.ConvertStringToUnicode(row.emojiKey)));
        var map = new EmojiMap();

        // Translation is retried by frame until each row has become one character.
        StepUntil(() => map.Translate(all).Length == rows.Count, "every emoji", seconds: 5);

        // With an empty table the wait above would pass at once, as 0 equals 0.
        Assert.NotEmpty(rows);
        Assert.Equal(all, EmojiMap.InvTranslate(map.Translate(all)));
    }
}
