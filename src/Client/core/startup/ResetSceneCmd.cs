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
        foreach (var className in ProxyTable.Removed)
        {
            if (Facade.RetrieveProxyOfClass(className) is { } proxy)
                Facade.RemoveProxy(proxy.ProxyName);
        }

        if (FindProxy<NetProxy>() == null)
            Facade.RegisterProxy(new NetProxy());
        foreach (var className in ProxyTable.Registered)
        {
            if (NamedClass.Factory<GameProxy>(className) is { } make)
                Facade.RegisterProxy(make());
        }

        foreach (var className in ProxyTable.Initialised)
            Facade.RetrieveProxyOfClass(className)?.Init();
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
        if (Preferences.GetInt("TroopLineRecord") == 1)
            Add(GlobalMediatorTable.TroopLineRecorder);
    }

    private static void Add(GlobalMediatorTable.Entry entry)
    {
        if (NamedClass.Factory<GameMediator>(entry.ClassName) is { } make)
            GlobalBehaviourManger.Instance.AddGlobalMeditor(make(), entry.Ticked);
    }
}
