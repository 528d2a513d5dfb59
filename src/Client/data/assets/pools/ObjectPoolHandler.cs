namespace Client;

/// <summary>Makes its object the parent of all idle objects. The pools end with it.</summary>
public sealed class ObjectPoolHandler : Component
{
    protected override void OnCreate() => ObjectPoolMgr.GetInstance().m_handler = Object;

    protected override void OnDestroy() => ObjectPoolMgr.GetInstance().ClearAllPool();
}
