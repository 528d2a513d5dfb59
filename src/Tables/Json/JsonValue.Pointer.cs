/*
 * Walks from a value to a nested one, one pointer token at a time: a member name in an object, an
 * index in an array. The typed overloads add a test of kind and range, and fall back to the
 * default. A malformed pointer, a failed lookup's value or a disposed document still throws.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace rapidjson;

// Lookups by JSON Pointer (RFC 6901). The typed forms give the default for a value that is absent or of another kind.
public readonly partial struct JsonValue
{
    public bool TryGetValueByPointer(string pointer, out JsonValue jsonValue)
    {
        // Read only for its checks, since the empty pointer takes no step that would make them.
        _ = Element;
        if (!PointerSyntax().IsMatch(pointer))
            throw new InvalidPointerError(pointer);

        jsonValue = this;
        // Skips the empty text before the first slash. "" therefore has no tokens and yields this
        // value itself, while "/" looks for a member named "".
        foreach (var token in pointer.Split('/').Skip(1))
        {
            // "~1" must be replaced first: "~01" then becomes "~1", as it should, and not "/".
            if (!jsonValue.TryStep(token.Replace("~1", "/").Replace("~0", "~"), out var next))
            {
                jsonValue = default;
                return false;
            }

            jsonValue = next;
        }

        return true;
    }

    public int GetValueByPointer(string pointer, int defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsInt() ? value.ToInt() : defaultValue;

    public uint GetValueByPointer(string pointer, uint defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsUInt() ? value.ToUInt() : defaultValue;

    public long GetValueByPointer(string pointer, long defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsLong() ? value.ToLong() : defaultValue;

    public ulong GetValueByPointer(string pointer, ulong defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsULong() ? value.ToULong() : defaultValue;

    /// <summary>
    /// IsFloat refuses whole numbers, so 5 gives the default while 5.5 is returned.
    /// </summary>
    public float GetValueByPointer(string pointer, float defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsFloat() ? value.ToFloat() : defaultValue;

    public double GetValueByPointer(string pointer, double defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsDouble() ? value.ToDouble() : defaultValue;

    public bool GetValueByPointer(string pointer, bool defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsBool() ? value.ToBool() : defaultValue;

    public string GetValueByPointer(string pointer, string defaultValue) =>
        TryGetValueByPointer(pointer, out var value) && value.IsString() ? value.ToString() : defaultValue;

    private bool TryStep(string token, out JsonValue next)
    {
        if (IsObject())
            return TryGetMember(token, out next);

        // Refuses signs, blanks and leading zeros: "0" and "10" are indexes, "01" and "-1" are
        // not.
        var isIndex = int.TryParse(token, NumberStyles.None, CultureInfo.InvariantCulture, out var index) && token is not ['0', _, ..];
        // Size is 0 for anything but an array, so a step into a string or number fails without
        // throwing.
        var found = isIndex && index < Size();
        next = found ? this[index] : default;
        return found;
    }

    [GeneratedRegex(@"\A(/([^~/]|~[01])*)*\z")]
    private static partial Regex PointerSyntax();
}
