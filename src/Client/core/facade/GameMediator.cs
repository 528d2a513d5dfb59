namespace Client;

/// <summary>Handles notifications for one window or, as a global mediator, for a whole login.</summary>
public abstract class GameMediator(string? mediatorName = null, object? viewComponent = null) : Notifier
{
    public const string DefaultName = "Mediator";

    /// <summary>Set by a window mediator's constructor to be ticked by its view. Global mediators are ticked by their host.</summary>
    public bool IsOpenUpdate;

    public string MediatorName { get; protected set; } = mediatorName ?? DefaultName;

    public object? ViewComponent { get; set; } = viewComponent;

    /// <summary>The names of the notifications to handle. Asked once, at registration.</summary>
    public virtual string[] ListNotificationInterests() => [];

    public virtual void HandleNotification(Notification notification)
    {
    }

    public virtual void OnRegister()
    {
        CoreUtils.logService?.Info("OnRegister GameMediator: {0}", MediatorName);
        InitData();
        BindUIData();
        BindUIEvent();
    }

    public virtual void OnRemove() => CoreUtils.logService?.Info("Remove GameMediator: {0}", MediatorName);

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

    protected abstract void InitData();

    protected abstract void BindUIData();

    protected abstract void BindUIEvent();
}
