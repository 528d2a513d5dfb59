/*
 * Checks how table files become records: which key a row gets, which damage is refused, and how
 * cell text turns into typed members. Most cases write rows with TableFile.Write, load them back
 * through the helpers at the end, and query the table. Cells are parsed when a record is queried,
 * not while loading, so a bad number surfaces only at the query. Logged errors are collected in a
 * list that the tests inspect.
 */
using System.Globalization;

namespace Tables.Tests;

public sealed class TableTests : IDisposable
{
    private readonly List<string> _errors = [];

    public TableTests()
    {
        // The log hook is static, so Dispose has to put the console back. xUnit builds a new
        // instance for each test case, which starts the list empty.
        TableLog.Error = _errors.Add;
        TableLog.Info = _ => { };
    }

    public void Dispose() => TableLog.Error = Console.Error.WriteLine;

    [Fact]
    public void ReadsAFileWithoutAHeader()
    {
        // The é is stored as its two UTF-8 bytes, 0xC3 0xA9, and the surplus byte at the end does
        // not stop the load.
        byte[] file = [2, 0, 0, 0, 1, 0, (byte)'7', 2, 0, 0xC3, 0xA9, 1, 0, 0, 0, 2, 0, 0, 0, 0, 0, 1, 0, 0, 0, 99];

        Assert.Equal("é", TableFile.Load<LanguageSplitDefine>(file, "Texts")!.QueryRecord(7)!.SplitValue);
    }

    /// <summary>
    /// The fallback counts keys taken so far: in "7 7 9" the second 7 is a duplicate, one key
    /// exists, so that row gets 1.
    /// </summary>
    [Theory]
    [InlineData("10 11 x", new[] { 10, 11, 2 })]
    [InlineData("7 7 9", new[] { 7, 1, 9 })]
    [InlineData("a b c", new[] { 0, 1, 2 })]
    public void ARowWithoutAUsableKeyGetsTheCountOfKeys(string firstCells, int[] keys)
    {
        var table = Load<KeywordDefine>(KeyKind.OneColumn, firstCells.Split(' '));

        Assert.Equal(table.QueryRecords(), keys.Select(key => table.QueryRecord(key)));
    }

    /// <summary>
    /// The row "x" falls back to the count 1, which the first row already holds.
    /// </summary>
    [Fact]
    public void ACountThatIsAlreadyAKeyStopsTheLoad() =>
        Assert.Throws<InvalidDataException>(() => Load<KeywordDefine>(KeyKind.OneColumn, "1", "x"));

    /// <summary>
    /// The second 1,2 row cannot be found by key but still appears among the records. A lookup with
    /// the wrong number of keys gives null.
    /// </summary>
    [Fact]
    public void TwoKeysFindTheFirstRowOfAPairAndOneKeyFindsNothing()
    {
        var table = Load<CaveDefine>(KeyKind.TwoColumns, "1,1,10", "1,2,20", "1,2,30");

        Assert.Equal(20, table.QueryRecord(1, 2)!.type);
        Assert.Same(table.QueryRecord(1, 2), table.QueryRecords()[1]);
        Assert.Equal(3, table.QueryRecords().Count);
        Assert.Null(table.QueryRecord(1));
        Assert.Null(Load<CaveDefine>(KeyKind.OneColumn, "1,1,10").QueryRecord(1, 1));
    }

    [Fact]
    public void AnUnknownKeyKindOrNoBytesGiveNoTableAndNoRowsAnEmptyOne()
    {
        Assert.Null(TableFile.Load<CaveDefine>(Plain((KeyKind)2, "1,1,1"), "Cave"));
        Assert.Null(TableFile.Load<CaveDefine>([], "Cave"));
        Assert.Empty(Load<CaveDefine>(KeyKind.OneColumn).QueryRecords());
    }

    [Fact]
    public void EveryDamagedFileIsRefusedWithoutTakingMemory()
    {
        var file = Plain(KeyKind.OneColumn, "1,2,3", "4,5,6");
        // Starts at 1 because an empty file gives null instead of throwing.
        for (var length = 1; length < file.Length; length++)
            Assert.Throws<InvalidDataException>(() => TableFile.Load<CaveDefine>(file[..length], "Cave"));

        // The number of texts, the number of rows, and the last index.
        foreach (var position in new[] { 15, file.Length - 30, file.Length - 4 })
        {
            byte[] hostile = [.. file];
            BitConverter.TryWriteBytes(hostile.AsSpan(position), int.MaxValue);
            Assert.Throws<InvalidDataException>(() => TableFile.Load<CaveDefine>(hostile, "Cave"));
        }
    }

    /// <summary>
    /// The limit counts bytes, not characters: 32768 times two UTF-8 bytes is 65536, one more than
    /// 16 bits can hold.
    /// </summary>
    [Fact]
    public void ACellTooLongForItsLengthFieldIsNotWritten() =>
        Assert.Throws<InvalidDataException>(() => TableFile.Write(KeyKind.OneColumn, 1, [[new string('é', 32768)]]));

