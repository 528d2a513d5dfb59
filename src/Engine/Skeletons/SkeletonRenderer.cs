/*
 * Draws a skeleton in the world. The skeleton is made when first read, dropped by Initialize or a
 * change of Data, and advanced by ticks. Submit reads the quads afresh at each call, so unlike a
 * cached mesh it needs no version check.
 */
namespace Engine;

/// <summary>Shows a skeleton in the scene, in its object's x and y, at the scale of sprites.</summary>
public sealed class SkeletonRenderer : Renderer, ISkeletonView, ITicked
{
    private Skeleton? _skeleton;

    public SkeletonData? Data
    {
        get;
        set
        {
            field = value;
            Initialize();
        }
    }

    /// <summary>
    /// Setting this, or the starting values below, does not touch a skeleton that already exists;
    /// call Initialize afterwards to have it made anew.
    /// </summary>
    public string? InitialSkin { get; set; }

    public string? StartingAnimation { get; set; }

    public bool StartingLoop { get; set; } = true;

    public bool Freeze { get; set; }

    public Skeleton? Skeleton => _skeleton ??= Skeleton.CreateFor(this);

    public Color Color { get; set; } = Color.White;

    /// <summary>The figure is drawn once more with each of these, over its own material.</summary>
    public List<Material> ExtraMaterials { get; set; } = [];

    public float UnitsPerPixel => 1 / Sprite.PixelsPerUnit;

    public void Initialize() => _skeleton = null;

    void ITicked.Tick()
    {
        if (!Freeze)
            Skeleton?.Advance(Time.Delta);
    }

    protected internal override void Submit(DrawList list)
    {
        if (Skeleton is not { } skeleton)
            return;

        Submit(list, skeleton, SharedMaterial);
        foreach (var material in ExtraMaterials)
            Submit(list, skeleton, material);
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Ticker.Animations.Add(this);
    }

    private void Submit(DrawList list, Skeleton skeleton, Material material)
    {
        // Vectors are multiplied from the left, so the pixel scale must come first and the
        // object's own transform second.
        var pixelsToWorld = Matrix4x4.CreateScale(UnitsPerPixel) * Object.LocalToWorld;
        for (var slot = 0; slot < skeleton.SlotCount; slot++)
        {
            if (!skeleton.TryGetQuad(slot, out var quad))
                continue;

            // The slot decides the blending even under an extra material, so an additive slot
            // stays additive in each of the repeated draws.
            var state = StateFor(quad.Sprite.Texture) with { Material = material, Blend = quad.Additive ? BlendMode.Additive : null };
            quad.Write(list.AddQuads(state, 1), pixelsToWorld, Color);
        }
    }
}
