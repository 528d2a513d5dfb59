namespace Client;

/// <summary>Posts one event when its object is shown and another when it is hidden.</summary>
public sealed class AutoPlayEventSound : Component
{
    public string m_eventName = "";
    public string m_stopEventName = "";

    protected override void OnEnable() => Post(m_eventName);

    protected override void OnDisable() => Post(m_stopEventName);

    private void Post(string eventName)
    {
        if (eventName.Length == 0)
            return;
        CoreUtils.audioService?.WwPlayEvent(eventName, Object);
        Log.Warning($"AutoPlayEventSound: {eventName}");
    }
}
