using Google.Protobuf;

namespace Client;

/// <summary>Handles notifications for one window or, as a global mediator, for a whole login.</summary>
public abstract class GameMediator : Notifier
{
    /// <summary>Set by a window mediator's constructor to be ticked by its view. Global mediators are ticked by their host.</summary>
    public bool IsOpenUpdate;

    private Dictionary<string, Action<Notification>>? m_handlers;

    /// <param name="mediatorName">The name of the class without one.</param>
    /// <param name="viewComponent">A window's object.</param>
    protected GameMediator(string? mediatorName = null, object? viewComponent = null) =>
        (MediatorName, ViewComponent) = (mediatorName ?? GetType().Name, viewComponent);

    public string MediatorName { get; }

    public object? ViewComponent { get; set; }

    private Dictionary<string, Action<Notification>> Handlers
    {
        get
        {
            if (m_handlers != null)
                return m_handlers;

            m_handlers = [];
            Listen();
            return m_handlers;
        }
    }

    /// <summary>The names that <see cref="Listen"/> declares. Asked once, at registration.</summary>
    public virtual string[] ListNotificationInterests() => [.. Handlers.Keys];

    public virtual void HandleNotification(Notification notification) =>
        Handlers.GetValueOrDefault(notification.Name)?.Invoke(notification);

    public virtual void OnRegister()
    {
        Log.Info($"OnRegister GameMediator: {MediatorName}");
        InitData();
        BindUIData();
        BindUIEvent();
    }

    public virtual void OnRemove() => Log.Info($"Remove GameMediator: {MediatorName}");

    public virtual void Update()
    {
    }

    public virtual void FixedUpdate()
    {
    }

    public virtual void LateUpdate()
    {
    }

    /// <summary>The window's opening animation has ended.</summary>
    public virtual void OpenAniEnd()
    {
    }

    /// <summary>The window is the top window again.</summary>
    public virtual void WinFocus()
    {
    }

    public virtual void WinClose()
    {
    }

    /// <summary>The back key was pressed on the window; true if the mediator has used it.</summary>
    public virtual bool onMenuBackCallback() => false;

    public virtual void CloseAniStart()
    {
    }

    public virtual void PrewarmComplete()
    {
    }

    /// <summary>Declares with <c>On</c> what the mediator hears. Two handlers of one name run in this order.</summary>
    protected virtual void Listen()
    {
    }

    protected virtual void InitData()
    {
    }

    protected virtual void BindUIData()
    {
    }

    protected virtual void BindUIEvent()
    {
    }

    /// <summary>A message of the server.</summary>
    protected void On<TMessage>(Action<TMessage> handler) where TMessage : IMessage =>
        OnRaw(typeof(TMessage).Name, message => handler(message.BodyAs<TMessage>()));

    /// <summary>A notification with its body.</summary>
    protected void On<TBody>(Note<TBody> name, Action<TBody> handler) => OnRaw(name, notification => handler(name.BodyOf(notification)));

    /// <summary>A notification whose body does not matter.</summary>
    protected void On(string name, Action handler) => OnRaw(name, _ => handler());

    protected void On(ReadOnlySpan<string> names, Action handler)
    {
        foreach (var name in names)
            On(name, handler);
    }

    /// <summary>A notification that comes with different bodies, with none, or with a type.</summary>
    protected void OnRaw(string name, Action<Notification> handler) => Handlers[name] = Handlers.GetValueOrDefault(name) + handler;
}
