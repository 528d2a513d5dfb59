namespace Client;

/// <summary>A handler that is made anew for each notification of its name, and so keeps no state.</summary>
public abstract class GameCmd : Notifier
{
    public abstract void Execute(Notification notification);
}
