/*
 * Wraps .NET reflection in helpers that take a type or a target, a name and binding flags. Objects
 * are made through Constructor, which throws where GetConstructorInfo would return null. Reads and
 * writes of members both end in MethodMember, after the flags for the opposite direction are taken
 * out.
 */
using System.Globalization;
using System.Reflection;

namespace Client;

/// <summary>Makes objects and reaches their members by name, for game logic that is loaded at run time.</summary>
public static class ReflectionAssist
{
    /// <summary>
    /// Names neither Public nor NonPublic, so a lookup with these flags alone finds nothing; the
    /// sets below add them.
    /// </summary>
    public const BindingFlags flags_common =
        BindingFlags.Instance | BindingFlags.GetField | BindingFlags.SetField | BindingFlags.GetProperty | BindingFlags.SetProperty;

    public const BindingFlags flags_public = flags_common | BindingFlags.Public;
    public const BindingFlags flags_nonpublic = flags_common | BindingFlags.NonPublic;
    public const BindingFlags flags_all = flags_public | flags_nonpublic;
    /// <summary>
    /// Holds neither Instance nor Static, one of which a lookup needs; flags_method_inst adds the
    /// first.
    /// </summary>
    public const BindingFlags flags_method = BindingFlags.InvokeMethod | BindingFlags.Public | BindingFlags.NonPublic;
    public const BindingFlags flags_method_inst = flags_method | BindingFlags.Instance;

    public static readonly Type[] empty_types = [];

    private const BindingFlags Getters = BindingFlags.GetField | BindingFlags.GetProperty;
    private const BindingFlags Setters = BindingFlags.SetField | BindingFlags.SetProperty;

    public static ConstructorInfo? GetConstructorInfo(BindingFlags flags, Type type, Type[] types) => type.GetConstructor(flags, types);

    public static object CreateInstance(Type type, BindingFlags flags) => Constructor(flags, type, empty_types).Invoke(null);

    public static object Construct(Type type) => CreateInstance(type, flags_all);

    public static object Construct(Type type, Type[] types, params object?[] args) => Constructor(flags_all, type, types).Invoke(args);

    // Reflection refuses a call that asks to get and to set at once, and the shared flags hold both.
    public static object? GetAttrMember(object? target, string name, BindingFlags flags) => MethodMember(target, name, flags & ~Setters);

    public static void SetAttrMember(object? target, string name, BindingFlags flags, params object?[] args) =>
        MethodMember(target, name, flags & ~Getters, args);

    /// <summary>
    /// A null target gives null without a call, so a write to it is dropped silently. Exceptions
    /// thrown by the member arrive unwrapped.
    /// </summary>
    public static object? MethodMember(object? target, string name, BindingFlags flags, params object?[]? args) =>
        target?.GetType().InvokeMember(name, flags | BindingFlags.DoNotWrapExceptions, null, target, args, CultureInfo.InvariantCulture);

    /// <summary>
    /// The invariant culture reads "1.5" as one and a half on a device of any language. Text that
    /// does not parse throws, and so does an enum type, which ChangeType can't make from a string.
    /// </summary>
    public static object TypeConvert(Type type, string text) => Convert.ChangeType(text, type, CultureInfo.InvariantCulture);

    private static ConstructorInfo Constructor(BindingFlags flags, Type type, Type[] types) =>
        GetConstructorInfo(flags, type, types) ?? throw new MissingMethodException(type.FullName, ConstructorInfo.ConstructorName);
}
