/*
 * Checks the texts that are made from durations, amounts, dates, counts and names. Tests that set
 * a language or measure a label call Boot first, while the CountForms tests take a culture
 * directly and need no client. Expected values sit at the borders where a format changes, such as
 * a sign, the next unit or a character of several bytes.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class FormatTests : ClientTest
{
    /// <summary>
    /// The five formats differ at the edges. For -5 the countdown keeps the sign, the split form
    /// stops at zero and the troop form drops the sign, while zero has no units at all. 86460 is
    /// one day and one minute: the two-unit form looks only at days and hours, so it gives "1d" and
    /// not "1d 1m".
    /// </summary>
    [Theory]
    [InlineData(0, "00:00:00", "", "", "00:00:00", "00:00:00")]
    [InlineData(-5, "00:00:-05", "", "", "00:00:00", "00:00:05")]
    [InlineData(60, "00:01:00", "1m", "1m", "00:01:00", "00:01:00")]
    [InlineData(3725, "01:02:05", "1h2m5s", "1h 2m", "01:02:05", "01:02:05")]
    [InlineData(86460, "1d 00:01:00", "1d1m", "1d", "1d 00:01:00", "01d 00:01:00")]
    [InlineData(90061, "1d 01:01:01", "1d1h1m1s", "1d 1h", "1d 01:01:01", "01d 01:01:01")]
    public void Durations(int seconds, string countDown, string units, string twoUnits, string split, string troop)
    {
        Boot();

        Assert.Equal(countDown, ClientUtils.FormatCountDown(seconds));
        Assert.Equal(units, ClientUtils.FormatTime(seconds));
        Assert.Equal(twoUnits, ClientUtils.FormatTimeUpgrad(seconds));
        Assert.Equal(split, ClientUtils.FormatTimeSplit(seconds));
        Assert.Equal(troop, ClientUtils.FormatTimeTroop(seconds));
    }

    [Fact]
    public void AmountsFollowTheLanguage()
    {
        Boot();
        long[] amounts = [999, 1000, 12_399, 1_234_567, -5000, long.MaxValue];

        LanguageUtils.SetLanguage(10);
        // Amounts are cut, not rounded: 12,399 is 12.399 thousand and shows as 12.3K. A negative
        // amount gets no unit, and T is the largest one, so long.MaxValue keeps seven digits
        // before it.
        Assert.Equal(["999", "1.0K", "12.3K", "1.2M", "-5,000", "9223372.0T"], amounts.Select(HotfixUtil.CurrencyFormatByLanguage));
        LanguageUtils.SetLanguage(40);
        // In this language the unit begins at ten thousand: 1000 stays written out, and 1,234,567
        // divided by 10,000 is cut to 123.4.
        Assert.Equal(["999", "1,000", "1.2万", "123.4万"], amounts[..4].Select(HotfixUtil.CurrencyFormatByLanguage));

        // Thai has no row, and so no unit words.
        LanguageUtils.SetLanguage(36);
        Assert.Equal("12,399", HotfixUtil.CurrencyFormatByLanguage(12_399));
    }

    [Theory]
    [InlineData(10, "12,500", "0.50", "12/27 18:05")]
    [InlineData(15, "12.500", "0,50", "27.12. 18:05")]
    [InlineData(1, "12,500", "0.50", "27/12 18:05")]
    public void NumbersAndDatesFollowTheLanguage(int language, string thousands, string fraction, string moment)
    {
        Boot();
        LanguageUtils.SetLanguage(language);

        Assert.Equal(thousands, ClientUtils.FormatComma(12_500));
        Assert.Equal(fraction, ClientUtils.FormatF2(0.5f));
        Assert.Equal(moment, Dates.DayOfYearAndTime(new DateTime(2026, 12, 27, 18, 5, 0)));
    }

    /// <summary>
    /// The # stands for the count as it was passed in. "&lt;b&gt;1&lt;/b&gt;" is read as 1 to
    /// choose the form, but its markup stays in the text. With a sixth form, 1,500 takes that one
    /// instead of "many", since it ends in two zeros.
    /// </summary>
    [Theory]
    [InlineData(false, "{0:# village|# villages}", "0 villages,1 village,2 villages,1,500 villages,<b>1</b> village")]
    [InlineData(true, "{0:none|one|two|# few|# many}", "none,one,two,1,500 many,one")]
    [InlineData(true, "{0:none|one|two|# few|# many|# hundreds}", "none,one,two,1,500 hundreds,one")]
    public void AWordTakesTheFormOfItsCount(bool isArabic, string text, string expected)
    {
        var forms = new CountForms(LanguageCultures.Of(10), isArabic);
        // The objects mix int, long and string on purpose, and the comma inside "1,500" belongs to
        // the count, not to the join.
        Assert.Equal(expected, string.Join(',', new object[] { 0, "1", 2L, "1,500", "<b>1</b>" }.Select(count => string.Format(forms, text, count))));
    }

    /// <summary>
    /// The last two digits decide from 3 on: 103 ends in 03 and takes "few" like 3, while 100 ends
    /// in 00 and falls to "many" when there is no sixth form.
    /// </summary>
    [Theory]
    [InlineData(3, "few")]
    [InlineData(10, "few")]
    [InlineData(11, "many")]
    [InlineData(100, "many")]
    [InlineData(103, "few")]
    public void ArabicHasAFormForSmallNumbers(int count, string expected) =>
        Assert.Equal(expected, string.Format(new CountForms(LanguageCultures.Of(1), isArabic: true), "{0:none|one|two|few|many}", count));

    [Theory]
    [InlineData("1", "Visit a village of level 7.")]
    [InlineData("12", "Visit 12 villages of level 7.")]
    public void APlaceholderWithANameTakesFormsToo(string count, string expected)
    {
        var forms = new CountForms(LanguageCultures.Of(10), isArabic: false);
        // The inner call fills p1 and must leave the p3 placeholder with its forms untouched for
        // the outer one.
        Assert.Equal(expected, forms.Fill(forms.Fill("Visit {p3:a village|# villages} of level {p1}.", "p1", "7"), "p3", count));
    }

    [Fact]
    public void NumbersInCellsFollowTheLanguage()
    {
        Boot();
        LanguageUtils.SetLanguage(15);

        // The first cell is the number of the text and the rest are its arguments. The argument
        // arrives with a comma and is rewritten with the separator of the language.
        Assert.Equal("2.000 VIP-Punkte", LanguageUtils.getTextFormat(["1929030", "2,000"]));
    }

    [Fact]
    public void Numbers()
    {
        // Digits past the second are cut off, so 1.239 gives 1.23, and -0.005 becomes zero without
        // a minus sign.
        Assert.Equal(["1.23", "-1.23", "2.00", "0.00"], new[] { 1.239f, -1.239f, 2, -0.005f }.Select(ClientUtils.FormatF2));
        Assert.Equal("12.3", ClientUtils.FormatDecimal(0.1234m, 1));
        Assert.Equal("1,250", ClientUtils.FormatDecimal(12.5m, 0));
        Assert.Equal("-5.0 ", ClientUtils.FormatDecimal(-0.05m, 1));
        // A text that is no number gives 0, but null gives 1.
        Assert.Equal([0.125m, 0.05m, 0, 1], new[] { "12.5%", "+5%", "abc", null }.Select(ClientUtils.PerctangleToDecimal));
        // The unit is chosen before rounding: 1048575 is one byte short of a megabyte, so it stays
        // in KB and rounds up to 1024.00.
        Assert.Equal(
            ["1023 bytes", "1.50 KB", "1024.00 KB", "1.00 GB"],
            new long[] { 1023, 1536, 1048575, 1 << 30 }.Select(HotfixUtil.FormatFileSize));
        // 6 is 2 + 4, so two flags are set, and each name comes after a tab.
        Assert.Equal($"{Environment.NewLine}\tATTACK_MARCH\tCOLLECT_MARCH", HotfixUtil.ArmyStatusToString(6));
        // Only the plain {0} is filled. A placeholder with a format or a two-digit index stays as
        // it is, even though twelve arguments are given.
        Assert.Equal("7 {0:N0} {11}", ClientUtils.SafeFormat("{0} {0:N0} {11}", [.. Enumerable.Range(7, 12)]));
    }

    /// <summary>
    /// Positions count whole characters from 1 and include the end, so 2 to 3 is é and the emoji,
    /// which takes two UTF-16 units. A negative start counts from the back, an end of 0 means up to
    /// the last character, and an end before the start gives an empty text.
    /// </summary>
    [Theory]
    [InlineData(2, 3, "é😀")]
    [InlineData(-2, 0, "lo")]
    [InlineData(3, 2, "")]
    [InlineData(0, 0, "hé😀lo")]
    [InlineData(4, 99, "lo")]
    public void CuttingByCharacters(int start, int end, string expected) =>
        Assert.Equal(expected, ClientUtils.SubStringUTF8("hé😀lo", start, end));

    /// <summary>
    /// The limit is in UTF-8 bytes: each of these Chinese characters takes three, so 7 bytes hold
    /// two of them and the third is dropped whole.
    /// </summary>
    [Theory]
    [InlineData("abc", 10, "ab")]
    [InlineData("城市名字", 7, "城市")]
    [InlineData("a😀b", 4, "a")]
    [InlineData("a😀", 9, "a")]
    public void ANameIsCutBetweenWholeCharacters(string name, int bytes, string expected) =>
        Assert.Equal(expected, ClientUtils.GetValidNameByLimitLength(name, bytes));

    /// <summary>
    /// An emoji joined from several code points gives one underscore, while a plain 1 or # stays.
    /// In the third case 𠀀 is no emoji but takes two UTF-16 units, so with a length of 2 it no
    /// longer fits behind 城 and is left out rather than split.
    /// </summary>
    [Theory]
    [InlineData("a👩🏽‍🚀b🇩🇪c", -1, "a_b_c")]
    [InlineData("1️⃣ 1 # ©❤️", -1, "_ 1 # __")]
    [InlineData("城𠀀x", 2, "城")]
    [InlineData("ab", 3, "ab")]
    public void AnEmojiSequenceGoesAsAWhole(string text, int length, string expected) =>
        Assert.Equal(expected, Common.RemoveEmojiV2(text, "_", length));

    [Theory]
    [InlineData("Aldric", 200, false)]
    [InlineData("The Most Honourable Order of the Northern March", 200, true)]
    [InlineData("WWWWWW", 30, true)]
    public void ATextThatIsTooWideIsShortenedUntilItFits(string content, float width, bool shortened)
    {
        Boot();
        var label = new SceneObject("label").Add<RectTransform>().Object.Add<Text>();
        label.Object.Rect()!.Width = width;

        ClientUtils.FormatBeyondText(label, content);

        Assert.Equal(shortened, label.text.EndsWith('…'));
        // Without the ellipsis the label must still be the beginning of the content.
        Assert.StartsWith(label.text.TrimEnd('…'), content);
        // The lower bound refuses a label that fits only because it was emptied.
        Assert.InRange(label.PreferredWidth, 1, width);
    }
}
