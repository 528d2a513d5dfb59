namespace Client;

/// <summary>A named group of modules.</summary>
public interface IPlugin : IModule
{
    string GetPluginName();

    void Install();

    void Uninstall();
}
