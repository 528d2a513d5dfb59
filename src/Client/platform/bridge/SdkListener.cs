using System.Reflection;

namespace Client;

/// <summary>
/// Implements a listener interface of the SDK with one callback of the game for each of its methods. An answer may come on any thread;
/// it reaches the callback through the main-thread queue, each handle inside the wrapper that the callback's parameter names.
/// </summary>
public abstract class SdkListener(string interfaceName, params (string Method, Delegate? Callback)[] methods) : ISdkObject
{
    /// <summary>Whether the callbacks run on the thread that brings the answer, and not through the queue.</summary>
    protected virtual bool IsDirect => false;

    /// <summary>The SDK calls a method of the interface. Without a callback for it nothing happens.</summary>
    public virtual void Receive(string method, params object?[] arguments)
    {
        var index = Array.FindIndex(methods, known => known.Method == method);
        if (index < 0)
            throw new MissingMethodException(interfaceName, method);
        if (methods[index].Callback is not { } callback)
            return;

        if (IsDirect)
            Deliver(callback, arguments);
        else
            TessivSDK.RunInMainThread(() => Deliver(callback, arguments));
    }

    private static void Deliver(Delegate callback, object?[] arguments)
    {
        var invoke = callback.GetType().GetMethod(nameof(Action.Invoke))!;
        var wrapped = invoke.GetParameters().Select(parameter => Wrap(arguments[parameter.Position], parameter.ParameterType));
        invoke.Invoke(callback, BindingFlags.DoNotWrapExceptions, null, [.. wrapped], null);
    }

    private static object? Wrap(object? argument, Type type)
    {
        if (type == typeof(string))
            return argument as string ?? "";
        if (type.IsEnum)
            return Enum.ToObject(type, TessivObject.ObjectToEnum((ISdkObject?)argument));
        return type.GetConstructor([typeof(ISdkObject)]) is { } wrapper ? wrapper.Invoke([argument]) : argument;
    }
}
