using System.Collections;

namespace Engine;

/// <summary>The lists, arrays and maps that templates can fill and copies can clone.</summary>
internal static class Collections
{
    /// <summary>The item type of an array, a list, or an interface that a list satisfies; null for anything else.</summary>
    public static Type? ItemType(Type type)
    {
        if (type.IsSZArray)
            return type.GetElementType();
        if (type.GenericTypeArguments is not [var item])
            return null;

        var shape = type.GetGenericTypeDefinition();
        return shape == typeof(List<>) || shape == typeof(IList<>) || shape == typeof(IReadOnlyList<>) ? item : null;
    }

    public static (Type Key, Type Value)? EntryTypes(Type type) =>
        type.GenericTypeArguments is [var key, var value] && type.GetGenericTypeDefinition() == typeof(Dictionary<,>) ? (key, value) : null;

    public static IList MakeList(Type type, IReadOnlyList<object?> items)
    {
        var item = ItemType(type)!;
        if (type.IsArray)
        {
            var array = Array.CreateInstance(item, items.Count);
            for (var i = 0; i < items.Count; i++)
                array.SetValue(items[i], i);

            return array;
        }

        var list = (IList)Activator.CreateInstance(type.IsInterface ? typeof(List<>).MakeGenericType(item) : type)!;
        foreach (var value in items)
            list.Add(value);

        return list;
    }
}
