using System.Diagnostics;
using System.Xml;
using ExcelDataReader.Exceptions;

namespace Client;

/// <summary>
/// The data service of a designer's machine: at start it rebuilds the table files of the workbooks that have changed, then serves those.
/// </summary>
public class DataServiceExcel : DataService
{
    public const int VERSION = 1;

    private const string ListPrefix = "List<", SharedTypesWorkbook = "Globals.xlsx", TextWorkbook = "s_Language.xlsm";

    private static readonly string[] s_serverOnly = ["s_MonsterPoint.xlsm", "s_ResourceGatherPoint.xlsm", "s_PincerAttack.xlsm"];

    private readonly OrderedDictionary<string, TableInfo> m_mapTables = [];
    private int m_excelChangeCount;

    public static string ExcelFolder => Path.Combine(AppFolders.Content, "Config", "Excel");

    internal static string CacheFolder => Path.Combine(ExcelFolder, "Cache");

    public override DataMode GetDataMode() => DataMode.Excel;

    /// <inheritdoc cref="WorkbookReader.GetProps"/>
    public static Dictionary<string, string> GetProps(string text) => WorkbookReader.GetProps(text);

    /// <inheritdoc cref="WorkbookReader.ParseXlsx"/>
    public static void ParseXlsx(byte[] bytes, TableInfo table) => WorkbookReader.ParseXlsx(bytes, table);

    public static bool IsArrayType(string type) => type.StartsWith(ListPrefix, StringComparison.Ordinal);

    /// <summary>The type of a list's entries; any other type as it is.</summary>
    public static string GetBaseType(string type) => IsArrayType(type) ? type[ListPrefix.Length..^1] : type;

    /// <summary>The unscrambled bytes of a table's file in the cache. A table without a workbook has none, and that throws.</summary>
    public byte[] ReadTable(Type type)
    {
        var bytes = File.ReadAllBytes(WorkbookOutput.CachedBinaryPath(GetTableName(type)));
        CoreUtils.Decrypt(bytes);
        return bytes;
    }

    protected override bool Prepare()
    {
        try
        {
            Rebuild();
            return true;
        }
        catch (Exception error)
            when (error is InvalidDataException or IOException or XmlException or FormatException or ExcelReaderException)
        {
            Log.Error($"The workbooks in {ExcelFolder} cannot be built: {error.Message}");
            return false;
        }
    }

    protected override ITable<T>? CreateTable<T>() where T : class
    {
        var bytes = ReadTable(typeof(T));
        if (bytes.Length == 0)
            return null;

        var name = GetTableName(typeof(T));
        TableBase<T>? table = TableFile.ReadHeader(bytes, out var start) switch
        {
            KeyKind.OneColumn => new TableExcelBinarySignleKey<T>(name),
            KeyKind.TwoColumns => new TableExcelBinaryDoubleKey<T>(name),
            _ => null,
        };
        table?.LoadTable(bytes, start);
        return table;
    }

    /// <summary>The name of a type as a sheet writes it ("int32", "[]int32") in the spelling of the record classes.</summary>
    internal static string ConvertTypeName(string type) => type switch
    {
        "int32" => "int",
        "int64" => "long",
        ['[', _, .. var entry] => $"{ListPrefix}{ConvertTypeName(entry)}>",
        _ => type,
    };

    internal static void Report(string message) => CoreUtils.logService.Info(message, Color.Green);

    private static bool IsWorkbook(FileInfo file) =>
        file.Extension.ToLowerInvariant() is ".xlsx" or ".xlsm" && file.Name[0] is not ('~' or '.') && !s_serverOnly.Contains(file.Name);

    // An editor keeps the workbook open for writing, but lets it be copied.
    private static byte[] ReadEvenIfOpen(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (IOException)
        {
            var copy = path + ".tmp";
            File.Copy(path, copy, overwrite: true);
            var bytes = File.ReadAllBytes(copy);
            File.Delete(copy);
            return bytes;
        }
    }

