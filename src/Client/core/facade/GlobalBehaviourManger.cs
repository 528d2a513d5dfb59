namespace Client;

/// <summary>Hosts the global mediators: those that live for a whole login, independent of any window.</summary>
public sealed class GlobalBehaviourManger : TSingleton<GlobalBehaviourManger>
{
    private readonly GlobalBehaviour m_behaviourBinder = new SceneObject("GlobalBehaviour").Add<GlobalBehaviour>();
    private readonly OrderedDictionary<string, GameMediator> m_mediatorDic = [];

    /// <param name="needUpdate">Whether its <see cref="GameMediator.Update"/> and late update run in every frame.</param>
    public T AddGlobalMeditor<T>(bool needUpdate = false) where T : GameMediator, new() => AddGlobalMeditor(new T(), needUpdate);

    /// <exception cref="InvalidOperationException">A mediator of that name is already held.</exception>
    public T AddGlobalMeditor<T>(T mediator, bool needUpdate) where T : GameMediator
    {
        if (!m_mediatorDic.TryAdd(mediator.MediatorName, mediator))
        {
            var message = $"Can not add same meditor {mediator.MediatorName}";
            Log.Error(message);
            throw new InvalidOperationException(message);
        }

        if (needUpdate)
        {
            m_behaviourBinder.OnUpdateAction += mediator.Update;
            m_behaviourBinder.OnLateUpdateAction += mediator.LateUpdate;
        }

        AppFacade.GetInstance().RegisterMediator(mediator);
        return mediator;
    }

    public GameMediator? GetGlobalMediator(string mediatorName) =>
        m_mediatorDic.TryGetValue(mediatorName, out var mediator) ? mediator : null;

    public void RemoveGlobalMediator(string mediatorName)
    {
        if (GetGlobalMediator(mediatorName) is not { } mediator)
            return;

        m_behaviourBinder.OnUpdateAction -= mediator.Update;
        m_behaviourBinder.OnLateUpdateAction -= mediator.LateUpdate;

        // One that fails must not stop a reload half-way, before an empty screen.
        Guard.Run(() => AppFacade.GetInstance().RemoveMediator(mediatorName));
        m_mediatorDic.Remove(mediatorName);
    }

    /// <summary>Removes them in the order in which they were added.</summary>
    public void RemoveAllGlobalMediator()
    {
        foreach (var name in m_mediatorDic.Keys.ToArray())
            RemoveGlobalMediator(name);
    }

    /// <summary>Ends the ticking. The mediators are not told: the facade goes right after the singletons.</summary>
    public override void Destroy()
    {
        base.Destroy();
        m_behaviourBinder.Object.Destroy();
    }
}
