namespace Client;

/// <summary>Gives the platform's message boxes and toasts the game's own look.</summary>
public static class PlatformMessages
{
    // Somebody waits for the answer of each box, so the back key must not take it away unanswered.
    public static void Install()
    {
        TessivSDKUtils.shareInstance().ReplaceShowMsgBox1((message, title, confirm, cancel, answer) => Alert.CreateAlert(message, title)
            .SetRightButton(() => answer?.Invoke(true), confirm)
            .SetLeftButton(() => answer?.Invoke(false), cancel)
            .CanAndroidBack(false)
            .Show());
        TessivSDKUtils.shareInstance().ReplaceShowMsgBox2((message, title, button, answer) => Alert.CreateAlert(message, title)
            .SetRightButton(() => answer?.Invoke(true), button)
            .CanAndroidBack(false)
            .Show());
        TessivSDKUtils.ReplaceShowToast(message => Tip.CreateTip(message).Show());
    }
}
