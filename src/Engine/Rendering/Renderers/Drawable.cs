namespace Engine;

/// <summary>A component that gives geometry to each camera that sees its object's layer, for as long as it is running.</summary>
public abstract class Drawable : Sortable
{
    internal static RunningDrawables Running { get; } = new();

    /// <summary>The point whose depth orders it among things of the same layer, order and queue.</summary>
    protected internal virtual Vector3 SortPoint => Object.Position;

    /// <summary>Its place in <see cref="Running"/>.</summary>
    internal int Slot { get; set; }

    /// <summary>
    /// Adds its geometry for the list's camera. It runs after layout and before any GL call, and must not change the scene.
    /// </summary>
    protected internal abstract void Submit(DrawList list);

    internal virtual void OnLayerChanged() => Running.Update(this, Object);

    /// <summary>Overrides must call this.</summary>
    protected override void OnRunningChanged()
    {
        if (IsRunning)
            Running.Add(this);
        else
            Running.Remove(this);
    }
}
