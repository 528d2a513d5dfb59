namespace Client;

/// <summary>Opens the speed-up window for any queue.</summary>
public sealed class SpeedUpCMD : GameCmd
{
    public override void Execute(Notification notification) => UI.s_speedUp.Show(notification.Body);
}
