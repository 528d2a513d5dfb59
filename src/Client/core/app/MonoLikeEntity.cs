namespace Client;

/// <summary>The hooks of a component, for a plain object whose owner calls them.</summary>
public interface IMonoLike
{
    void OnEnable();

    void Start();

    void Update();

    void LateUpdate();

    void FixedUpdate();

    void OnDisable();

    void OnDestroy();
}

/// <summary>A base for such objects, with every hook empty.</summary>
public abstract class MonoLikeEntity : IMonoLike
{
    public bool enable = true;
    public bool needUpdate;
    public SceneObject? transform;

    public virtual void OnEnable() { }

    public virtual void Start() { }

    public virtual void Update() { }

    public virtual void LateUpdate() { }

    public virtual void FixedUpdate() { }

    public virtual void OnDisable() { }

    public virtual void OnDestroy() { }
}
