namespace Client;

/// <summary>Owns the game logic, and makes objects of its classes for the rest of the framework.</summary>
public interface IHotFixService : IModule
{
    HotfixMode GetHotfixMode();

    IHotfixObject Instantiate(string typeName, params object?[] args);

    T Instantiate<T>(string typeName, params object?[] args);

    T Instantiate<T>(Type type);

    object Instantiate(Type type);

    object? Invoke(IHotfixObject? hotfixObject, string method, params object?[] args);

    object? InvokeParent(IHotfixObject? hotfixObject, string parentTypeName, string method, params object?[] args);

    object? InvokeStatic(string typeName, string method, params object?[] args);

    /// <summary>The domain of an interpreter that runs the game logic; null when it is compiled in.</summary>
    object? GetAppdomain();
}
