/*
 * Builds the declaration tree from schema text, one line at a time. Read keeps the innermost open
 * declaration as its scope: an opening line moves it down, a closing brace moves it up to the
 * parent, and a field is added to it. A file must end at the root, where it began. The first bad
 * line throws with its place.
 */
using System.Text.RegularExpressions;

namespace Generators.Sproto;

/// <summary>Reads .sproto text, which has one opening, field or closing brace a line.</summary>
internal static class SchemaParser
{
    // The width of the presence set in the records' base class.
    private const int MaxFields = 128;

    /// <summary>
    /// A dot marks a record and a tag a protocol: ".Item {", "login 5 {". Nine digits at most keep
    /// a tag within int.
    /// </summary>
    private static readonly Regex s_opening = new(@"^(?<dot>\.)?(?<name>\w+)(\s+(?<tag>\d{1,9}))?\s*\{\s*(?<closed>\})?$");
    /// <summary>
    /// "items 3 : *Item(id)" gives the name items, tag 3, a list of Item and the key id.
    /// </summary>
    private static readonly Regex s_field = new(@"^(?<name>\w+)\s+(?<tag>\d{1,9})\s*:\s*(?<list>\*)?(?<type>[\w.]+)(\((?<key>\w+)\))?$");

    /// <summary>Adds a file's declarations to the schema. All files share one set of names.</summary>
    public static void Read(Declaration schema, string file, string text)
    {
        var scope = schema;
        var lines = text.Split('\n');
        for (var number = 0; number < lines.Length; number++)
        {
            var place = new Place(file, number);
            // Trim also takes the carriage return of Windows line ends, which the patterns would
            // not expect.
            var line = lines[number].Split('#')[0].Trim();
            if (line.Length == 0)
                continue;

            if (line == "}")
                scope = scope.Parent ?? throw new SchemaException(place, "this brace closes nothing");
            else if (s_opening.Match(line) is { Success: true } opening)
                scope = Open(scope, opening, place);
            else if (s_field.Match(line) is { Success: true } field)
                AddField(scope, field, place);
            else
                throw new SchemaException(place, $"'{line}' is neither a record, a protocol nor a field");
        }

        if (scope != schema)
            throw new SchemaException(scope.Place, $"{scope.Name} is never closed");
    }

    private static Declaration Open(Declaration scope, Match line, Place place)
    {
        var name = line.Groups["name"].Value;
        int? tag = line.Groups["tag"].Success ? int.Parse(line.Groups["tag"].Value) : null;
        // Records go anywhere but directly into a protocol, request and response only there,
        // protocols only at the root; a dot together with a tag fits nowhere.
        var belongs = (line.Groups["dot"].Success, tag) switch
        {
            (true, null) => scope.ProtocolTag is null,
            (false, null) => scope.ProtocolTag is not null && name is "request" or "response",
            (false, _) => scope.Parent is null,
            _ => false,
        };
        if (!belongs)
            throw new SchemaException(place, $"{name} cannot be declared here");
        // Only siblings are compared, so records in different scopes may share a name.
        if (scope.Children.Find(other => other.Name == name || (tag is not null && other.ProtocolTag == tag)) is { } twin)
            throw new SchemaException(place, $"{name} has the name or the tag of {twin.Name}");

        var declaration = new Declaration(place, name, scope, tag);
        scope.Children.Add(declaration);
        return line.Groups["closed"].Success ? scope : declaration;
    }

    private static void AddField(Declaration record, Match line, Place place)
    {
        var key = line.Groups["key"].Success ? line.Groups["key"].Value : null;
        var tag = int.Parse(line.Groups["tag"].Value);
        var field = new Field(place, line.Groups["name"].Value, tag, line.Groups["type"].Value, line.Groups["list"].Success, key);
        // A request or response has no tag itself and so takes fields like a record.
        if (record.Parent is null || record.ProtocolTag is not null)
            throw new SchemaException(place, $"{field.Name} stands outside a record");
        // Tags must rise but may leave gaps: after 3, tag 7 passes, and then 5 or 7 fails.
        if (record.Fields.Exists(other => other.Tag >= tag || other.Name == field.Name))
            throw new SchemaException(place, $"{field.Name} needs a name of its own and a tag above those before it");
        if (record.Fields.Count == MaxFields)
            throw new SchemaException(place, $"a record has at most {MaxFields} fields");

        record.Fields.Add(field);
    }
}
