/*
 * Chooses how a text becomes a value of the wanted type. Read handles null, strings and colours
 * itself, leaves other value types to TextValues, and splits lists into items that it reads one by
 * one. The remaining types become references to scene objects, assets or parsed objects. It does
 * not expand names or counters; callers run Expand first.
 */
namespace Engine;

/// <summary>Reads an attribute's text as a value of any type, with the style sheet's names and the objects around it.</summary>
internal readonly struct ValueReader(StyleSheet styles, TemplateLayer? layer = null, Func<string, SceneObject?>? findObject = null)
{
    /// <summary>Fills in the repeat counter and the named values.</summary>
    public string Expand(string text) => styles.Substitute(layer?.Counted(text) ?? text);

    /// <exception cref="FormatException">The text is no value of that type.</exception>
    public object? Read(Type type, string text)
    {
        var inner = Nullable.GetUnderlyingType(type);
        // A string member therefore cannot receive the word null as text.
        if (text == "null" && (inner != null || !type.IsValueType))
            return null;

        type = inner ?? type;
        if (type == typeof(string))
            return text.Replace("\\n", "\n");
        if (type == typeof(Color))
            return styles.ReadColor(text);
        if (type == typeof(Color32))
            return (Color32)styles.ReadColor(text);
        if (type.IsValueType)
            return TextValues.Read(type, text);
        // Lists come before references, because IList and IReadOnlyList are interfaces too and
        // would otherwise be looked up as objects.
        if (Collections.ItemType(type) is { } item)
            return ReadList(type, item, text);
        if (type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)) || type.IsInterface)
            return ReadReference(type, text);

        return AssetKinds.IsAsset(type) ? Assets.Require(type, text) : TextValues.Read(type, text);
    }

    private object ReadList(Type type, Type item, string text)
    {
        const StringSplitOptions Options = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;
        // Primitives split at any separator. Other items split at semicolons if there are any,
        // otherwise at commas: for Vector2, "1,2; 3,4" gives (1, 2) and (3, 4), but "1,2" gives
        // (1, 1) and (2, 2).
        var parts = item.IsPrimitive ? TextValues.Items(text.Replace(';', ' ')) : text.Split(text.Contains(';') ? ';' : ',', Options);
        var items = new object?[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            items[i] = Read(item, parts[i]);

        return Collections.MakeList(type, items);
    }

    private object ReadReference(Type type, string path)
    {
        // A leading @ names an asset; any other path goes to findObject, and without one it fails
        // as if the object were missing.
        var target = path.StartsWith('@')
            ? Assets.Require<SceneObject>(path[1..])
            : findObject?.Invoke(path) ?? throw new FormatException($"There is no object \"{path}\".");
        return type == typeof(SceneObject) ? target : target.Get(type) ?? throw new FormatException($"\"{path}\" has no {type.Name}.");
    }
}
