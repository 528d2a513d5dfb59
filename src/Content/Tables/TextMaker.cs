/*
 * Reads and checks the texts of all languages once, then writes a table for each suffix; an id
 * without a translation carries its English text, so all the tables hold the same ids.
 */
using Tables;

namespace Content;

/// <summary>Compiles one text table for each language.</summary>
internal sealed class TextMaker : IMaker
{
    public string Name => "texts";

    public IEnumerable<string> Inputs => [TextSource.Folder, "src/Content/Tables", "src/Tables/Files", "src/Tables/Scramble.cs"];

    public void Make(Workspace workspace, string output)
    {
        var texts = TextSource.Read(workspace);
        Directory.CreateDirectory(Path.Combine(output, TableNames.Folder));
        foreach (var suffix in TableNames.TextSuffixes)
            File.WriteAllBytes(Path.Combine(output, TableNames.PathOf(TableNames.OfTexts(suffix))), texts.Compile(suffix));
    }
}
