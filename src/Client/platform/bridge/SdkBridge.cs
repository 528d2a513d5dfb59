using System.Reflection;

namespace Client;

/// <summary>
/// Calls the SDK's classes and objects by name. Case is ignored, and "getX" and "setX" also reach a property X.
/// A call on an absent handle does nothing and gives the default; an unknown name is a fault in our code and throws.
/// </summary>
public static class SdkBridge
{
    private const BindingFlags Members = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;

    private static readonly Dictionary<Type, object> s_shared = [];

    static SdkBridge() => GameLoop.Resetting += s_shared.Clear;

    /// <summary>The handle that takes the static calls of a class.</summary>
    public static ISdkObject Class(string className) => StandInSdk.Current.FindClass(className);

    public static ISdkObject New(string className, params object?[] arguments) => StandInSdk.Current.Create(className, arguments);

    public static ISdkObject Constant(string className, string name) => StandInSdk.FindConstant(className, name);

    public static void Call(this ISdkObject? handle, string method, params object?[] arguments) => handle.Call<object>(method, arguments);

    public static T? Call<T>(this ISdkObject? handle, string method, params object?[] arguments) =>
        handle == null ? default : (T?)Invoke(handle, method, arguments);

    public static T? Field<T>(this ISdkObject? handle, string name) =>
        handle == null ? default : (T?)Property(handle, name).GetValue(handle);

    /// <summary>The one instance of a class that belongs to the SDK. It outlives reloads and restarts, and ends with the engine.</summary>
    internal static T Shared<T>(Func<T> create) where T : class
    {
        if (!s_shared.TryGetValue(typeof(T), out var instance))
            s_shared[typeof(T)] = instance = create();
        return (T)instance;
    }

    private static object? Invoke(ISdkObject handle, string name, object?[] arguments)
    {
        var method = handle.GetType().GetMember(name, MemberTypes.Method, Members).Cast<MethodInfo>()
            .FirstOrDefault(method => method.DeclaringType != typeof(object) && method.GetParameters().Length == arguments.Length);
        if (method != null)
            return method.Invoke(handle, BindingFlags.DoNotWrapExceptions, null, arguments, null);

        if (arguments is [var value] && name.StartsWith("set", StringComparison.Ordinal))
        {
            Property(handle, name[3..]).SetValue(handle, value);
            return null;
        }

        return arguments.Length == 0
            ? handle.Field<object>(name.StartsWith("get", StringComparison.Ordinal) ? name[3..] : name)
            : throw new MissingMethodException(handle.GetType().Name, name);
    }

    private static PropertyInfo Property(ISdkObject handle, string name) =>
        handle.GetType().GetProperty(name, Members) ?? throw new MissingMemberException(handle.GetType().Name, name);
}
