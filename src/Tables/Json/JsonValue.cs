/*
 * Pairs a JSON element with the document that owns it. Reads go through Element, directly or by
 * way of GetValueType, which refuses failed lookups and disposed documents; only then is the raw
 * field used. The Is methods test kind and range, and the To methods and casts run the same tests
 * and throw if they fail. Objects and arrays are opened through the indexers, GetObject and
 * GetArray, which hand the document on to the new values.
 */
using System.Text.Json;

namespace rapidjson;

/// <summary>One value of a <see cref="Document"/>. A read of the wrong kind fails; the default is the result of a failed lookup.</summary>
public readonly partial struct JsonValue
{
    /// <summary>
    /// Null only in the default value, which is how a failed lookup is recognised.
    /// </summary>
    private readonly Document? _document;
    private readonly JsonElement _element;

    internal JsonValue(Document document, JsonElement element)
    {
        _document = document;
        _element = element;
    }

    private JsonElement Element
    {
        get
        {
            if (_document == null)
                throw new InvalidOperationException("The value is the result of a failed lookup.");
            _document.CheckDisposed();
            return _element;
        }
    }

    public JsonValue this[string name] => TryGetMember(name, out var member) ? member : throw new KeyNotFoundException(name);

    public JsonValue this[int index]
    {
        get
        {
            // A negative index fails before the kind is looked at. Otherwise RequireArray has made
            // the checks that allow the raw fields to be used below.
            if (index < 0 || index >= RequireArray().GetArrayLength())
                throw new IndexOutOfRangeException();
            return new JsonValue(_document!, _element[index]);
        }
    }

    public static explicit operator int(JsonValue value) => value.ToInt();

    public static explicit operator uint(JsonValue value) => value.ToUInt();

    public static explicit operator long(JsonValue value) => value.ToLong();

    public static explicit operator ulong(JsonValue value) => value.ToULong();

    public static explicit operator float(JsonValue value) => value.ToFloat();

    public static explicit operator double(JsonValue value) => value.ToDouble();

    public static explicit operator bool(JsonValue value) => value.ToBool();

    public static explicit operator string(JsonValue value) => value.ToString();

    public JsonType GetValueType() => Element.ValueKind switch
    {
        JsonValueKind.False => JsonType.False,
        JsonValueKind.True => JsonType.True,
        JsonValueKind.Object => JsonType.Object,
        JsonValueKind.Array => JsonType.Array,
        JsonValueKind.String => JsonType.String,
        JsonValueKind.Number => JsonType.Number,
        _ => JsonType.Null,
    };

    /// <summary>
    /// The document is tested first, so a failed lookup counts as null; the other tests of kind
    /// throw for it.
    /// </summary>
    public bool IsNull() => _document == null || GetValueType() == JsonType.Null;

    public bool IsObject() => GetValueType() == JsonType.Object;

    public bool IsArray() => GetValueType() == JsonType.Array;

    public bool IsString() => GetValueType() == JsonType.String;

    public bool IsBool() => GetValueType() is JsonType.True or JsonType.False;

    public bool IsNumber() => GetValueType() == JsonType.Number;

    /// <summary>
    /// The integer tests overlap: 5 passes all four, -1 only IsInt and IsLong, 3000000000 all but
    /// IsInt. IsNumber must come first, as TryGetInt32 throws for other kinds.
    /// </summary>
    public bool IsInt() => IsNumber() && _element.TryGetInt32(out _);

    public bool IsUInt() => IsNumber() && _element.TryGetUInt32(out _);

    public bool IsLong() => IsNumber() && _element.TryGetInt64(out _);

    public bool IsULong() => IsNumber() && _element.TryGetUInt64(out _);

    /// <summary>True for a number with a fraction or an exponent, or too large for an integer.</summary>
    public bool IsDouble() => IsNumber() && !IsLong() && !IsULong();

    /// <summary>
    /// Whole numbers that fit a long or ulong fail here, though ToFloat converts them. 1e300 fails
    /// too, being beyond the range of a float.
    /// </summary>
    public bool IsFloat() => IsDouble() && Math.Abs(ToDouble()) <= float.MaxValue;

    /// <summary>
    /// The test runs before the element is handed over, so it also catches failed lookups and
    /// disposal. A wrong kind or range gives an InvalidCastException.
    /// </summary>
    public int ToInt() => Require(IsInt()).GetInt32();

    public uint ToUInt() => Require(IsUInt()).GetUInt32();

    public long ToLong() => Require(IsLong()).GetInt64();

    public ulong ToULong() => Require(IsULong()).GetUInt64();

    /// <summary>
    /// Tests for any number, not IsFloat: 5 gives 5, and 1e300 becomes infinity.
    /// </summary>
    public float ToFloat() => (float)ToDouble();

    public double ToDouble() => Require(IsNumber()).GetDouble();

    public bool ToBool() => Require(IsBool()).GetBoolean();

    /// <summary>The text of a string value; any other kind fails.</summary>
    public override string ToString() => Require(IsString()).GetString()!;

    /// <summary>The number of elements; 0 for anything but an array.</summary>
    public int Size() => IsArray() ? _element.GetArrayLength() : 0;

    public bool HasMember(string name) => TryGetMember(name, out _);

    public JsonObject GetObject()
    {
        var members = new JsonObject(this, RequireObject().GetPropertyCount());
        // Add throws an ArgumentException if the object has the same name twice, whereas a lookup
        // by name takes the last one.
        foreach (var member in _element.EnumerateObject())
            members.Add(member.Name, new JsonValue(_document!, member.Value));
        return members;
    }

    /// <summary>Only the members that the keys of <paramref name="map"/> name.</summary>
    public JsonObject GetObject<T>(IReadOnlyDictionary<string, T> map)
    {
        var members = new JsonObject(this, RequireObject().GetPropertyCount());
        // Names that the object lacks are left out. For {"a":1,"b":2} and the keys "a" and "c",
        // the table holds only "a", but MemberCount is 2.
        foreach (var name in map.Keys)
        {
            if (TryGetMember(name, out var member))
                members.Add(name, member);
        }

        return members;
    }

    public JsonArray GetArray()
    {
        // A lambda in a struct cannot capture this, hence the local. It may be null here, but
        // RequireArray then throws before any element is wrapped.
        var document = _document!;
        return new JsonArray([.. RequireArray().EnumerateArray().Select(element => new JsonValue(document, element))]);
    }

    internal bool TryGetMember(string name, out JsonValue member)
    {
        // Throws if this is no object. A missing name gives false and the default value; a member
        // that is null in the JSON is found and gives true.
        var found = RequireObject().TryGetProperty(name, out var element);
        member = found ? new JsonValue(_document!, element) : default;
        return found;
    }

    /// <summary>
    /// The caller's test has already passed through Element, so the raw field can be returned.
    /// </summary>
    private JsonElement Require(bool rightKind) => rightKind ? _element : throw new InvalidCastException();

    private JsonElement RequireObject() => IsObject() ? _element : throw new InvalidOperationException("Not Object Type.");

    private JsonElement RequireArray() => IsArray() ? _element : throw new InvalidOperationException("Not Array Type.");
}
