namespace Client;

/// <summary>Holds the plugins and finds any of their modules by registry name.</summary>
public interface IPluginManager : IModule
{
    IModule? FindModule(string name);

    /// <exception cref="InvalidCastException">Something else is registered under the name of the type.</exception>
    T? FindModule<T>() where T : class, IModule;

    void Registered(IPlugin plugin);

    void UnRegistered(IPlugin plugin);

    void AddModule(string name, IModule module);

    void RemoveModule(string name);

    void RemoveModule<T>() where T : IModule;

    /// <summary>The local time at which initialisation began, in milliseconds since 0001-01-01.</summary>
    long GetInitTime();

    /// <summary>The local time of the latest update, in milliseconds since 0001-01-01.</summary>
    long GetNowTime();
}