    [Fact]
    public void CellsAreReadByTheTypeOfTheirMemberInAnyCulture()
    {
        var culture = CultureInfo.CurrentCulture;
        // Here a culture-dependent parse would take the point in "1.5" for a group separator and
        // read 15. The culture must stay in place until both queries are done, because they do the
        // parsing.
        CultureInfo.CurrentCulture = new CultureInfo("") { NumberFormat = { NumberDecimalSeparator = ",", NumberGroupSeparator = "." } };
        var table = Load<SampleDefine>(KeyKind.OneColumn, "1,FALSE,1.5,2,1||3,a|", "2,,,,,");
        var (filled, empty) = (table.QueryRecord(1)!, table.QueryRecord(2)!);
        CultureInfo.CurrentCulture = culture;

        Assert.Equal((1, false, 1.5f, DayOfWeek.Tuesday), (filled.ID, filled.flag, filled.share, filled.day));
        Assert.Equal([1, 0, 3], filled.numbers);
        Assert.Equal(["a", ""], filled.words);
        Assert.Equal((true, 0f), (empty.flag, empty.share));
        Assert.Empty(empty.numbers!);
        Assert.Empty(_errors);
    }

    [Fact]
    public void ABadListIsLoggedAndAbsentButABadNumberReachesTheCaller()
    {
        var table = Load<SampleDefine>(KeyKind.OneColumn, "1,,,,1|x,", "2,,x,,,");

        Assert.Null(table.QueryRecord(1)!.numbers);
        Assert.EndsWith("Sample读取配置表错误 List`1:1|x", Assert.Single(_errors));
        Assert.Throws<FormatException>(() => table.QueryRecord(2));
        Assert.Throws<FormatException>(table.QueryRecords);
        // Repeated to show that the first failure leaves no partial result behind for later calls.
        Assert.Throws<FormatException>(table.QueryRecords);
    }

    /// <summary>
    /// A missing third column leaves type at 0, and a surplus fourth is ignored.
    /// </summary>
    [Theory]
    [InlineData("5,6", 0, "Tables.CaveDefine dataCols: 2 != cs.fields:3id:5")]
    [InlineData("5,6,7,8", 7, "Tables.CaveDefine dataCols: 4 != cs.fields:3id:5")]
    public void ARowOfAnotherLengthIsLoggedAndFilledAsFarAsItGoes(string row, int last, string message)
    {
        Assert.Equal(last, Load<CaveDefine>(KeyKind.OneColumn, row).QueryRecord(5)!.type);
        Assert.Equal([message], _errors);
    }

    [Fact]
    public void AJsonCellFillsFieldsByName()
    {
        // 4294967298 is 2^32 + 2, so an int keeps the low bits, 2. The fraction 2.5 leaves its int
        // at 0 and causes the one logged error, while true leaves the bool false without logging.
        // The unknown name c is skipped.
        const string json = """{"a":4294967298,"b":"x","c":1,"share":2,"flag":true,"none":[],"parts":[{"a":1},{"a":2.5}],"array":[3,4]}""";

        var shape = (Shape)Cell.Read(typeof(Shape), json)!;

        Assert.Equal((2, "x", 2f, false, 9), (shape.a, shape.b, shape.share, shape.flag, shape.untouched));
        Assert.Null(shape.none);
        Assert.Equal([1, 0], shape.parts!.Select(part => part.a));
        Assert.Equal([3, 4], shape.array!);
        Assert.Equal(["ReadValue no gess type:Int32"], _errors);
        Assert.Equal(9, ((Shape)Cell.Read(typeof(Shape), "")!).untouched);
    }

    /// <summary>
    /// Cells are split at commas, so they cannot contain one. The first row sets the column count,
    /// and without rows it is 1.
    /// </summary>
    private static byte[] Plain(KeyKind keys, params string[] rows)
    {
        var cells = rows.Select(row => row.Split(',')).ToList();
        var file = TableFile.Write(keys, cells.FirstOrDefault()?.Length ?? 1, cells);
        Scramble.Apply(file);
        return file;
    }

    /// <summary>
    /// Suits only input that yields a table, since the null result is suppressed here.
    /// </summary>
    private static ITable<T> Load<T>(KeyKind keys, params string[] rows) where T : class =>
        TableFile.Load<T>(Plain(keys, rows), TableNames.Of(typeof(T)))!;

    public sealed class SampleDefine
    {
        /// <summary>
        /// Columns after the ID follow declaration order, so moving a field shifts which cell it
        /// receives.
        /// </summary>
        public bool flag;
        public float share;
        public DayOfWeek day;
        public List<int>? numbers;
        public List<string>? words;

        // Declared last, and still the first column.
        public int ID { get; set; }
    }

    public sealed class Shape
    {
        public int a;
        public string b = "";
        public float share;
        public bool flag;
        public int untouched = 9;
        /// <summary>
        /// Starts filled so that the null seen by the test proves that an empty JSON array
        /// overwrote it.
        /// </summary>
        public List<int>? none = [1];
        public List<Shape>? parts;
        public int[]? array;
    }
}
