namespace Client;

/// <summary>What commands, proxies and mediators share: they send through the one facade.</summary>
public abstract class Notifier
{
    protected static AppFacade Facade => AppFacade.GetInstance();

    public virtual void SendNotification(string notificationName, object? body = null, string? type = null) =>
        Facade.SendNotification(notificationName, body, type);
}
