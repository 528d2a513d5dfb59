using Engine.UI;
using SprotoType;

namespace Client;

/// <summary>The time of the material that is being produced.</summary>
internal readonly record struct ProductionTime(long Cost, long Finish)
{
    public bool IsRunning => Cost >= 1 && Finish >= ServerNow;

    /// <summary>No more is ever left than one material can take.</summary>
    public static ProductionTime Of(QueueInfo queue) =>
        new(queue.finishTime - queue.beginTime, Math.Min(queue.finishTime, ServerNow + Data.Config.equipMaterialMakeTime));

    /// <summary>Shows the time, and counts it down for as long as the label exists or until its countdown is stopped.</summary>
    public void Run(Slider bar, Text label)
    {
        var (cost, finish) = IsRunning ? (Cost, Finish) : (0, ServerNow);
        label.CountDownTo(finish, format: left =>
        {
            bar.Value = cost == 0 ? 0 : (float)(cost - left) / cost;
            return ClientUtils.FormatCountDown((int)left);
        });
    }
}
