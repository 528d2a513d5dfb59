namespace rapidjson;

/// <summary>A table of the members of an object that were asked for. The lookups by name see the other members too.</summary>
public sealed class JsonObject : Dictionary<string, JsonValue>, IDisposable
{
    private readonly JsonValue _root;

    internal JsonObject(JsonValue root, int memberCount)
    {
        _root = root;
        MemberCount = memberCount;
    }

    /// <summary>All members of the object, also those that the table leaves out.</summary>
    public int MemberCount { get; }

    public new bool TryGetValue(string name, out JsonValue jsonValue) => _root.TryGetMember(name, out jsonValue);

    public bool HasMember(string name) => _root.HasMember(name);

    public void Dispose() => Clear();
}
