namespace Client;

/// <summary>The overlay that shows frame rate, draws and memory in the top right corner.</summary>
public sealed class FrameRateMonitor : DebugPanel
{
    private const float Width = 290;

    private string m_text = "";

    // Figures that changed in every frame could not be read.
    protected override void OnStart() => Repeat(Measure, delay: 0, interval: 0.5);

    protected override void OnGui(DebugGui gui) => gui.Label(new Rect(Screen.Width - Width, 4, Width, 28), m_text);

    private void Measure() => m_text = $"{Time.FrameRate:0} fps   {FrameRenderer.DrawCount} draws   {GC.GetTotalMemory(false) >> 20} MB";
}
