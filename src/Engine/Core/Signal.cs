namespace Engine;

/// <summary>
/// The listeners of a control. They run in the order added, over a snapshot; one that throws is logged and the next runs.
/// Adding twice calls twice, and removing takes the last equal entry.
/// </summary>
public abstract class SignalBase<TListener> where TListener : Delegate
{
    private protected TListener? Listeners { get; private set; }

    public bool HasListeners => Listeners != null;

    public void AddListener(TListener? listener) => Listeners = (TListener?)Delegate.Combine(Listeners, listener);

    public void RemoveListener(TListener? listener) => Listeners = (TListener?)Delegate.Remove(Listeners, listener);

    public void RemoveAllListeners() => Listeners = null;
}

/// <inheritdoc/>
public sealed class Signal : SignalBase<Action>
{
    public void Invoke() => Guard.Each(Listeners);
}

/// <inheritdoc/>
public sealed class Signal<T> : SignalBase<Action<T>>
{
    public void Invoke(T value) => Guard.Each(Listeners, value);
}
