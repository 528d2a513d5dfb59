using System.Reflection;

namespace Server;

/// <summary>Marks a public static method for the base to call, so that a feature registers nothing by hand.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
internal abstract class HookAttribute(int order = 0) : Attribute
{
    /// <summary>Lower ones run first; equal ones in the order of their names.</summary>
    public int Order => order;
}

/// <summary>
/// The methods that bear one kind of mark. One with another signature than <typeparamref name="TMethod"/> stops the start.
/// </summary>
internal static class Hook<TMark, TMethod> where TMark : HookAttribute where TMethod : Delegate
{
    public static readonly (TMark Mark, TMethod Run)[] All =
    [
        .. from method in MarkedMethods.All
           from mark in method.GetCustomAttributes<TMark>()
           orderby mark.Order, $"{method.DeclaringType}.{method.Name}"
           select (mark, Bind(method)),
    ];

    public static TMethod? Find(Func<TMark, bool> isWanted) => All.FirstOrDefault(hook => isWanted(hook.Mark)).Run;

    private static TMethod Bind(MethodInfo method) =>
        (TMethod?)Delegate.CreateDelegate(typeof(TMethod), method, throwOnBindFailure: false)
        ?? throw new InvalidOperationException($"{method.DeclaringType}.{method.Name} needs the signature that {typeof(TMark).Name} gives.");
}

internal static class MarkedMethods
{
    private const BindingFlags Any =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    public static readonly MethodInfo[] All = [.. With<HookAttribute>()];

    /// <exception cref="InvalidOperationException">One is not public, as methods are unless they say so, or not static.</exception>
    public static IEnumerable<MethodInfo> With<TMark>() where TMark : Attribute =>
        from type in typeof(MarkedMethods).Assembly.GetTypes()
        from method in type.GetMethods(Any)
        where method.IsDefined(typeof(TMark))
        select method is { IsPublic: true, IsStatic: true }
            ? method : throw new InvalidOperationException($"{type}.{method.Name} is marked, so it must be public and static.");
}
