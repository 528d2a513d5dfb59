namespace Engine.UI;

/// <summary>Base of the components whose settings, and whose coming and going, change a layout.</summary>
public abstract class LayoutComponent : UIComponent
{
    public void SetLayoutDirty() => LayoutPass.MarkDirty(AttachedRect);

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        SetLayoutDirty();
    }

    protected void SetLayoutValue<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            SetLayoutDirty();
    }
}
