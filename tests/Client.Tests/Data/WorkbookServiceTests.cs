/*
 * Checks the service that builds game tables from Excel workbooks. The constructor writes a
 * workbook with shared types and a "Place" table that uses them; tests then change files in the
 * folder and call Start, which acts like a fresh launch. What one launch leaves for the next is
 * therefore only what lies on disk, and that is how rebuilding and keeping old results are
 * observed.
 */
namespace Client.Tests;

public sealed class WorkbookServiceTests : ClientTest
{
    /// <summary>
    /// Kind gives names to numbers: "cave" is 1 and "deep cave" is 2. Spot is a structure of x and
    /// y, where "across" is another name for x.
    /// </summary>
    private const string Kinds = "Kind;Cavern;int32;1;cave\nKind;Deep;int32;2;deep cave\nSpot;x;int32;;across\nSpot;y;int32";
    /// <summary>
    /// Names, types, separators and comments come first, then the rows. "deep cave|cave" becomes
    /// [2, 1], and "across:1 y:2 |x:3" becomes (1, 2) and (3, 0), a missing y being 0. The row
    /// without a key is dropped, and a plain 5 is accepted as a Kind.
    /// </summary>
    private const string Places = "id;*note;kind;kinds;spots;;late\nint32;string;Kind;[]Kind;[]Spot\n|\ncomment\n"
        + "1;mine;deep cave;deep cave|cave;across:1 y:2 |x:3;;9\n;a row without a key\n2;;5";

    public WorkbookServiceTests()
    {
        Boot();
        AppFolders.Use(Path.Combine(DataFolder, "content"));
        WriteGlobals(Kinds);
        Write("Place.xlsx", "TableName: \"Place\"  Package: table", "", Places);
    }

    [Fact]
    public void AliasesAndStructuresBecomeValuesInBothServices()
    {
        // The array is filled from left to right, so Start has built the tables before the second
        // service is asked.
        foreach (var service in new DataService[] { Start(), new DataServiceBinary() })
        {
            var places = service.QueryRecords<PlaceDefine>();

            Assert.Equal([(1, 2), (2, 5)], places.Select(place => (place.id, place.kind)));
            Assert.Equal([2, 1], places[0].kinds);
            Assert.Equal([(1, 2), (3, 0)], places[0].spots.Select(spot => (spot.x, spot.y)));
        }

        // Structures are kept as JSON in the CSV, with their quotes doubled.
        Assert.Contains("\"{\"\"x\"\":1,\"\"y\"\":2}|", File.ReadAllText(InFolder("Cache/CSV/Place.csv")));
    }

    [Fact]
    public void VerticalSheetsTwoKeysAndColourNamesAreWritten()
    {
        // A vertical sheet has one field per line with its value in the last cell, so the lines
        // form a single record with id 7.
        Write("Cave.xlsx", "TableName: Cave Vertical: true", "", "a;b;c;d;e\nid;int32;;;7\n#x;int32;;;0\nindex;int32;;;8\ntype;int32;;;9");
        // The table is named by its property, not by the file, and the first two columns together
        // are the key: (1, 2) finds the second row.
        Write("Box.xlsx", "TableName: TaskActivityReward", "", "a;b;c;d\nint32\n|\nc\n1;1;10;0\n1;2;20;0");
        Write("s_Language.xlsm", "TableName: Language", "", "id;text\nint32\n|\nc\n1;<color=gold>Gold</color>");
        Files.Write(InFolder("TextColors.xml"), """<Colors><Color Name="gold" Code="#fc0"/></Colors>""");

        var service = Start();

        Assert.Equal(9, service.QueryRecord<CaveDefine>(7)!.type);
        Assert.Equal(20, service.QueryRecord<TaskActivityRewardDefine>(1, 2)!.activePoints);
        Assert.Equal("<color=#fc0>Gold</color>", service.QueryRecord<LanguageDefine>(1)!.SplitValue);
    }

    [Fact]
    public void OnlyChangedWorkbooksAndThoseThatUseTheirTypesAreRebuilt()
    {
        Start();
        // Only the time moves on, the content is the same, so this start must report no change.
        File.SetLastWriteTimeUtc(InFolder("Place.xlsx"), DateTime.UtcNow.AddHours(1));
        Start();
        Assert.Contains(Logged, line => line.Contains("Excel Not Change !"));

        // Only the workbook with the types is rewritten. Row 1 of Place says "deep cave", so it
        // turns to 22 only if Place is rebuilt as well.
        WriteGlobals(Kinds.Replace(";2;", ";22;"));

        Assert.Equal(22, Start().QueryRecord<PlaceDefine>(1)!.kind);
    }

    [Fact]
    public void ATypeDefinedTwiceKeepsTheOldFilesUntilItIsMended()
    {
        Start();
        // Row 2 would now be "cave", that is 1, but Twin defines Kind a second time. The build is
        // refused and the old 5 stays until Twin is deleted.
        Write("Place.xlsx", "TableName: Place", "", Places.Replace("2;;5", "2;;cave"));
        Write("Twin.xlsx", "TableName: Twin", Kinds, "id");

        Assert.Equal(5, Start().QueryRecord<PlaceDefine>(2)!.kind);
        Assert.Contains("find same object type: Kind", Logged);

        File.Delete(InFolder("Twin.xlsx"));
        Assert.Equal(1, Start().QueryRecord<PlaceDefine>(2)!.kind);
    }

    /// <summary>
    /// The table name is missing, then leads out of the folder, then is given twice.
    /// </summary>
    [Theory]
    [InlineData("Package: table")]
    [InlineData("TableName: ../../Plugin")]
    [InlineData("TableName: A TableName: B")]
    public void AWorkbookWithBadPropertiesKeepsTheModuleFromStarting(string properties)
    {
        Write("Bad.xlsx", properties, "", "id");

        Assert.False(Start().Initialized());
        Assert.Contains(Logged, line => line.Contains("cannot be built"));
    }

    private static string InFolder(string name) => Path.Combine(DataServiceExcel.ExcelFolder, name);

    private static void WriteGlobals(string types) => Write("Globals.xlsx", "TableName: Globals", types, "id");

    private static void Write(string file, string properties, string types, string data) =>
        Workbook.Write(InFolder(file), ("#Notes", "ignored"), ("@Types", $"{properties}\nheader\nheader\n{types}"), ("Data", data));

    private static DataServiceExcel Start()
    {
        var service = new DataServiceExcel();
        service.Init();
        return service;
    }

    /// <summary>
    /// Receives the rows of "Place". It has no field for "note" or "late", so the cells of those
    /// columns are not kept here.
    /// </summary>
    public sealed class PlaceDefine
    {
        public int id;
        public int kind;
        public List<int> kinds = [];
        public List<Spot> spots = [];
    }

    public sealed class Spot
    {
        public int x;
        public int y;
    }
}
