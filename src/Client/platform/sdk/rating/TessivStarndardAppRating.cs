/*
 * Passes the player's answer in the game's rating window on to the SDK object that
 * TessivAppRating.requestReview hands to its onStandard callback. Each request is one SDK call,
 * whose result reaches the given callback through a listener.
 */
namespace Client;

/// <summary>What the game's own rating window can do with the player's answer.</summary>
public sealed class TessivStarndardAppRating(ISdkObject? handle) : TessivObject(handle)
{
    public void like(Action<TessivException>? callback) =>
        mObject.Call("like", ActivityBridge.currentActivity, new TessivAppRating.TessivAppRatingResultListener(callback));

    public void getFeedbackWebPageURL(Action<string>? callback) =>
        mObject.Call("getFeedbackWebPageURL", new TessivAppRating.TessivFeedbackWebPageURLResultListener(callback));

    public void feedback(TessivAppRatingFeedback feedback, Action<TessivException>? callback) =>
        mObject.Call("feedback", feedback.GetObject(), new TessivAppRating.TessivFeedbackResultListener(callback));
}

/// <summary>A player's written feedback.</summary>
public sealed class TessivAppRatingFeedback(int score, string content, string type)
    : TessivObject(SdkBridge.New("com.tessiv.sdk.apprating.TessivAppRatingFeedback", score, type, content))
{
    /// <summary>
    /// The SDK constructor takes score, type, content, but this class takes score, content, type;
    /// two swapped strings would still compile. These copies let the getters answer without asking
    /// the SDK.
    /// </summary>
    private readonly string m_type = type;
    private readonly string m_content = content;
    private readonly int m_score = score;

    public string getContent() => m_content;

    public int getScore() => m_score;

    public string getType() => m_type;
}
