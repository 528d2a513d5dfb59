/*
 * Pulses the fog tiles of one block, either as mask density in UpdateHighLevel, which also
 * advances the pulse, or as a plain tile colour in UpdateLowLevel. Both skip tiles whose fog is
 * gone.
 */
namespace Client;

/// <summary>A block of fog that pulses. The pulse counts frames.</summary>
internal sealed class FadeGroup(FogBlock block, int type)
{
    private const int Steps = 19;
    private const float DensityPerStep = 0.0064f;

    private static readonly Color s_exploreSelected = Color.FromBytes(188, 244, 255);

    private int m_frame;

    public FogBlock Block => block;

    public int Type => type;

    private bool IsExplored => type == FogOfWar.FADE_TYPE_EXPLORE;

    public void UpdateHighLevel(FogMasks masks)
    {
        m_frame = (m_frame + 1) % (2 * Steps);
        // Folds the frame into a rise and fall: 0 gives 0, 19 gives 19, 37 gives 1. The density
        // thus adds at most 19 * 0.0064 = 0.1216.
        var step = Steps - Math.Abs(Steps - m_frame);
        foreach (var (x, y) in block)
        {
            if (FogOfWar.HasFogAt(x, y))
                masks.SetPixel(x, y, FogMasks.MaskHas + (step * DensityPerStep), IsExplored ? step : 0);
        }
    }

    public void UpdateLowLevel(float brightness)
    {
        foreach (var (x, y) in block)
        {
            if (FogOfWar.HasFogAt(x, y))
                FogOfWar.SetFogTileColor(x, y, IsExplored ? s_exploreSelected : Color.White, brightness);
        }
    }
}
