namespace Client;

/// <summary>Keeps one object over another on the ground, and tells when a condition on its own object changes.</summary>
public sealed class Flow3DPos : ObjectPoolItemLogic
{
    /// <summary>The target follows this object, not the other way round.</summary>
    public bool invert = true;

    public SceneObject? m_target;
    public Func<SceneObject, bool>? m_triggerCondition;

    /// <summary>Without a condition it is raised in every frame.</summary>
    public Action<SceneObject, bool>? m_triggerEvent;

    private bool m_lastTriggerResult;

    public void CheckTrigger()
    {
        if (m_triggerCondition == null)
            m_triggerEvent?.Invoke(Object, true);
        else if (m_triggerEvent != null && m_triggerCondition(Object) != m_lastTriggerResult)
            m_triggerEvent(Object, m_lastTriggerResult = !m_lastTriggerResult);
    }

    protected override void OnUpdate()
    {
        if (m_target.IsMissing())
            return;

        var (leader, follower) = invert ? (Object, m_target) : (m_target, Object);
        follower.Position = leader.Position with { Y = follower.Position.Y };
        CheckTrigger();
    }

    protected override void OnAddObjectItemAction()
    {
        AddAction(ObjectPoolItemActionType.Spwan, () => Enabled = true);
        AddAction(ObjectPoolItemActionType.DeSpwan, () => (m_target, m_lastTriggerResult, Enabled) = (null, false, false));
    }
}
