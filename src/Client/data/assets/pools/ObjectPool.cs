using System.Runtime.CompilerServices;

namespace Client;

/// <summary>The idle objects of one template. The one that came back last goes out first.</summary>
public sealed class ObjectPool(string name)
{
    private readonly Stack<ObjectPoolItem> m_pool = new();
    private string m_poolObjName = name;
    private double m_last_despawn_time = float.MaxValue;
    private bool m_isDontClear;
    private bool m_forceFill;
    private int m_waitingForTemplate;

    /// <summary>In real seconds; the largest number while nothing has come back since the last spawn.</summary>
    public double lastDespawnTime
    {
        get => m_last_despawn_time;
        set => m_last_despawn_time = value;
    }

    public int avaliableCount => m_pool.Count;

    public void Spawn(string ResourceName, Action<SceneObject>? action)
    {
        if (m_poolObjName.Length == 0)
            m_poolObjName = ResourceName;

        Spawn(action);
    }

    /// <summary>Hands out an idle object inside the call, or a new one when the template has loaded.</summary>
    public void Spawn(Action<SceneObject>? action)
    {
        lastDespawnTime = float.MaxValue;

        // Nobody overtakes a request that waits for the template.
        while (!m_forceFill && m_waitingForTemplate == 0 && m_pool.TryPop(out var item))
        {
            if (item.IsDestroyed)
                continue;

            var idle = item.Object;
            idle.Unpark(idle.Parent);
            if (idle.Active)
                item.SetAniamtorsEnable(true);
            else
                idle.SetActive(true);

            HandOut(item, action);
            return;
        }

        m_waitingForTemplate++;
        CoreUtils.assetService.LoadAssetAsync<SceneObject>(m_poolObjName, template => Make(template, action), null);
    }

    public void DeSpawn(SceneObject obj, ObjectPoolItem item, bool resetActive)
    {
        lastDespawnTime = Time.RealNow;
        if (!item.IsPoolItemActive || obj.IsDestroyed)
            return;
        if (item.poolName != m_poolObjName)
        {
            Log.Error($"{obj.Name} ({RuntimeHelpers.GetHashCode(obj)}) cannot go into the pool {m_poolObjName}: "
                + $"it belongs to {item.poolName}");
            return;
        }

        // The hooks that run from here on may give the object back again.
        item.IsPoolItemActive = false;
        if (resetActive)
            obj.SetActive(false);
        else
            item.SetAniamtorsEnable(false);

        if (item.NeedChangeTransformParent)
            obj.SetParent(ObjectPoolMgr.GetInstance().m_handler.OrNull(), keepWorld: true);

        item.OnObjectDespawn();
        obj.Park(obj.Parent);
        m_pool.Push(item);
    }

    public void Clear()
    {
        while (m_pool.TryPop(out var item))
            item.Object.Destroy();
    }

    public void TryClean()
    {
        if (m_isDontClear || Time.RealNow - lastDespawnTime < ObjectPoolMgr.m_clean_pool_time)
            return;

        Clear();
        lastDespawnTime = Time.RealNow;
    }

    public void SetDontClear(bool dontClear) => m_isDontClear = dontClear;

    /// <summary>While set, every spawn makes a new object.</summary>
    public void SetForceFill(bool forceFill) => m_forceFill = forceFill;

    private static void HandOut(ObjectPoolItem item, Action<SceneObject>? action)
    {
        item.OnObjectSpawn();
        action?.Invoke(item.Object);
        item.InvokeAction(ObjectPoolItemActionType.Complete);
    }

    private void Make(IAsset record, Action<SceneObject>? action)
    {
        m_waitingForTemplate--;
        if (record.asset() is not SceneObject template)
        {
            action?.Invoke(Assets.CreateMissing(m_poolObjName));
            return;
        }

        var copy = template.Copy();
        record.Attack(copy);
        if (copy.Get<ObjectPoolItem>() is { } item)
        {
            item.poolName = m_poolObjName;
            HandOut(item, action);
            return;
        }

        Log.Error(m_poolObjName + " not ObjectPoolItem");
        action?.Invoke(copy);
    }
}
