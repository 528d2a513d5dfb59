namespace Client;

/// <summary>A component whose latest created instance can be reached from anywhere.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    private static T? s_instance;

    /// <summary>Null while no such component exists.</summary>
    public static T? Instance => s_instance.OrNull();

    protected virtual void Init()
    {
    }

    protected virtual void Clear()
    {
    }

    protected sealed override void OnCreate()
    {
        s_instance = (T)this;
        Init();
    }

    protected sealed override void OnDestroy()
    {
        if (s_instance == this)
            s_instance = null;
        Clear();
    }
}
