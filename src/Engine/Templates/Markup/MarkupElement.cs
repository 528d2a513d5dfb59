/*
 * Reads template XML into a tree of elements and attributes that remember their file and line, so
 * that later steps can throw errors that point at the right place. Parse opens the reader and
 * turns XML faults into a TemplateException, while Read builds the tree by calling itself for each
 * child element.
 */
using System.Xml;

namespace Engine;

/// <summary>An attribute as written, with its place for error messages.</summary>
internal sealed class MarkupAttribute(string name, string value, string file, int line)
{
    public string Name => name;

    public string Value => value;

    public string File => file;

    public int Line => line;

    public TemplateException Error(string message) => new(file, line, message);
}

/// <summary>An element of a template file. The view generator compiles this folder too, so it keeps to .NET Standard 2.0.</summary>
internal sealed class MarkupElement(string tag, string file, int line)
{
    private static readonly XmlReaderSettings s_settings = new() { IgnoreComments = true, IgnoreWhitespace = true };

    public string Tag => tag;

    public string File => file;

    public int Line => line;

    public List<MarkupAttribute> Attributes { get; } = [];

    public List<MarkupElement> Children { get; } = [];

    /// <summary>
    /// Stays null without text; several pieces are trimmed and joined with nothing between them.
    /// </summary>
    public string? Text { get; private set; }

    public static MarkupElement Parse(string text, string file)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(text), s_settings);
            reader.MoveToContent();
            var root = Read(reader, file);
            // One step past the root makes the reader reject a second root or stray text, which
            // would otherwise go unnoticed.
            reader.Read();
            return root;
        }
        catch (XmlException error)
        {
            // The line is 0 when the reader knows no position, so it is raised to 1.
            throw new TemplateException(file, Math.Max(1, error.LineNumber), error.Message);
        }
    }

    public MarkupAttribute? Find(string name)
    {
        foreach (var attribute in Attributes)
        {
            if (attribute.Name == name)
                return attribute;
        }

        return null;
    }

    public string Require(string name) => Find(name)?.Value ?? throw Error($"<{tag}> needs \"{name}\".");

    public TemplateException Error(string message) => new(file, line, message);

    private static MarkupElement Read(XmlReader reader, string file)
    {
        var place = (IXmlLineInfo)reader;
        var element = new MarkupElement(reader.Name, file, place.LineNumber);
        // Must be read before moving to the attributes, where it would be false; the loop below
        // would then take the siblings of an empty element for its children.
        var isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            element.Attributes.Add(new MarkupAttribute(reader.Name, reader.Value, file, place.LineNumber));

        // A nested Read leaves the reader at the child's end, so an end tag seen here is this
        // element's own.
        while (!isEmpty && reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                element.Children.Add(Read(reader, file));
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA)
                element.Text += reader.Value.Trim();
        }

        return element;
    }
}