    private void Rebuild()
    {
        foreach (var table in WorkbookIndex.Load())
            m_mapTables[table.fileName] = table;
        LoadFile();

        // Tables without their aliases replaced would be wrong, and the index would call them current: the old files stay instead.
        if (!WorkbookAliases.Resolve(m_mapTables.Values))
            return;

        var changed = m_mapTables.Values.Where(table => table.isHasChange).ToList();
        changed.ForEach(WorkbookAliases.Replace);
        changed.ForEach(WorkbookOutput.Write);

        if (m_mapTables.GetValueOrDefault(TextWorkbook) is { isHasChange: true } texts)
            WorkbookOutput.Recolour(texts);
        Report(m_excelChangeCount == 0 ? "Excel Not Change !" : $"Excel Change Count {m_excelChangeCount}");
        if (m_excelChangeCount > 0)
            WorkbookIndex.Save(m_mapTables.Values);
    }

    private void LoadFile()
    {
        Report("Start Analysis Excel");
        var clock = Stopwatch.StartNew();
        var files = new DirectoryInfo(ExcelFolder).EnumerateFiles().Where(IsWorkbook).OrderBy(file => file.Name).ToList();
        foreach (var gone in m_mapTables.Keys.Except(files.Select(file => file.Name)).ToList())
            m_mapTables.Remove(gone);

        m_excelChangeCount = 0;
        var sharedTypes = m_mapTables.GetValueOrDefault(SharedTypesWorkbook)?.objectType;
        foreach (var file in files)
        {
            var cached = m_mapTables.GetValueOrDefault(file.Name);
            var sharedTypesChanged = sharedTypes != null && m_mapTables[SharedTypesWorkbook].isHasChange;
            var isOutdated = sharedTypesChanged && cached?.field.Exists(column => sharedTypes!.ContainsKey(column.basetype)) == true;
            LoadWorkbook(file, isOutdated ? null : cached);
        }

        Report($"End Analysis Excel:{m_excelChangeCount} Excel Changed! {clock.Elapsed.TotalSeconds}");
    }

    private void LoadWorkbook(FileInfo file, TableInfo? cached)
    {
        var modifyTime = file.LastWriteTimeUtc.ToFileTimeUtc();
        if (cached != null && cached.modifyTime == modifyTime && cached.fileSize == file.Length)
            return;

        Report(file.FullName);
        var bytes = ReadEvenIfOpen(file.FullName);
        var md5 = CoreUtils.GetMD5(bytes);
        if (cached?.md5 == md5)
        {
            cached.modifyTime = modifyTime;
            return;
        }

        var table = new TableInfo { fileName = file.Name, md5 = md5, modifyTime = modifyTime, fileSize = file.Length, isHasChange = true };
        ParseXlsx(bytes, table);
        m_mapTables[file.Name] = table;
        m_excelChangeCount++;
    }

    /// <summary>One workbook. Its rows are known only in the run that rebuilds it.</summary>
    public sealed class TableInfo
    {
        public string fileName = "";
        public string name = "";
        public string package = "";
        public bool isVertical;
        public long modifyTime;
        public long fileSize;
        public string md5 = "";
        public readonly OrderedDictionary<string, ObjectType> objectType = [];
        public readonly List<TableFieldInfo> field = [];
        public readonly List<string[]> records = [];
        public bool isHasChange;

        public void AddMember(string typeName, FieldInfo member)
        {
            objectType.TryAdd(typeName, new ObjectType(typeName));
            objectType[typeName].field.Add(member);
        }
    }

    /// <summary>A column that reaches the table file.</summary>
    public sealed record TableFieldInfo(string name, string type, string split, string comment)
    {
        public string basetype => GetBaseType(type);

        public bool list => IsArrayType(type);

        /// <summary>The enumeration or structure that the cells hold, if they hold one.</summary>
        public ObjectType? ot { get; set; }
    }

    /// <summary>An enumeration or a structure that a workbook defines.</summary>
    public sealed record ObjectType(string name)
    {
        public List<FieldInfo> field { get; } = [];

        /// <summary>The members that have an alias, the longest alias first, so that none is replaced inside another.</summary>
        public List<FieldInfo> fieldSort { get; set; } = [];

        public bool IsEnum => this.field.Exists(member => member.value.Length > 0);
    }

    /// <summary>A member of an enumeration or a structure.</summary>
    public sealed record FieldInfo(string name, string type, string value, string alias, string initValue, string comment, string meta);

    internal sealed class CompareFieldInfoByLenght : Comparer<FieldInfo>
    {
        public override int Compare(FieldInfo? x, FieldInfo? y) => y!.alias.Length.CompareTo(x!.alias.Length);
    }
}
