using Client;

namespace Hotfix;

/// <summary>The entry object of the game logic, driven by the hot-update service.</summary>
public sealed class Game
{
    public void Initialize(IPluginManager pluginManager, string caller) => AppFacade.GetInstance().StartUp();

    public void Update() => Common.Update();

    public void Shut()
    {
        TSingletonSet.DestroyAll();
        AppFacade.Destroy();
    }
}
