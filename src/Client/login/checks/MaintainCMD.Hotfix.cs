namespace Client;

// The hot-fix step of the chain. Nothing is downloaded: it passes on.
public sealed partial class MaintainCMD
{
    private void ExecuteHotfix(Notification notification)
    {
        if (notification.Name == CmdConstant.HotfixUpteCheck)
            SendNotification(CmdConstant.MaintainCheck);
    }
}
