namespace Client;

/// <summary>Lets a developers' tool that is no component draw a panel above all windows, for as long as this object lives.</summary>
public sealed class OnGuiHandler : DebugPanel
{
    public Action<DebugGui>? mOnGUIAction;

    public void BindEvent(Action<DebugGui>? action) => mOnGUIAction = action;

    protected override void OnGui(DebugGui gui) => mOnGUIAction?.Invoke(gui);
}
