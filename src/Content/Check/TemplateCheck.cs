/*
 * Compares the template names that code, template attributes and table cells ask for with those
 * that source and built files define, and reports the rest.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Tables;

namespace Content;

/// <summary>Templates that code instantiates, that templates point to with "@", or that rows name, and that no file defines.</summary>
internal sealed partial class TemplateCheck : ICheck
{
    /// <summary>
    /// PlannedContent files its planned views under this same word.
    /// </summary>
    public const string Word = "template";

    public string Kind => Word;

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        // Makers write templates too, straight into the built content.
        var built = sources.Workspace.Files(Path.GetRelativePath(sources.Workspace.Root, sources.Workspace.Output), "*.xml");
        var defined = sources.Templates.Keys.Concat(built).SelectMany(NamesIn).ToHashSet();
        return sources.InCode(Instantiated())
            .Concat(sources.InTemplates(Pointer()))
            .Concat(sources.Named<TemplateAttribute>().Select(template => template.Entry))
            .Where(mention => !defined.Contains(mention.Name));
    }

    /// <summary>
    /// A .templates.xml file defines one template per child of its root; any other defines one,
    /// named after the file.
    /// </summary>
    private static IEnumerable<string?> NamesIn(string file) => file.EndsWith(".templates.xml", StringComparison.Ordinal)
        ? XElement.Parse(File.ReadAllText(file)).Elements().Select(template => (string?)template.Attribute("name"))
        : [Path.GetFileNameWithoutExtension(file)];

    /// <summary>
    /// The literal must be the whole argument, so a name joined with + is not matched.
    /// </summary>
    [GeneratedRegex(@"\b(?:Instantiate\w*|UIAddEffect|LoadAssetAsync<SceneObject>)\(""(?<name>\w+)""[,)]")]
    private static partial Regex Instantiated();

    [GeneratedRegex(@"(?<!(?i:text)=.*)(?<=["" ,;])@(?<name>\w+)(?=["" ,;])")]
    private static partial Regex Pointer();
}
