/*
 * Holds an array's elements, already wrapped by JsonValue.GetArray, so indexing and enumerating
 * need no further search of the JSON.
 */
using System.Collections;

namespace rapidjson;

/// <summary>The elements of an array, each reached in constant time.</summary>
public sealed class JsonArray : IEnumerable<JsonValue>, IDisposable
{
    private JsonValue[] _elements;

    internal JsonArray(JsonValue[] elements) => _elements = elements;

    public int Length => _elements.Length;

    public JsonValue this[int index] => _elements[index];

    public IEnumerator<JsonValue> GetEnumerator() => ((IEnumerable<JsonValue>)_elements).GetEnumerator();

    /// <summary>
    /// Empties only this list; the document and values already taken stay usable.
    /// </summary>
    public void Dispose() => _elements = [];

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
