namespace Engine;

/// <summary>The keys for one property of one child: <c>panel/icon Image.Color.a 0: 0, 1: 1</c>.</summary>
internal sealed class Track
{
    private static readonly string[] s_objectProperties = ["position", "rotation", "scale", "anchored", "size", "active"];

    public Track(string path, string property, KeyText[] keys)
    {
        Path = path;
        Keys = keys;

        var parts = property.Split('.');
        if (parts.Length > 1 && parts[^1] is [var letter] && "xyzwrgba".IndexOf(letter) is >= 0 and var index
            && (parts.Length > 2 || s_objectProperties.Contains(parts[0])))
        {
            Channel = index % 4;
            parts = parts[..^1];
        }
        (ComponentName, Member) = parts switch
        {
            [var member] when s_objectProperties.Contains(member) => (null, member),
            [var component, var member] => ((string?)component, member),
            _ => throw new FormatException($"'{property}' is not a property."),
        };

        if (Array.TrueForAll(keys, key => VectorKeys.CanBlend(key.Value)))
            Numbers = new VectorKeys(keys, missingZ: Member == "scale" ? 1 : 0);
    }

    /// <summary>The file and line that it is written in.</summary>
    public string Place { get; init; } = "";

    public string Path { get; }

    /// <summary>The class of the component, or null for a property of the object itself.</summary>
    public string? ComponentName { get; }

    public string Member { get; }

    /// <summary>The one channel of a vector or colour that is written, or -1 for all.</summary>
    public int Channel { get; } = -1;

    public KeyText[] Keys { get; }

    /// <summary>Null where the values are flags or names.</summary>
    public VectorKeys? Numbers { get; }

    /// <summary>The keys' values in the type of the member they were last bound to, so that every copy need not read them again.</summary>
    public Array? Values { get; set; }

    public override string ToString() => $"{Path} {ComponentName}{(ComponentName is null ? "" : ".")}{Member}";
}
