/*
 * Checks the table service and the texts built on it, first with the shipped tables and then with
 * small ones written by WriteTable into a folder of the test's own. AppFolders.Use switches to
 * that folder. Because the service remembers what it has loaded, RemoveRecord has to drop a table
 * before a changed file is read.
 */
namespace Client.Tests;

public sealed class DataServiceTests : ClientTest
{
    private const int English = (int)SystemLanguage.English;
    private const int German = (int)SystemLanguage.German;

    private readonly string _content;

    public DataServiceTests()
    {
        _content = Path.Combine(DataFolder, "content");
        Boot();
    }

    private static IDataService Data => CoreUtils.dataService;

    [Fact]
    public void EveryShippedTableLoadsAndBuildsAllItsRecords()
    {
        // The record types are known only at run time, so the generic queries are made by
        // reflection. QueryTable proves that a table loads, QueryRecords that its rows can be
        // built, and anything logged on the way fails the test.
        var query = typeof(IDataService).GetMethod(nameof(IDataService.QueryRecords))!;
        var load = typeof(IDataService).GetMethod(nameof(IDataService.QueryTable))!;
        var before = Logged.Length;

        Assert.Equal(190, RecordSchema.All.Count);
        Assert.All(RecordSchema.All, record => Assert.NotNull(load.MakeGenericMethod(record).Invoke(Data, null)));
        Assert.All(RecordSchema.All, record => query.MakeGenericMethod(record).Invoke(Data, null));
        Assert.Empty(Logged.Skip(before));
    }

    [Fact]
    public void QueriesAfterTheFirstAllocateNothing()
    {
        static void Query()
        {
            // Plain conditions in Assert.True keep the checks themselves from allocating, which
            // would spoil the count.
            Assert.True(CoreUtils.Config.kingdomClientDistance > 0);
            Assert.True(Data.QueryRecord<RewardDropDefine>(101, 1) != null);
            Assert.True(Data.QueryRecords<HeroDefine>().Count > 0);
            Assert.True(LanguageUtils.getText(CoreUtils.Config.rareLanguage).Length > 0);
        }

        // The first round loads the tables and fills the caches; only the second is measured.
        Query();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Query();

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void AMissingFileIsRememberedButADamagedOneIsTriedAgain()
    {
        AppFolders.Use(_content);
        Assert.Null(Data.QueryRecord<CaveDefine>(1));
        Assert.Empty(Data.QueryRecords<CaveDefine>());

        Files.Write(Path.Combine(_content, TableNames.PathOf("Cave")), [1, 2, 3]);
        // Still null although a file now exists, because its absence was remembered. After
        // RemoveRecord the three bytes are read and refused.
        Assert.Null(Data.QueryTable<CaveDefine>());
        Data.RemoveRecord(typeof(CaveDefine));
        Assert.Throws<InvalidDataException>(Data.QueryTable<CaveDefine>);

        // No RemoveRecord is needed this time: the failed load was not remembered, so the next
        // query reads the good file.
        WriteTable(_content, "Cave", ["1", "2", "3"]);
        Assert.Equal(3, Data.QueryRecord<CaveDefine>(1)!.type);
    }

    [Fact]
    public void TheCopyOfAHotUpdateWins()
    {
        VersionUtil.HotfixNumber = 3;
        WriteTable(VersionUtil.HotfixRuntimePath, "Currency", ["1", "patched", "", "", "", ""]);

        Assert.Equal("patched", Data.QueryRecord<CurrencyDefine>(1)!.name);
    }

    [Fact]
    public void ChangingTheLanguageChangesTextsAndWaitingLabels()
    {
        UseTexts();
        var label = new SceneObject("label").Add<LanguageText>();
        label.languageId = 1;

        // Nobody touches the label after this call, so its German text shows that the switch
        // itself reaches existing labels.
        LanguageUtils.SetLanguage(German);

        Assert.Equal("Stufe {0}", label.text);
        Assert.Equal("Not Found:9", LanguageUtils.getText(9));
        // No Italian table was written, so the English text is used.
        LanguageUtils.SetLanguage((int)SystemLanguage.Italian);
        Assert.Equal("Level {0}", LanguageUtils.getText(1));
    }

    [Fact]
    public void TheStoredLanguageReplacesTextsThatWereLoadedBeforeIt()
    {
        UseTexts();
        LanguageUtils.SetLanguage(German);
        LanguageUtils.SaveCache();
        // Loads English texts as if no language were known yet; the stored German must then
        // replace them.
        LanguageUtils.SetLanguage((int)SystemLanguage.Unknown);
        Assert.Equal("Level {0}", LanguageUtils.getText(1));

        LanguageUtils.SetLanguage(LanguageUtils.GetLanguage());

        Assert.Equal("Stufe {0}", LanguageUtils.getText(1));
    }

    /// <summary>
    /// A lone id returns its text unformatted. Text 2 is "{0} {3}": four arguments fill it but log
    /// a warning, while a single one leaves {3} without a value, so the raw text comes back. An id
    /// that is no number gives an empty text.
    /// </summary>
    [Theory]
    [InlineData("", "", null)]
    [InlineData("1", "Level {0}", null)]
    [InlineData("1|7", "Level 7", null)]
    [InlineData("2|a|b|c|d", "a d", "2:语言包格式化参数大于3个，请注意!")]
    [InlineData("2|a", "{0} {3}", " 2:{0} {3} 语言包格式错误 ")]
    [InlineData("x|a", "", " x:语言包格式错误 ")]
    public void AListIsAnIdAndItsArguments(string cell, string expected, string? logged)
    {
        UseTexts();
        var before = Logged.Length;

        Assert.Equal(expected, LanguageUtils.getTextFormat(cell.Split('|', StringSplitOptions.RemoveEmptyEntries)));
        // SingleOrDefault gives null when nothing was logged and throws if there was more than one
        // line.
        Assert.Equal(logged, Logged.Skip(before).SingleOrDefault());
    }

    /// <summary>
    /// The column count is taken from the first row, so at least one row is required.
    /// </summary>
    private static void WriteTable(string folder, string table, params string[][] rows) =>
        Files.Write(Path.Combine(folder, TableNames.PathOf(table)), TableFile.Write(KeyKind.OneColumn, rows[0].Length, rows));

    private void UseTexts()
    {
        AppFolders.Use(_content);
        WriteTable(_content, "LanguageEN", ["1", "Level {0}"], ["2", "{0} {3}"]);
        WriteTable(_content, "LanguageDE", ["1", "Stufe {0}"]);
        // Drops texts that may have been loaded from another folder, so that the files just
        // written are read.
        Data.RemoveRecord(typeof(LanguageSplitDefine));
        LanguageUtils.SetLanguage(English);
    }
}
