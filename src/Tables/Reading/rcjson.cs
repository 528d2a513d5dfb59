using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;

namespace Tables;

#pragma warning disable CS8981 // The name is older than the rule against lower-case type names.

/// <summary>Reads a JSON cell: the public fields of a new object are filled from the members of the same names.</summary>
public static class rcjson
{
    // The local server reads its tables on a thread of its own.
    private static readonly ConcurrentDictionary<Type, Dictionary<string, FieldInfo>> _typeMap = new();
    private static readonly ConcurrentDictionary<Type, Type?> _typeEm = new();

    /// <summary>The value of a JSON text. Null, true, false and an empty array give null.</summary>
    public static object? ToObject(string jsondata, Type value_type)
    {
        using var document = JsonDocument.Parse(jsondata);
        return ReadValue(document.RootElement, value_type);
    }

    private static object? ReadValue(JsonElement value, Type type) => value.ValueKind switch
    {
        JsonValueKind.Number => ReadNumber(value, type),
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Array => ReadArray(value, type),
        JsonValueKind.Object => ReadObject(value, type),
        _ => null,
    };

    private static object? ReadNumber(JsonElement value, Type type)
    {
        var isLong = value.TryGetInt64(out var whole);
        var isInt = isLong && whole is >= int.MinValue and <= int.MaxValue;
        var isDouble = value.GetRawText().AsSpan().ContainsAny('.', 'e', 'E');
        var isFloat = isDouble && Math.Abs(value.GetDouble()) <= float.MaxValue;

        if (isLong && type == typeof(int))
            return (int)whole;
        if (isLong && type.IsEnum)
            return Enum.ToObject(type, (int)whole);
        if (isLong && type == typeof(long))
            return whole;
        if ((isFloat || isInt) && type == typeof(float))
            return (float)value.GetDouble();
        if ((isDouble || isInt) && type == typeof(double))
            return isDouble ? value.GetDouble() : (float)whole;

        TableLog.Info($"isInt :{isInt}  isLong :{isLong}  isFloat:{isFloat} isDouble:{isDouble}   {type.Name}");
        TableLog.Error($"ReadValue no gess type:{type.Name}");
        return null;
    }

    private static IList? ReadArray(JsonElement value, Type type)
    {
        var length = value.GetArrayLength();
        if (length == 0)
            return null;

        var elementType = _typeEm.GetOrAdd(type, ElementTypeOf) ?? throw new InvalidCastException($"{type.Name} cannot hold an array.");
        var list = (IList)Activator.CreateInstance(type, length)!;
        var index = 0;
        foreach (var element in value.EnumerateArray())
        {
            if (type.IsArray)
                list[index++] = ReadValue(element, elementType);
            else
                list.Add(ReadValue(element, elementType));
        }

        return list;
    }

    private static object ReadObject(JsonElement value, Type type)
    {
        var result = Activator.CreateInstance(type)!;
        var fields = _typeMap.GetOrAdd(type, owner => RecordSchema.Fields(owner).ToDictionary(field => field.Name));
        foreach (var member in value.EnumerateObject())
        {
            if (fields.TryGetValue(member.Name, out var field))
                field.SetValue(result, ReadValue(member.Value, field.FieldType));
        }

        return result;
    }

    private static Type? ElementTypeOf(Type collection) =>
        collection.GetElementType() ?? collection.GetProperty("Item", [typeof(int)])?.PropertyType;
}
