namespace Client;

/// <summary>
/// The fields of a frame-rate display, and the fingerprint of the map's mask. <see cref="FrameRateMonitor"/> is the one that draws.
/// </summary>
public sealed class FpsScript : Component
{
    private const string MaskFile = "Art/MapData/tile_mask.txt";

    public float UpdateInterval = 0.5f;
    public float LastInterval;
    public int Frames;
    public float Fps;

    /// <summary>Empty without the file.</summary>
    public string MaskMD5 = "";

    public Rect DrawRect = new(0, 100, 100, 20);
    public DebugTextStyle guiStyle = DebugTextStyle.Default;

    protected override void OnStart()
    {
        (LastInterval, Frames) = ((float)Time.RealNow, 0);
        guiStyle = guiStyle with { FontSize = 15 };
        MaskMD5 = CoreUtils.GetFileMd5(Path.Combine(AppFolders.Content, MaskFile));
    }
}
