namespace Engine.UI;

/// <summary>Base of everything that a canvas draws and that a pointer can hit. Its mesh is built only after a change.</summary>
public abstract class Graphic : UIComponent
{
    private bool _isQueued;

    public virtual Color Color { get; set => SetMeshValue(ref field, value); } = Color.White;

    /// <summary>Whether the pointer can hit it.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>A material in place of the default one, such as <see cref="Material.Grey"/>. Clips and masks hold for any.</summary>
    public Material? Material { get; set => SetDrawValue(ref field, value); }

    /// <summary>Multiplies the finished mesh's colours without a rebuild; controls show their states with it.</summary>
    public Color Tint { get; set => SetDrawValue(ref field, value); } = Color.White;

    public virtual Texture? MainTexture => null;

    public virtual Material? DefaultMaterial => null;

    /// <summary>The nearest canvas at or above it.</summary>
    public Canvas? Canvas => Canvas.Above(Object);

    /// <summary>The mesh as of the last rebuild, effects included.</summary>
    public GraphicMesh Mesh { get; } = new();

    /// <summary>Has <see cref="BuildMesh"/> called before the frame is drawn.</summary>
    public virtual void SetMeshDirty()
    {
        if (!IsRunning)
            return;
        if (!_isQueued)
            UIRebuilder.Queue(this);
        _isQueued = true;
    }

    /// <summary>Call it when the size that the graphic asks for has changed.</summary>
    public virtual void SetLayoutDirty()
    {
        if (IsRunning)
            LayoutPass.MarkDirty(RectTransform);
    }

    /// <summary>Call it when <see cref="MainTexture"/> or <see cref="DefaultMaterial"/> has changed.</summary>
    public void SetMaterialDirty()
    {
        if (IsRunning)
            RectTransform.DrawnBy?.SetDirty();
    }

    internal void RebuildMesh()
    {
        _isQueued = false;
        if (!IsRunning)
            return;
        UIStats.MeshRebuilds++;

        // A group in the canvas itself has it put together anew when it comes back, and one above it does not.
        if (CanvasGroup.AlphaAt(Object, Canvas?.Object) > 0)
            Canvas.SetDirtyAt(Object);
        Mesh.Clear();
        BuildMesh(Mesh);
        foreach (var component in Object.Components)
        {
            if (component is MeshEffect { Enabled: true } effect)
                effect.ModifyMesh(Mesh);
        }
    }

    /// <summary>Fills the emptied mesh. Unless overridden, with one quad over the rectangle.</summary>
    protected virtual void BuildMesh(GraphicMesh mesh)
    {
        var rect = RectTransform.Rect;
        mesh.AddQuad(rect.Min, rect.Max, Color, Vector2.Zero, Vector2.One);
    }

    /// <summary>The number of pixels for a canvas unit has changed.</summary>
    protected internal virtual void OnCanvasScaleChanged() => SetMeshDirty();

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        SetMeshDirty();
        LayoutPass.MarkDirty(AttachedRect);
        AttachedRect?.DrawnBy?.SetDirty();
    }

    protected internal override void OnRectResized() => SetMeshDirty();

    // What was built outside a canvas, or under another, may have been built for the wrong scale.
    protected internal override void OnAncestryChanged() => SetMeshDirty();

    protected void SetMeshValue<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            SetMeshDirty();
    }

    private void SetDrawValue<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            SetMaterialDirty();
    }
}
