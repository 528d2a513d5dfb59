namespace Client;

/// <summary>Ticks the global mediators. A run works on the callbacks that it began with, and ends at the first that fails.</summary>
public sealed class GlobalBehaviour : Component
{
    public event Action? OnUpdateAction;

    public event Action? OnLateUpdateAction;

    protected override void OnUpdate() => Run(OnUpdateAction);

    protected override void OnLateUpdate() => Run(OnLateUpdateAction);

    private static void Run(Action? callbacks)
    {
        try
        {
            callbacks?.Invoke();
        }
        catch (Exception error)
        {
            CoreUtils.LogCaught(error);
        }
    }
}
