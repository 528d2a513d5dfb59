using System.Text;
using System.Xml;
using System.Xml.Linq;
using Tables;

namespace Content;

/// <summary>Ships the files that the client reads at start: settings as written; plugins, logging and banned words scrambled.</summary>
internal sealed class ConfigMaker : IMaker
{
    private const string Sources = "assets/config";

    public string Name => "config";

    public IEnumerable<string> Inputs => [Sources, "src/Content/Config", "src/Tables/Scramble.cs"];

    public void Make(Workspace workspace, string output)
    {
        foreach (var file in workspace.Files(Sources))
        {
            var name = Path.GetFileName(file);
            switch (Path.GetExtension(file))
            {
                case ".xml":
                    WriteScrambled(Path.Combine(output, name), WithoutComments(file));
                    break;
                case ".txt":
                    WriteScrambled(Path.Combine(output, Path.GetFileNameWithoutExtension(file)), WordList(file));
                    break;
                default:
                    FileCopy.To(Path.Combine(output, name), file);
                    break;
            }
        }
    }

    private static string WithoutComments(string file)
    {
        try
        {
            var document = XDocument.Load(file);
            document.DescendantNodes().OfType<XComment>().Remove();
            return document.ToString();
        }
        catch (XmlException error)
        {
            throw new ContentException($"{file}({error.LineNumber}): {error.Message}");
        }
    }

    // The client splits the list at carriage returns.
    private static string WordList(string file) =>
        string.Join('\r', File.ReadLines(file).Select(line => line.Trim()).Where(line => line is not ([] or ['#', ..])));

    private static void WriteScrambled(string path, string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        Scramble.Apply(bytes);
        File.WriteAllBytes(path, bytes);
    }
}
