/*
 * Keeps what a run learned of the workbooks as one XML file in the cache folder, so that the next
 * run need not parse a workbook that is still the same. DataServiceExcel calls Load before it
 * looks at the workbooks, and Save once the changed ones have been written out. ReadEntry and
 * WriteEntry mirror each other, so an attribute renamed in one has to be renamed in the other.
 * Rows are not kept: a loaded table has no records, and its isHasChange stays false until the
 * workbook is parsed again.
 */
using System.Xml.Linq;
using static Client.DataServiceExcel;

namespace Client;

/// <summary>The index of the cache, which tells the next run what the workbooks looked like in this one.</summary>
internal static class WorkbookIndex
{
    private static string IndexPath => Path.Combine(CacheFolder, "ExcelCache.xml");

    /// <summary>
    /// The cast gives null for a missing attribute, which then reads as an empty text instead of
    /// throwing.
    /// </summary>
    public static string Text(XElement element, string attribute) => (string?)element.Attribute(attribute) ?? "";

    /// <summary>None if there is no index, or one of another version.</summary>
    public static IEnumerable<TableInfo> Load()
    {
        if (!File.Exists(IndexPath))
        {
            Report("Excel CacheFile Not Found!");
            return [];
        }

        Report("LoadExcelCache !");
        var index = XElement.Parse(File.ReadAllText(IndexPath));
        // An index without the attribute counts as version 0, which differs from VERSION, so the
        // workbooks are parsed anew.
        var version = (int?)index.Attribute("Version") ?? 0;
        if (version != VERSION)
        {
            Report($"Excel Version Change ! {version}->{VERSION}");
            return [];
        }

        // The entries are read only as the caller walks the result; a second walk would build new
        // objects.
        return index.Elements("Excel").Select(ReadEntry);
    }

    public static void Save(IEnumerable<TableInfo> tables)
    {
        Report("SaveCache");
        var index = new XElement("ExcelCache", new XAttribute("Version", VERSION), tables.Select(WriteEntry));
        Files.Write(IndexPath, index.ToString());
    }

    private static TableInfo ReadEntry(XElement entry)
    {
        var table = new TableInfo
        {
            name = Text(entry, "Name"),
            package = Text(entry, "Package"),
            isVertical = Text(entry, "Vertical") == "true",
            fileName = Text(entry, "FileName"),
            fileSize = (long?)entry.Attribute("FileSize") ?? 0,
            modifyTime = (long?)entry.Attribute("ModifyTime") ?? 0,
            md5 = Text(entry, "Md5"),
        };
        foreach (var column in entry.Elements("Field"))
            table.field.Add(new TableFieldInfo(Text(column, "Name"), Text(column, "Type"), Text(column, "Split"), Text(column, "Comment")));
        // Members are grouped by the name on their parent element, and AddMember creates the type
        // at its first member.
        foreach (var member in entry.Elements("ObjectType").Elements("Field"))
        {
            table.AddMember(Text(member.Parent!, "Name"), new FieldInfo(
                Text(member, "Name"), Text(member, "Type"), Text(member, "Value"), Text(member, "Alias"), Text(member, "InitValue"),
                Text(member, "Comment"), Text(member, "Meta")));
        }

        return table;
    }

    private static XElement WriteEntry(TableInfo table)
    {
        // XAttribute writes a bool as "true" or "false" in lower case, which is the spelling that
        // ReadEntry compares with.
        var entry = Element(
            "Excel", ("Name", table.name), ("Package", table.package), ("Vertical", table.isVertical), ("FileName", table.fileName),
            ("FileSize", table.fileSize), ("ModifyTime", table.modifyTime), ("Md5", table.md5));
        foreach (var column in table.field)
            entry.Add(Element("Field", ("Name", column.name), ("Type", column.type), ("Split", column.split), ("Comment", column.comment)));
        foreach (var type in table.objectType.Values)
            entry.Add(new XElement("ObjectType", new XAttribute("Name", type.name), type.field.Select(WriteMember)));
        return entry;
    }

    private static XElement WriteMember(FieldInfo member) => Element(
        "Field", ("Name", member.name), ("Type", member.type), ("Value", member.value), ("Alias", member.alias),
        ("InitValue", member.initValue), ("Meta", member.meta), ("Comment", member.comment));

    private static XElement Element(string name, params (string Name, object Value)[] attributes) =>
        new(name, attributes.Select(attribute => new XAttribute(attribute.Name, attribute.Value)));
}
