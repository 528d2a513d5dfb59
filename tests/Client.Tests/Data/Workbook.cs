/*
 * Builds a workbook as a zip archive of XML parts. Write saves each sheet as its own part and,
 * alongside, collects the list of sheets and the relationships that lead from a sheet's id to its
 * file; both are saved after the loop. Row and Value turn the text into cells.
 */
using System.IO.Compression;
using System.Xml.Linq;

namespace Client.Tests;

/// <summary>Writes the smallest workbook file that a reader accepts. A sheet is given as lines of cells separated by ";".</summary>
internal static class Workbook
{
    private static readonly XNamespace Sheets = "http://schemas.openxmlformats.org/spreadsheetml/2006/main";
    private static readonly XNamespace Links = "http://schemas.openxmlformats.org/officeDocument/2006/relationships";
    private static readonly XNamespace Package = "http://schemas.openxmlformats.org/package/2006/relationships";

    public static void Write(string path, params (string Name, string Cells)[] sheets)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // File.Create replaces an older workbook, and disposing the archive completes and closes
        // the file.
        using var zip = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        var (list, links) = (new XElement(Sheets + "sheets"), new XElement(Package + "Relationships"));
        foreach (var (index, sheet) in sheets.Index())
        {
            // The id joins the two lists: sheet 0 becomes rId1 in both and points to
            // worksheets/sheet1.xml, a path relative to "xl".
            var (id, file) = ($"rId{index + 1}", $"worksheets/sheet{index + 1}.xml");
            list.Add(new XElement(
                Sheets + "sheet", new XAttribute("name", sheet.Name), new XAttribute("sheetId", index + 1),
                new XAttribute(Links + "id", id)));
            links.Add(new XElement(
                Package + "Relationship", new XAttribute("Id", id), new XAttribute("Type", $"{Links}/worksheet"),
                new XAttribute("Target", file)));
            var rows = new XElement(Sheets + "sheetData", sheet.Cells.Split('\n').Select(Row));
            Add(zip, $"xl/{file}", new XElement(Sheets + "worksheet", rows));
        }

        Add(zip, "xl/workbook.xml", new XElement(Sheets + "workbook", list));
        Add(zip, "xl/_rels/workbook.xml.rels", links);
    }

    /// <summary>
    /// Cell names count from A1, so column 2 of row 0 is C1. Letters run out after 26 columns.
    /// </summary>
    private static XElement Row(string cells, int row) => new(
        Sheets + "row",
        new XAttribute("r", row + 1),
        cells.Split(';').Select((text, column) =>
            new XElement(Sheets + "c", new XAttribute("r", $"{(char)('A' + column)}{row + 1}"), Value(text))));

    /// <summary>
    /// Whole numbers are stored as values; other text, even empty, is stored inside the cell, which
    /// spares a table of shared strings.
    /// </summary>
    private static object[] Value(string text) => int.TryParse(text, out _)
        ? [new XElement(Sheets + "v", text)]
        : [new XAttribute("t", "inlineStr"), new XElement(Sheets + "is", new XElement(Sheets + "t", text))];

    private static void Add(ZipArchive zip, string name, XElement content)
    {
        // Must be closed before the next entry is created, as an archive in create mode allows
        // only one open entry.
        using var stream = zip.CreateEntry(name).Open();
        content.Save(stream);
    }
}
