/*
 * Writes one compiled file for each table and one more for the banned words. Make gets the tables
 * from TableSource.ReadAll, which also checks them, so a fault there stops it before any table
 * file is written.
 */
using System.Text;
using Tables;

namespace Content;

/// <summary>Compiles the configuration tables and the list of banned words.</summary>
internal sealed class TableMaker : IMaker
{
    private const string BannedWords = "BadWordConfig";

    public string Name => "tables";

    public IEnumerable<string> Inputs => [TableSource.Folder, "src/Content/Tables", "src/Tables", .. new WorldMaker().Inputs];

    public void Make(Workspace workspace, string output)
    {
        Directory.CreateDirectory(Path.Combine(output, TableNames.Folder));
        foreach (var table in TableSource.ReadAll(workspace).Values)
            File.WriteAllBytes(Path.Combine(output, TableNames.PathOf(table.Name)), table.Compile());

        var words = workspace.Files($"{TableSource.Folder}/{BannedWords}.txt").SelectMany(SourceFile.ReadLines);
        // Empty lines and those that begin with # are left out. Scramble.Apply changes the array
        // itself, so it comes before the write.
        var bytes = Encoding.UTF8.GetBytes(string.Join('\r', words.Where(word => word.Length > 0 && word[0] != '#')));
        Scramble.Apply(bytes);
        File.WriteAllBytes(Path.Combine(output, BannedWords), bytes);
    }
}
