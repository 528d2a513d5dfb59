namespace Client;

/// <summary>A singleton of the game layer, which is destroyed with all others at shutdown.</summary>
public abstract class TSingleton
{
    public abstract void Destroy();
}

/// <summary>A singleton of the game layer that is made on first use. Main thread only.</summary>
public abstract class TSingleton<T> : TSingleton where T : TSingleton<T>, new()
{
    private static T? s_instance;

    public static T Instance => s_instance ??= Create();

    /// <summary>Forgets the instance, so that the next use makes a new one. Overrides call this first.</summary>
    public override void Destroy()
    {
        if (s_instance == this)
            s_instance = null;
    }

    /// <summary>Runs before the instance is stored, and so must not ask for <see cref="Instance"/>.</summary>
    protected virtual void Init()
    {
    }

    private static T Create()
    {
        var instance = new T();
        TSingletonSet.AddSingleton(instance);
        instance.Init();
        return instance;
    }
}
