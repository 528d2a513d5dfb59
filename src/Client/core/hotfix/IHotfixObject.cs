namespace Client;

/// <summary>An object of the game logic that was made by class name, with the means to call it by method name.</summary>
public interface IHotfixObject
{
    string TypeName { get; }

    object Object { get; }

    object? Invoke(string method, params object?[] args);

    object? InvokeParent(string parentTypeName, string method, params object?[] args);

    object? InvokeStatic(string method, params object?[] args);
}
