namespace Client;

/// <summary>A component of a pooled object that has something to do when the object goes out or comes back.</summary>
public abstract class ObjectPoolItemLogic : Component
{
    /// <summary>The nearest pool item at or above this object; null if the object is not pooled.</summary>
    protected ObjectPoolItem? m_objPoolItem;

    public void AddAction(ObjectPoolItemActionType type, Action action) => m_objPoolItem?.AddAction(type, action);

    public void RemoveAction(ObjectPoolItemActionType type, Action action) => m_objPoolItem?.RemoveAction(type, action);

    protected override void OnCreate()
    {
        m_objPoolItem = Object.GetInParents<ObjectPoolItem>();
        if (m_objPoolItem != null)
            OnAddObjectItemAction();
    }

    /// <summary>The place to add the actions.</summary>
    protected abstract void OnAddObjectItemAction();
}
