using System.Reflection;

namespace Engine;

/// <summary>The classes that templates can name: the engine's, and those of every registered assembly.</summary>
public static class TemplateTypes
{
    private static readonly List<(Assembly Assembly, string Namespace)> s_places =
        [(typeof(Component).Assembly, "Engine"), (typeof(Component).Assembly, "Engine.UI")];

    private static readonly Dictionary<string, Type?> s_found = [];

    /// <summary>Lets templates name the classes in the namespace and assembly of a type; they hide earlier ones.</summary>
    public static void RegisterNeighboursOf<T>()
    {
        var place = (typeof(T).Assembly, typeof(T).Namespace!);
        if (s_places.Contains(place))
            return;

        s_places.Insert(0, place);
        s_found.Clear();
    }

    /// <summary>Asks by name, because listing an assembly's types would load thousands of them at start-up.</summary>
    public static Type? Find(string name)
    {
        if (s_found.TryGetValue(name, out var type))
            return type;

        var isIdentifier = name.Length > 0 && name.All(letter => char.IsLetterOrDigit(letter) || letter == '_');
        return s_found[name] = isIdentifier
            ? s_places.Select(place => place.Assembly.GetType($"{place.Namespace}.{name}")).FirstOrDefault(found => found != null)
            : null;
    }

    internal static Type? FindComponent(string name) => Find(name) is { } type && type.IsAssignableTo(typeof(Component)) ? type : null;

    internal static bool CanMake(Type type) => type.IsValueType
        || (!type.IsAbstract && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null);
}
