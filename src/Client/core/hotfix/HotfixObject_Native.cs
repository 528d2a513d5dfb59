/*
 * Wraps an instance made from a class name and calls its methods by name. The constructor resolves
 * the type once, and the instance calls reuse it; HotFixService_Native uses the static helpers
 * directly for calls without an object.
 */
using System.Reflection;

namespace Client;

/// <summary>An object of the compiled-in game logic, called through reflection.</summary>
public sealed class HotfixObject_Native : IHotfixObject
{
    private readonly Type m_type;

    public HotfixObject_Native(string typeName, params object?[] args)
    {
        m_type = FindType(typeName);
        TypeName = typeName;
        Object = Activator.CreateInstance(m_type, args)!;
    }

    public string TypeName { get; }

    public object Object { get; }

    public object? Invoke(string method, params object?[] args) => Call(m_type, Object, method, args);

    /// <summary>Reflection always reaches the object's own override, so the parent's name plays no part.</summary>
    public object? InvokeParent(string parentTypeName, string method, params object?[] args) => Invoke(method, args);

    public object? InvokeStatic(string method, params object?[] args) => Call(m_type, null, method, args);

    internal static Type FindType(string typeName) =>
        ModuleNames.FindClass(typeName) ?? Type.GetType(typeName) ?? throw new TypeLoadException($"There is no class {typeName}.");

    internal static object? Call(Type type, object? target, string method, object?[] args)
    {
        // Finds public methods only, and throws AmbiguousMatchException when the name has several
        // overloads.
        var info = type.GetMethod(method) ?? throw new MissingMethodException(type.FullName, method);
        // An exception from the called method reaches the caller as it is, not inside a
        // TargetInvocationException.
        return info.Invoke(target, BindingFlags.DoNotWrapExceptions, null, args, null);
    }
}
