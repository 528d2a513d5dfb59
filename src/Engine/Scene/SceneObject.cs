namespace Engine;

/// <summary>A named node of the scene tree with a place in space and the components that give it looks and behaviour.</summary>
public sealed partial class SceneObject : EngineObject
{
    /// <summary>Where parked objects stand.</summary>
    public static readonly Vector3 ParkingPlace = new(99999, 0, 0);

    private bool _activeSelf = true;
    private bool _dormant;
    private bool _parkedSelf;
    private int _spawnNumber;

    /// <summary>Makes an active object as the last child of a parent, on the parent's layer, or as a root of the scene.</summary>
    public SceneObject(string name, SceneObject? parent = null) : this(name, parent, dormant: false)
    {
    }

    private SceneObject(string name, SceneObject? parent, bool dormant)
    {
        Name = name;
        Layer = parent?.Layer ?? 0;
        _dormant = dormant;
        Link(parent);
        Settle();
        parent?.TellChildrenChanged();
    }

    /// <summary>Any text; siblings may share one.</summary>
    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>The render layer, 0 to 31: see <see cref="Layers"/>.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            foreach (var component in _components)
                (component as Drawable)?.OnLayerChanged();
        }
    }

    /// <summary>Whether this root survives the loading of a scene.</summary>
    public bool Persistent { get; set; }

    /// <summary>Marks the empty object that arrives in place of a template that failed to load.</summary>
    public bool IsMissingAsset { get; set; }

    /// <summary>The object's own flag.</summary>
    public bool Active
    {
        get => _activeSelf;
        set => SetActive(value);
    }

    /// <summary>The object and all its parents are active.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>It, or one of its parents, rests in a pool. It then counts as missing.</summary>
    public bool IsParked { get; private set; }

    /// <summary>How often it has ceased to be active; a routine ends when this changes.</summary>
    internal int Deactivations { get; private set; }

    internal override int SpawnNumber => _spawnNumber;

    internal override bool IsGone => IsDestroyed || IsParked;

    /// <summary>
    /// Makes the root of a tree that is not in the scene yet: no hook runs in it and no lookup finds it until <see cref="Wake"/>.
    /// Templates and copies are put together this way, and a loaded template stays so.
    /// </summary>
    public static SceneObject CreateDormant(string name) => new(name, null, dormant: true);

    /// <summary>Puts a dormant tree into the scene, with its local values, and runs its created and enabled hooks.</summary>
    public void Wake(SceneObject? parent = null)
    {
        if (!_dormant || IsDestroyed)
            return;
        Unlink();
        _dormant = false;
        Attach(parent, keepWorld: false);
    }

    public void SetActive(bool active)
    {
        if (_activeSelf == active)
            return;
        _activeSelf = active;
        if (IsDestroyed)
            return;
        Settle();
        Parent?.TellChildrenChanged();
    }

    /// <summary>
    /// Lays the object aside under a pool's root. It keeps its active flag and its fields but counts as missing, its parts too: its
    /// handles, timers and routines end, and nothing updates, draws or finds it.
    /// </summary>
    public void Park(SceneObject? poolRoot)
    {
        if (_parkedSelf || IsDestroyed)
            return;
        var oldParent = Unlink();
        _parkedSelf = true;
        Attach(poolRoot, keepWorld: false);
        Position = ParkingPlace;
        oldParent?.TellChildrenChanged();
    }

    /// <summary>Brings a parked object back as the last child of a parent, or as a root. The caller places it.</summary>
    public void Unpark(SceneObject? parent = null)
    {
        if (!_parkedSelf || IsDestroyed)
            return;
        Unlink();
        _parkedSelf = false;
        Attach(parent, keepWorld: false);
    }

    public override string ToString() => Path;

    internal override void MarkDestroyed()
    {
        var parent = Unlink();
        using var _ = PooledList.Rent(out List<Component> affected);
        MarkTreeDestroyed(affected);
        foreach (var component in affected)
            component.Refresh();
        parent?.TellChildrenChanged();
    }

    private protected override void Release()
    {
        foreach (var component in _components)
            component.Bury();
        foreach (var child in Children)
            child.Bury();
        foreach (var child in _parkedChildren?.ToArray() ?? [])
            child.Bury();
    }

    private void MarkTreeDestroyed(List<Component> affected)
    {
        IsDestroyed = true;
        foreach (var component in _components)
            component.MarkDestroyedWithObject();
        affected.AddRange(_components);
        foreach (var child in ChildSpan)
            child.MarkTreeDestroyed(affected);
        if (_parkedChildren == null)
            return;
        foreach (var child in _parkedChildren)
            child.MarkTreeDestroyed(affected);
    }

    /// <summary>
    /// Brings the inherited flags of the subtree up to date first, so that every hook meets a tree that is all of a piece.
    /// </summary>
    private void Settle()
    {
        using var _ = PooledList.Rent(out List<Component> affected);
        Inherit(affected);
        foreach (var component in affected)
            component.Create();
        foreach (var component in affected)
            component.RefreshRunning();
        foreach (var component in affected)
            component.RefreshEnabled();
    }

    private void Inherit(List<Component> affected)
    {
        var active = _activeSelf && !_dormant && (Parent?.ActiveInHierarchy ?? true);
        var parked = _parkedSelf || Parent is { IsParked: true };
        if (active == ActiveInHierarchy && parked == IsParked)
            return;

        if (ActiveInHierarchy && !active)
            Deactivations++;
        if (parked != IsParked)
            _spawnNumber++;
        ActiveInHierarchy = active;
        IsParked = parked;
        affected.AddRange(_components);
        foreach (var child in ChildSpan)
            child.Inherit(affected);
    }
}
