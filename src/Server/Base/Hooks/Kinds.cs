namespace Server;

/// <summary>One of each class that derives from <typeparamref name="T"/>: for what a feature adds as several operations at once.</summary>
internal static class Kinds<T>
    where T : class
{
    public static readonly T[] All =
    [
        .. typeof(T).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
            .Select(type => (T)Activator.CreateInstance(type)!),
    ];
}
