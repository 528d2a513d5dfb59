using Google.Protobuf;

namespace Client;

/// <summary>The one facade through which all game logic talks, to itself and to the server. Main thread only.</summary>
public sealed class AppFacade : Facade
{
    public const string STARTUP = "AppFacade.StartUp";

    private static AppFacade? s_instance;

    private readonly Dictionary<ViewBinder, GameMediator> m_viewMap = [];
    private readonly Dictionary<string, GameMediator> m_globalMap = [];

    /// <summary>Takes what would be sent, while that is only composed.</summary>
    private List<IMessage>? m_composed;

    static AppFacade() => GameLoop.Resetting += Destroy;

    private AppFacade() => InitializeController();

    /// <summary>By the view of a window that has gone: what it has left under way.</summary>
    public Dictionary<Type, RequestLock> LeftOrders { get; } = [];

    private NetProxy Connection =>
        RetrieveProxy<NetProxy>() ?? throw new InvalidOperationException($"\"{NetProxy.ProxyNAME}\" is not registered.");

    public static AppFacade GetInstance() => s_instance ??= new AppFacade();

    /// <summary>Drops the facade with all that is registered; nobody is told.</summary>
    public static void Destroy() => s_instance = null;

    public void StartUp() => SendNotification(STARTUP);

    /// <summary>A mediator whose view component is a window's object leaves again through <see cref="RemoveView"/>.</summary>
    public override void RegisterMediator(GameMediator mediator)
    {
        var binder = mediator.ViewComponent as ViewBinder ?? (mediator.ViewComponent as SceneObject)?.Get<ViewBinder>();
        if (binder != null)
            m_viewMap[binder] = mediator;
        base.RegisterMediator(mediator);
    }

    /// <summary>Removes the view's own mediator, but not that of another view which holds the same name.</summary>
    public void RemoveView(ViewBinder? view)
    {
        if (view != null && m_viewMap.Remove(view, out var mediator) && RetrieveMediator(mediator.MediatorName) == mediator)
            RemoveMediator(mediator.MediatorName);
    }

    /// <summary>For a mediator that outlives reloads. Those of one login belong to <see cref="GlobalBehaviourManger"/>.</summary>
    public void RegisterGlobalMediator(GameMediator mediator)
    {
        m_globalMap.Add(mediator.MediatorName, mediator);
        base.RegisterMediator(mediator);
    }

    public void RemoveGlobalMediator(string mediatorName)
    {
        if (m_globalMap.Remove(mediatorName))
            RemoveMediator(mediatorName);
    }

    /// <summary>Reaches the command, the mediators and then the sub-views, all inside the call.</summary>
    public override void SendNotification(string notificationName, object? body = null, string? type = null)
    {
        var notification = new Notification(notificationName, body, type);
        NotifyObservers(notification);
        SubViewManager.Instance.NotifyObervers(notification);
    }

    /// <summary>Queues a request on the current connection.</summary>
    public void SendProtoBuf(IMessage obj)
    {
        if (m_composed != null)
            m_composed.Add(obj);
        else
            Connection.SendMessage(obj);
    }

    /// <summary>The requests that the action makes. The caller sends them.</summary>
    public List<IMessage> Compose(Action send)
    {
        var (outer, requests) = (m_composed, new List<IMessage>());
        m_composed = requests;
        try
        {
            send();
        }
        finally
        {
            m_composed = outer;
        }

        return requests;
    }

    /// <summary>Requests of the record schema are never sent, and so never answered.</summary>
    public void SendSproto(object obj) => RetrieveProxy<NetProxy>()?.SendSproto(obj);

    private void InitializeController()
    {
        foreach (var (type, notifications) in CommandTable.Entries)
        {
            foreach (var name in notifications)
                RegisterCommand(name, () => (GameCmd)Activator.CreateInstance(type)!);
        }
    }
}
