namespace Client;

/// <summary>The body of a member whose shape others already call. It goes with the last of its uses.</summary>
internal static class Unbuilt
{
    public static T Value<T>() =>
        typeof(T).IsGenericType && typeof(T).GetConstructor([]) != null ? Activator.CreateInstance<T>() : default!;

    public static void Step()
    {
    }
}
