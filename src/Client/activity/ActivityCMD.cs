namespace Client;

/// <summary>Keeps the events' exchanges in step with the bag and with the day.</summary>
public sealed class ActivityCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        if (notification.Name == CmdConstant.ItemInfoChange)
            FindProxy<ActivityProxy>()?.UpdateExchangeActivity();
        else if (notification.Name == CmdConstant.SystemDayTimeChange)
            FindProxy<ActivityProxy>()?.FindExchangeActivity();
    }
}
