using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Shows how far a builder has got.</summary>
public static class BuildingProgress
{
    /// <summary>Keeps the bar and the label at the server's clock, in place of what they followed before.</summary>
    public static void Follow(this BuildWorkInfo work, Slider bar, Text time, Action done) => time.CountDownTo(work.EndTime, done, left =>
    {
        var duration = Math.Max(1, work.FirstEndTime - work.StartTime);
        bar.Value = (duration - left) / (float)duration;
        return ClientUtils.FormatCountDown(int.CreateSaturating(left));
    });
}
