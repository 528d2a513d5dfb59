/*
 * Turns a skeleton into UI geometry. The skeleton is made when first read and dropped by
 * Initialize, which a change of Data also calls. A tick advances it and marks the mesh dirty once
 * its Version differs from the one last built; BuildMesh then writes a quad for each slot that has
 * one.
 */
namespace Engine.UI;

/// <summary>Shows a skeleton as a widget, with its origin on the rectangle's pivot and a canvas unit for each pixel.</summary>
public sealed class SkeletonGraphic : Graphic, ISkeletonView, ITicked
{
    private Skeleton? _skeleton;
    private int _builtVersion;

    public SkeletonData? Data
    {
        get;
        set
        {
            field = value;
            Initialize();
        }
    }

    public string? InitialSkin { get; set; }

    public string? StartingAnimation { get; set; }

    public bool StartingLoop { get; set; } = true;

    public bool Freeze { get; set; }

    public Skeleton? Skeleton => _skeleton ??= Skeleton.CreateFor(this);

    float ISkeletonView.UnitsPerPixel => 1;

    public void Initialize()
    {
        _skeleton = null;
        SetMeshDirty();
    }

    void ITicked.Tick()
    {
        // Freeze stops only the clock. The version check below still runs, so a change made by
        // other means can reach the mesh.
        if (!Freeze)
            Skeleton?.Advance(Time.Delta);
        if (Skeleton is { } skeleton && skeleton.Version != _builtVersion)
            SetMeshDirty();
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Ticker.Animations.Add(this);
    }

    protected override void BuildMesh(GraphicMesh mesh)
    {
        if (Skeleton is not { } skeleton)
            return;

        _builtVersion = skeleton.Version;
        Span<Vertex> corners = stackalloc Vertex[4];
        (Texture?, bool) section = default;
        for (var slot = 0; slot < skeleton.SlotCount; slot++)
        {
            if (!skeleton.TryGetQuad(slot, out var quad))
                continue;

            // Slots keep their order, so a section ends as soon as texture or blending changes:
            // textures A, A, B give two sections, A, B, A three.
            if (section != (quad.Sprite.Texture, quad.Additive))
                mesh.BeginSection(quad.Sprite.Texture, quad.Additive ? Material.Additive : null);
            section = (quad.Sprite.Texture, quad.Additive);
            quad.Write(corners, Matrix4x4.Identity, Color);
            mesh.AddQuad(corners);
        }
    }
}
