/*
 * Hands notifications and updates to delegates, doing nothing where none was given, and counts
 * InitData and OnRemove calls, so that a test can follow the mediator through being registered and
 * removed.
 */
namespace Client.Tests;

/// <summary>A mediator whose behaviour a test gives as delegates.</summary>
public sealed class TestMediator(string name, Action<Notification>? handle = null, params string[] interests) : GameMediator(name)
{
    public Action? OnUpdate { get; init; }

    public int Registrations { get; private set; }

    public int Removals { get; private set; }

    public override string[] ListNotificationInterests() => interests;

    public override void HandleNotification(Notification notification) => handle?.Invoke(notification);

    public override void Update() => OnUpdate?.Invoke();

    public override void OnRemove() => Removals++;

    protected override void InitData() => Registrations++;
}
