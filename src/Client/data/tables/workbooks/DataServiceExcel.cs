using System.Diagnostics;
using System.Xml;
using ExcelDataReader.Exceptions;

namespace Client;

/// <summary>
/// The data service of a designer's machine: at start it rebuilds the table files of the workbooks that have changed, then serves those.
/// </summary>
public partial class DataServiceExcel : DataService
{
    public const int VERSION = 1;

    private const string SharedTypesWorkbook = "Globals.xlsx", TextWorkbook = "s_Language.xlsm";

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
            CoreUtils.logService.Error($"The workbooks in {ExcelFolder} cannot be built: {error.Message}");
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
}
