using Engine.UI;

namespace Engine;

/// <summary>
/// Draws developer controls above all windows, in immediate mode: <see cref="OnGui"/> describes them anew in every pass and gets the
/// player's input back from the same calls. A frame has one pass, and a second when the first has delivered input.
/// </summary>
public abstract class DebugPanel : Component
{
    private const int CameraOrder = 1000;

    /// <summary>Far from the other canvases, so that their cameras do not see this one.</summary>
    private static readonly Vector3 s_place = new(0, -1000, 0);

    private static Canvas? s_canvas;

    private DebugGui? _gui;

    protected abstract void OnGui(DebugGui gui);

    protected internal override void OnLateUpdate()
    {
        if (s_canvas.IsMissing())
            s_canvas = CreateCanvas();
        s_canvas.ReferenceSize = Screen.Size;
        if (_gui == null || _gui.Root.IsMissing())
            _gui = new DebugGui(s_canvas.Object);

        var gui = _gui;
        for (var pass = 0; pass < 2 && IsRunning; pass++)
        {
            gui.BeginPass();

            // Guarded here, because a pass that did not end would deliver its click again in every frame.
            Guard.Run(static both => both.Panel.OnGui(both.Gui), (Panel: this, Gui: gui));
            if (!gui.EndPass())
                break;
        }
    }

    protected override void OnRunningChanged()
    {
        if (IsRunning)
            return;
        _gui?.Root.Destroy();
        _gui = null;
    }

    private static Canvas CreateCanvas()
    {
        var canvas = Canvas.CreateOnScreen("DebugOverlay");
        canvas.Object.Persistent = true;
        canvas.Object.Position = s_place;
        canvas.Camera!.Order = CameraOrder;
        return canvas;
    }
}
