/*
 * Builds an object of a requested type from JSON text by reflection. ToObject parses the text and
 * hands the root to ReadValue, which picks a reader by JSON type; ReadArray and ReadObject call it
 * again for what they contain, so nesting is followed all the way down. What reflection finds out
 * about a type is kept in two static concurrent dictionaries, shared between threads.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using rapidjson;

namespace Tables;

#pragma warning disable CS8981 // The name is older than the rule against lower-case type names.

/// <summary>Reads a JSON cell: the public fields of a new object are filled from the members of the same names.</summary>
public static class rcjson
{
    // The local server reads its tables on a thread of its own.
    private static readonly ConcurrentDictionary<Type, Dictionary<string, FieldInfo>> s_typeMap = new();
    private static readonly ConcurrentDictionary<Type, Type?> s_typeEm = new();

    /// <summary>The value of a JSON text. Null, true, false and an empty array give null.</summary>
    public static object? ToObject(string jsondata, Type value_type)
    {
        using var document = Document.Parse(jsondata);
        return ReadValue(document.Root, value_type);
    }

    /// <summary>
    /// A string is returned whatever the target type is, so one that meets an int field makes
    /// SetValue throw in ReadObject.
    /// </summary>
    private static object? ReadValue(JsonValue value, Type type) => value.GetValueType() switch
    {
        JsonType.Number => ReadNumber(value, type),
        JsonType.String => value.ToString(),
        JsonType.Array => ReadArray(value, type),
        JsonType.Object => ReadObject(value, type),
        _ => null,
    };

    /// <summary>
    /// A branch needs both the target type and the form of the number to fit: 1.5 for an int fits
    /// none, is logged and gives null.
    /// </summary>
    private static object? ReadNumber(JsonValue value, Type type)
    {
        if (type == typeof(int) && value.IsLong())
            return (int)value.ToLong();
        if (type.IsEnum && value.IsLong())
            return Enum.ToObject(type, (int)value.ToLong());
        if (type == typeof(long) && value.IsLong())
            return value.ToLong();
        if (type == typeof(float) && (value.IsFloat() || value.IsInt()))
            return value.ToFloat();
        if (type == typeof(double) && (value.IsDouble() || value.IsInt()))
            return value.IsDouble() ? value.ToDouble() : value.ToFloat();

        TableLog.Info(
            $"isInt :{value.IsInt()}  isLong :{value.IsLong()}  isFloat:{value.IsFloat()} isDouble:{value.IsDouble()}   {type.Name}");
        TableLog.Error($"ReadValue no gess type:{type.Name}");
        return null;
    }

    private static IList? ReadArray(JsonValue value, Type type)
    {
        var length = value.Size();
        if (length == 0)
            return null;

        var elementType = s_typeEm.GetOrAdd(type, ElementTypeOf) ?? throw new InvalidCastException($"{type.Name} cannot hold an array.");
        // The length is the size of an array but only the capacity of a List: [7,8] fills slots 0
        // and 1 of an int[], while a List<int> starts empty and has to be added to.
        var list = (IList)Activator.CreateInstance(type, length)!;
        var index = 0;
        foreach (var element in value.GetArray())
        {
            if (type.IsArray)
                list[index++] = ReadValue(element, elementType);
            else
                list.Add(ReadValue(element, elementType));
        }

        return list;
    }

    private static object ReadObject(JsonValue value, Type type)
    {
        var result = Activator.CreateInstance(type)!;
        var fields = s_typeMap.GetOrAdd(type, owner => RecordSchema.Fields(owner).ToDictionary(field => field.Name));
        foreach (var (name, member) in value.GetObject(fields))
        {
            // What says nothing of a number leaves it as the record's constructor has set it.
            var read = ReadValue(member, fields[name].FieldType);
            // For a reference type null is stored, so an empty array replaces even a list that the
            // constructor has made.
            if (read != null || !fields[name].FieldType.IsValueType)
                fields[name].SetValue(result, read);
        }

        return result;
    }

    /// <summary>
    /// List&lt;int&gt; has no element type of its own, so its int indexer supplies it; with
    /// neither, the null makes ReadArray throw.
    /// </summary>
    private static Type? ElementTypeOf(Type collection) =>
        collection.GetElementType() ?? collection.GetProperty("Item", [typeof(int)])?.PropertyType;
}
