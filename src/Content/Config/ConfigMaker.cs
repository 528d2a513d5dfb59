using System.Text;
using System.Xml;
using System.Xml.Linq;
using Tables;

namespace Content;

/// <summary>Ships the files that the client reads at start: the settings as written, XML and the list of servers scrambled.</summary>
internal sealed class ConfigMaker : IMaker
{
    private const string Sources = "assets/config";
    private const string ServerList = "serverAddress.json";

    public string Name => "config";

    public IEnumerable<string> Inputs => [Sources, "src/Content/Config", "src/Tables/Scramble.cs", "src/Tables/GameSettings.cs"];

    public void Make(Workspace workspace, string output)
    {
        foreach (var file in workspace.Files(Sources))
        {
            if (Path.GetFileName(file) == GameSettings.FileName)
                SourceFile.VerifyJson(file, text => GameSettings.Parse(text, refusesUnknown: true));
            else if (Path.GetExtension(file) == ".json")
                SourceFile.VerifyJson(file);

            var target = Path.Combine(output, Path.GetFileName(file));
            if (Path.GetExtension(file) == ".xml")
                WriteScrambled(target, WithoutComments(file));
            else if (Path.GetFileName(file) == ServerList)
                WriteScrambled(target, SourceFile.ReadText(file));
            else
                FileCopy.To(target, file);
        }
    }

    private static string WithoutComments(string file)
    {
        try
        {
            var document = XDocument.Parse(File.ReadAllText(file));
            document.DescendantNodes().OfType<XComment>().Remove();
            return document.ToString();
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
    }

    private static void WriteScrambled(string path, string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        Scramble.Apply(bytes);
        File.WriteAllBytes(path, bytes);
    }
}
