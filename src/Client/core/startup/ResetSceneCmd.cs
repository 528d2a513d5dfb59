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
        foreach (var name in ProxyTable.Removed)
            Facade.RemoveProxy(name);

        if (!Facade.HasProxy(ProxyTable.Connection.Name))
            Register(ProxyTable.Connection);
        foreach (var entry in ProxyTable.Entries)
            Register(entry);

        foreach (var name in ProxyTable.Initialised)
            Facade.RetrieveProxy(name)?.Init();
        TipRemindProxy.Init();
    }

    private static void ResetGlobalMediators()
    {
        GlobalBehaviourManger.Instance.RemoveAllGlobalMediator();
        foreach (var entry in GlobalMediatorTable.Entries)
            Add(entry);
        if (Preferences.GetInt("TroopLineRecord") == 1)
            Add(GlobalMediatorTable.TroopLineRecorder);
    }

    private static void Register(ProxyTable.Entry entry)
    {
        if (entry.Factory != null)
            Facade.RegisterProxy(entry.Factory(entry.Name));
    }

    private static void Add(GlobalMediatorTable.Entry entry)
    {
        if (entry.Factory != null)
            GlobalBehaviourManger.Instance.AddGlobalMeditor(entry.Factory(), entry.Ticked);
    }
}
