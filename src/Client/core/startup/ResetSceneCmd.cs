/*
 * Rebuilds the model from ProxyTable first and the mediators from GlobalMediatorTable second, so
 * that the new proxies are registered and initialised before any new mediator is constructed.
 */
namespace Client;

/// <summary>Gives a login its empty model: new proxies and new global mediators. Only the connection survives.</summary>
public sealed class ResetSceneCmd : GameCmd
{
    public override void Execute(Notification notification)
    {
        CoreUtils.logService.Info($"Start ResetScene:{Time.RealNow:0.###}", Color.Green);
        ResetProxies();
        ResetGlobalMediators();
    }

    private static void ResetProxies()
    {
        foreach (var type in ProxyTable.Removed)
        {
            // On the first login there is nothing to remove, and the lookup gives null.
            if (Facade.RetrieveProxy(type) is { } proxy)
                Facade.RemoveProxy(proxy.ProxyName);
        }

        // Made only if missing; as no table lists it, a later login keeps the same object.
        if (FindProxy<NetProxy>() == null)
            Facade.RegisterProxy(new NetProxy());
        foreach (var type in ProxyTable.Registered)
            Facade.RegisterProxy((GameProxy)Activator.CreateInstance(type)!);
        // A loop of its own, so that an Init can look up any registered proxy, whatever its place.
        foreach (var type in ProxyTable.Initialised)
            Facade.RetrieveProxy(type)?.Init();
        PosHelper.Init();
        TipRemindProxy.Init();
    }

    private static void ResetGlobalMediators()
    {
        GlobalBehaviourManger.Instance.RemoveAllGlobalMediator();
        foreach (var entry in GlobalMediatorTable.Entries)
            Add(entry);
        if (!GameSettings.Current.DeveloperMode)
            return;

        Add(GlobalMediatorTable.MessageRecorder);
        // Read at each reset, so a changed preference counts from the next login on.
        if (Preferences.GetInt("TroopLineRecord") == 1)
            Add(GlobalMediatorTable.TroopLineRecorder);
    }

    private static void Add(GlobalMediatorTable.Entry entry) =>
        GlobalBehaviourManger.Instance.AddGlobalMeditor((GameMediator)Activator.CreateInstance(entry.Class)!, entry.Ticked);
}
