namespace Client;

/// <summary>Finds the classes that the tables of proxies, global mediators and commands name.</summary>
internal static class NamedClass
{
    /// <summary>What makes an object of the client's class of that name; null while there is no such class.</summary>
    public static Func<T>? Factory<T>(string className) where T : class =>
        typeof(NamedClass).Assembly.GetType($"{nameof(Client)}.{className}") is { } type ? () => (T)Activator.CreateInstance(type)! : null;
}
