namespace Client;

/// <summary>The moments in a pooled object's life at which actions run.</summary>
public enum ObjectPoolItemActionType
{
    Spwan = 0,
    DeSpwan = 1,

    /// <summary>After the callback of whoever asked for the object.</summary>
    Complete = 2,
}

/// <summary>Marks a template as pooled, and runs the actions that reset its objects when they go out and come back.</summary>
public class ObjectPoolItem : Component
{
    /// <summary>Whether an idle object moves under the pool root, or stays with its parent.</summary>
    public bool NeedChangeTransformParent = true;

    private Action? m_completeAction;
    private Action? m_spwanAction;
    private Action? m_deSpwanAction;
    private Vector3 m_org_scale = Vector3.One;

    [Copied]
    private int m_max_spawn_number = ObjectPoolMgr.m_default_max_spawn_number;

    [Copied]
    private string? m_pool_name;

    /// <summary>True while the object is out.</summary>
    [NotCopied]
    public bool IsPoolItemActive { get; set; } = true;

    /// <summary>No pool has a limit; the number is only kept.</summary>
    public int maxSpawnNumber { get => m_max_spawn_number; set => m_max_spawn_number = value; }

    public string? poolName { get => m_pool_name; set => m_pool_name = value; }

    /// <summary>Gives the object back to its pool, deactivated or only with its animators off.</summary>
    public virtual void Disable(bool resetActive)
    {
        if (string.IsNullOrEmpty(poolName))
            Log.Error($"{Object.Name} poolName is null,please check");
        else
            ObjectPoolMgr.GetInstance().GetPool(poolName).DeSpawn(Object, this, resetActive);
    }

    public virtual void OnObjectSpawn()
    {
        IsPoolItemActive = true;
        InvokeAction(ObjectPoolItemActionType.Spwan);
    }

    public virtual void SetAniamtorsEnable(bool enable)
    {
    }

    public virtual void OnObjectDespawn()
    {
        IsPoolItemActive = false;
        Object.LocalScale = m_org_scale;
        InvokeAction(ObjectPoolItemActionType.DeSpwan);
    }

    public void AddAction(ObjectPoolItemActionType type, Action action)
    {
        if (Enum.IsDefined(type))
            Actions(type) += action;
    }

    public void RemoveAction(ObjectPoolItemActionType type, Action action)
    {
        if (Enum.IsDefined(type))
            Actions(type) -= action;
    }

    /// <summary>An action that throws is logged: the object must still reach its pool or its requester.</summary>
    public void InvokeAction(ObjectPoolItemActionType type)
    {
        if (Enum.IsDefined(type))
            Guard.Each(Actions(type));
    }

    protected override void OnCreate() => m_org_scale = Object.WorldScale;

    private ref Action? Actions(ObjectPoolItemActionType type)
    {
        if (type == ObjectPoolItemActionType.Complete)
            return ref m_completeAction;

        return ref type == ObjectPoolItemActionType.Spwan ? ref m_spwanAction : ref m_deSpwanAction;
    }
}
