using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>A method that a clip calls by name when it passes a time.</summary>
internal sealed class ClipEvent(float time, string method, string? argument)
{
    private const BindingFlags Methods = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private readonly Dictionary<Type, (MethodInfo? Method, object[]? Arguments)> _calls = [];

    public float Time => time;

    public string Method => method;

    /// <summary>Its file and line.</summary>
    public string Place { get; init; } = "";

    /// <summary>Calls the method on each component that has it. A failure is logged and stops nothing.</summary>
    public void Send(SceneObject receiver)
    {
        foreach (var component in receiver.Components)
        {
            if (component.Exists())
                Guard.Run(static call => call.Event.Call(call.Component), (Event: this, Component: component));
        }
    }

    /// <summary>Whether any of its components has the method.</summary>
    public bool IsHeardBy(SceneObject receiver)
    {
        foreach (var component in receiver.Components)
        {
            if (Resolve(component.GetType()).Method != null)
                return true;
        }

        return false;
    }

    private void Call(Component component)
    {
        var type = component.GetType();
        if (!_calls.TryGetValue(type, out var call))
            _calls[type] = call = Resolve(type);
        call.Method?.Invoke(component, BindingFlags.DoNotWrapExceptions, null, call.Arguments, null);
    }

    private (MethodInfo? Method, object[]? Arguments) Resolve(Type? type)
    {
        // Private methods are found only on the class that declares them.
        for (; type is not null; type = type.BaseType)
        {
            foreach (var candidate in type.GetMethods(Methods | BindingFlags.DeclaredOnly).Where(candidate => candidate.Name == method))
            {
                switch (candidate.GetParameters())
                {
                    case [] when argument is null:
                        return (candidate, null);
                    case [var parameter] when argument is not null:
                        return (candidate, [Convert.ChangeType(argument, parameter.ParameterType, CultureInfo.InvariantCulture)]);
                }
            }
        }
        return default;
    }
}
