namespace Generators.Sproto;

/// <summary>A line of a schema file, for error messages.</summary>
internal readonly struct Place(string file, int line)
{
    public string File => file;

    /// <summary>Counted from 0.</summary>
    public int Line => line;
}

/// <summary>A fault in the schema text; it becomes a build error at its line.</summary>
internal sealed class SchemaException(Place place, string message) : Exception(message)
{
    public Place Place => place;
}

/// <summary>A field of a record, as it is written.</summary>
internal sealed class Field(Place place, string name, int tag, string type, bool isList, string? key)
{
    public Place Place => place;

    public string Name => name;

    public int Tag => tag;

    public string Type => type;

    public bool IsList => isList;

    /// <summary>The element's field by which a list is read into a map.</summary>
    public string? Key => key;

    /// <summary>A reserved field has a name and a tag but no value.</summary>
    public bool IsReserved => type == "reserved";
}

/// <summary>A record, a protocol, or the whole schema, with what is declared inside it.</summary>
internal sealed class Declaration(Place place, string name, Declaration? parent, int? protocolTag = null)
{
    public Place Place => place;

    public string Name => name;

    public Declaration? Parent => parent;

    /// <summary>Null for a record.</summary>
    public int? ProtocolTag => protocolTag;

    public List<Declaration> Children { get; } = [];

    /// <summary>In tag order.</summary>
    public List<Field> Fields { get; } = [];

    public string FullName => parent is null ? name : $"{parent.FullName}.@{name}";

    public Declaration? Child(string childName) => Children.Find(child => child.Name == childName);

    /// <summary>The record that a type name means here: the innermost one of that name, or dotted path.</summary>
    public Declaration? Resolve(string path)
    {
        var found = path.Split('.').Aggregate((Declaration?)this, (scope, step) => scope?.Child(step));
        return found is { ProtocolTag: null } ? found : parent?.Resolve(path);
    }
}
