namespace Client;

/// <summary>A component whose latest created instance can be reached from anywhere.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    private static T? m_Instance;

    /// <summary>Null while no such component exists.</summary>
    public static T? Instance => m_Instance.OrNull();

    protected virtual void Init()
    {
    }

    protected virtual void Clear()
    {
    }

    protected sealed override void OnCreate()
    {
        m_Instance = (T)this;
        Init();
    }

    protected sealed override void OnDestroy()
    {
        if (m_Instance == this)
            m_Instance = null;
        Clear();
    }
}
