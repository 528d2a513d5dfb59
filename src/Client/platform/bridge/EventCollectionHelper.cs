/*
 * Hands named events to the SDK's event collection through one shared wrapper, where callers run
 * initialize before they push.
 */
namespace Client;

/// <summary>How urgently a collected event is passed on.</summary>
public enum TessivEventEscalation
{
    NONE,
    LEVEL_1,
    LEVEL_2,
}

/// <summary>Pushes events to the platform's event collection.</summary>
public sealed class EventCollectionHelper : TessivObject
{
    private const string Escalation = "com.tessiv.sdk.eventcollection.bean.TessivEventEscalation";

    private EventCollectionHelper()
        : base(SdkBridge.Class("com.game.androidplugin.EventCollectionHelper").Call<ISdkObject>("sharedInstance"))
    {
    }

    public static EventCollectionHelper sharedInstance() => SdkBridge.Shared(() => new EventCollectionHelper());

    public void initialize() => mObject.Call("init");

    /// <summary>
    /// Key and value travel as a JSON object with one member. The level is looked up by its C#
    /// name, so LEVEL_1 must be spelt alike on both sides.
    /// </summary>
    public void push(string eventName, string key, string value, TessivEventEscalation escalation) =>
        mObject.Call("push", eventName, SdkJson.WritePair(key, value), EnumToObject(escalation.ToString(), Escalation));
}
