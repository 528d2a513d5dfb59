namespace Client;

/// <summary>Asks the SDK whether and how the player may be asked for a rating, and asks in that way.</summary>
public sealed class AppRatingCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        if (notification.Name == CmdConstant.OpenAppRating)
            TessivSDK.shareInstance().getAppRating().requestReview(OnDisabled, OnError, onMinimizedModeEnabled, onStarndardModeEnabled);
    }

    private static void OnDisabled(TessivAppRatingStatus status) => Log.Info($"AppRatingStatus:{status.getMode()}");

    private static void OnError(TessivException error) => Log.Error(error.ToString());

    private static void onMinimizedModeEnabled(TessivMinimizedAppRating rating) => rating.goRating(null);

    private static void onStarndardModeEnabled(TessivStarndardAppRating rating) => CoreUtils.uiManager.ShowUI(UI.s_StarGuide, null, rating);
}
