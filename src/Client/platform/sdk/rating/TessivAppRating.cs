namespace Client;

/// <summary>How the game may ask for a rating: not at all, with its own window, or by handing over to the store.</summary>
public enum TessivAppRatingMode
{
    Disable,
    Standard,
    Minimized,
}

/// <summary>Asks the SDK whether and how this player may be asked for a rating.</summary>
public sealed class TessivAppRating(ISdkObject? handle) : TessivObject(handle)
{
    private const string Package = "com.tessiv.sdk.apprating";

    /// <summary>One of the callbacks is called.</summary>
    public void requestReview(
        Action<TessivAppRatingStatus>? onDisabled,
        Action<TessivException>? onError,
        Action<TessivMinimizedAppRating>? onMinimized,
        Action<TessivStarndardAppRating>? onStandard) =>
        mObject.Call("requestReview", new TessivRequestReviewListener(onDisabled, onError, onMinimized, onStandard));

    internal sealed class TessivAppRatingResultListener(Delegate? callback)
        : SdkListener($"{Package}.TessivAppRatingResultListener", ("onComplete", callback));

    internal sealed class TessivFeedbackResultListener(Delegate? callback)
        : SdkListener($"{Package}.TessivFeedbackResultListener", ("onComplete", callback));

    internal sealed class TessivFeedbackWebPageURLResultListener(Delegate? callback)
        : SdkListener($"{Package}.TessivFeedbackWebPageURLResultListener", ("onResult", callback));

    private sealed class TessivRequestReviewListener(Delegate? onDisabled, Delegate? onError, Delegate? onMinimized, Delegate? onStandard)
        : SdkListener(
            $"{Package}.TessivAppRating$TessivRequestReviewListener",
            ("onDisabled", onDisabled),
            ("onError", onError),
            ("onMinimizedModeEnabled", onMinimized),
            ("onStarndardModeEnabled", onStandard));
}

/// <summary>Comes with the answer that rating is switched off.</summary>
public sealed class TessivAppRatingStatus(ISdkObject? handle) : TessivObject(handle)
{
    public TessivAppRatingMode getMode() => (TessivAppRatingMode)ObjectToEnum(CallObject("getMode"));
}

/// <summary>Takes the player straight to the store's rating.</summary>
public sealed class TessivMinimizedAppRating(ISdkObject? handle) : TessivObject(handle)
{
    public void goRating(Action<TessivException>? callback) =>
        mObject.Call("goRating", ActivityBridge.currentActivity, new TessivAppRating.TessivAppRatingResultListener(callback));
}
