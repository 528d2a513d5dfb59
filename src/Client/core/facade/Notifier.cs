namespace Client;

/// <summary>What commands, proxies and mediators share: the one facade.</summary>
public abstract class Notifier
{
    protected static AppFacade Facade => AppFacade.GetInstance();
}
