/*
 * Checks the files of the config source folder and writes each one to the output. Make verifies
 * JSON first, with a check of its own for two of the file names, and writes only what has passed.
 * XML goes through Xml, which proves that it parses and blanks its comments; it and the server
 * list then end in WriteScrambled, while the rest goes to FileCopy. A mistake in XML surfaces as a
 * ContentException with the file and the line.
 */
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Client;
using Tables;

namespace Content;

/// <summary>Ships the files that the client reads at start: the settings as written, XML and the list of servers scrambled.</summary>
internal sealed partial class ConfigMaker : IMaker
{
    private const string Sources = "assets/config";
    private const string ServerConfig = "server_config.json";
    private const string ServerList = "serverAddress.json";
    private const string Modules = "Plugin.xml";

    private static readonly string[] s_moduleAttributes = ["Name", "Class", "Assembly"];

    public string Name => "config";

    public IEnumerable<string> Inputs =>
    [
        Sources, "src/Content/Config", "src/Tables/Scramble.cs", "src/Tables/GameSettings.cs", "src/Tables/HostAndPort.cs",
        "src/Client/platform/sdk/config/TessivServerConfig.cs",
    ];

    public void Make(Workspace workspace, string output)
    {
        foreach (var file in workspace.Files(Sources))
        {
            // The named files come before the general test, since server_config.json also ends in
            // ".json" and would otherwise never be held against TessivServerConfig.
            if (Path.GetFileName(file) == GameSettings.FileName)
                SourceFile.VerifyJson(file, text => GameSettings.Parse(text, refusesUnknown: true));
            else if (Path.GetFileName(file) == ServerConfig)
                SourceFile.VerifyJson(file, SdkJson.Verify<TessivServerConfig>);
            else if (Path.GetExtension(file) == ".json")
                SourceFile.VerifyJson(file);

            var target = Path.Combine(output, Path.GetFileName(file));
            if (Path.GetExtension(file) == ".xml")
                WriteScrambled(target, Xml(file));
            else if (Path.GetFileName(file) == ServerList)
                WriteScrambled(target, SourceFile.ReadText(file));
            else
                FileCopy.To(target, file);
        }
    }

    /// <summary>Without its comments, whose lines stay, so that the game can say in which one a mistake is.</summary>
    private static string Xml(string file)
    {
        var text = SourceFile.ReadText(file);
        try
        {
            var document = XDocument.Parse(text, LoadOptions.SetLineInfo);
            if (Path.GetFileName(file) == Modules)
                VerifyModules(file, document);
            return Comment().Replace(text, comment => new string('\n', comment.Value.Count(letter => letter == '\n')));
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
    }

    /// <summary>The game passes over whatever else the file says.</summary>
    private static void VerifyModules(string file, XDocument document)
    {
        // These are the grandchildren of the root; the elements between may have any name.
        foreach (var element in document.Root!.Elements().Elements())
        {
            // Known only because the document was parsed with SetLineInfo.
            var line = ((IXmlLineInfo)element).LineNumber;
            if (element.Name.LocalName is not ("Module" or "Plugin"))
                throw new ContentException(file, line, $"<{element.Name}> is neither <Module> nor <Plugin>");
            if (element.Attributes().Select(attribute => attribute.Name.LocalName).Except(s_moduleAttributes).FirstOrDefault() is { } unknown)
                throw new ContentException(file, line, $"'{unknown}' is none of {string.Join(", ", s_moduleAttributes)}");
        }
    }

    private static void WriteScrambled(string path, string text)
    {
        // GetBytes puts no byte order mark in front. Apply changes this same array, so it must run
        // before the write.
        var bytes = Encoding.UTF8.GetBytes(text);
        Scramble.Apply(bytes);
        File.WriteAllBytes(path, bytes);
    }
    [GeneratedRegex("<!--.*?-->", RegexOptions.Singleline)]
    private static partial Regex Comment();
}
