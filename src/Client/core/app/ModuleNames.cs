namespace Client;

/// <summary>Translates between types and the names under which the plugin configuration knows them.</summary>
internal static class ModuleNames
{
    private const string FrameworkLibrary = "Vantreo";

    private static readonly string[] s_libraries = ["", FrameworkLibrary, "Client", "Native"];

    /// <summary>Service interfaces belong to the framework; a module that is registered as itself goes by its full name.</summary>
    public static string Of(Type type) => type.IsInterface ? $"{FrameworkLibrary}.{type.Name}" : type.FullName!;

    /// <summary>Finds a class by its configured name. All libraries are compiled into this assembly and share its namespace.</summary>
    public static Type? FindClass(string className, string library = "")
    {
        if (className.Length == 0 || !s_libraries.Contains(library))
            return null;

        var assembly = typeof(ModuleNames).Assembly;
        var bareName = className.StartsWith($"{FrameworkLibrary}.", StringComparison.Ordinal)
            ? className[(FrameworkLibrary.Length + 1)..]
            : className;
        return assembly.GetType(className) ?? assembly.GetType($"{nameof(Client)}.{bareName}");
    }
}
