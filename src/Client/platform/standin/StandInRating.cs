namespace Client;

/// <summary>Rating is off unless the switches turn it on. There is no store, so a rating leads to the web site.</summary>
internal sealed class StandInRating(StandInSdk sdk) : ISdkObject
{
    public SdkConstant Mode => SdkConstant.Of(sdk.Switches.RatingMode);

    public void RequestReview(SdkListener listener)
    {
        var (error, rating) = sdk.Serve(SdkRequest.RequestReview, () => this);
        if (error != null)
            listener.Receive("onError", error);
        else if (rating == null || sdk.Switches.RatingMode == TessivAppRatingMode.Disable)
            listener.Receive("onDisabled", rating);
        else if (sdk.Switches.RatingMode == TessivAppRatingMode.Standard)
            listener.Receive("onStarndardModeEnabled", rating);
        else
            listener.Receive("onMinimizedModeEnabled", rating);
    }

    public void GoRating(ISdkObject? activity, SdkListener listener) => Like(activity, listener);

    public void Like(ISdkObject? activity, SdkListener listener) =>
        sdk.Acknowledge(SdkRequest.Rate, listener, "onComplete", () => Device.OpenUrl(StandInUrls.Page("rate")));

    public void GetFeedbackWebPageURL(SdkListener listener) => listener.Receive("onResult", StandInUrls.Page("feedback"));

    public void Feedback(SdkFeedback feedback, SdkListener listener) =>
        sdk.Acknowledge(SdkRequest.Rate, listener, "onComplete", () => sdk.Outside.Note("Feedback", feedback.Type, new()
        {
            ["score"] = feedback.Score,
            ["content"] = feedback.Content,
        }));
}
