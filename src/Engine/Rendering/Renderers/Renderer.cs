namespace Engine;

/// <summary>A drawable with a material, and with values of its own laid over that.</summary>
public abstract class Renderer : Drawable
{
    // Under this name copies take the field itself and never call the getter that makes a material of its own.
    [Copied]
    private Material? _material;
    private bool _ownsMaterial;

    [Copied]
    private PropertyBlock? _block;
    private PropertyBlock? _sharedBlock;

    /// <summary>The material as it was given. Changing it changes everything that is drawn with it.</summary>
    public Material SharedMaterial
    {
        get => _material ?? DefaultMaterial;
        set => (_material, _ownsMaterial) = (value, _ownsMaterial && value == _material);
    }

    /// <summary>
    /// Its own copy of the material, made when first read. It then shares its draw with no other: prefer a property block.
    /// </summary>
    [NotCopied]
    public Material Material
    {
        get
        {
            if (!_ownsMaterial)
                (_material, _ownsMaterial) = (new Material(SharedMaterial), true);
            return SharedMaterial;
        }
        set => SharedMaterial = value;
    }

    /// <summary>The box around what it draws, in the world.</summary>
    public virtual Bounds Bounds => new(Object.Position, Vector3.Zero);

    /// <summary>Its own values, to be changed in place.</summary>
    public PropertyBlock Properties
    {
        get
        {
            _block ??= new PropertyBlock();
            if (_sharedBlock != null)
                _block.CopyFrom(_sharedBlock);
            _sharedBlock = null;
            return _block;
        }
    }

    /// <summary>What it is drawn with until it is given a material.</summary>
    protected virtual Material DefaultMaterial => Material.Default;

    /// <summary>Its own values, or null if it has none.</summary>
    protected PropertyBlock? PropertiesInUse => _sharedBlock ?? (_block is { IsEmpty: false } ? _block : null);

    /// <summary>
    /// Uses that very block in place of its own values, until <see cref="Properties"/> makes a copy. Thousands that share one are quicker
    /// to join into draws than thousands with equal ones.
    /// </summary>
    public void ShareProperties(PropertyBlock block) => _sharedBlock = block;

    /// <summary>The state for drawing with its material and its own values.</summary>
    protected DrawState StateFor(Texture? texture) => new(texture, SharedMaterial) { Properties = PropertiesInUse };
}
