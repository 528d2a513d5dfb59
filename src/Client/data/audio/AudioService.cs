namespace Client;

/// <summary>The audio module: hands banks, events, states and parameters on to the engine once a bank has loaded.</summary>
public sealed class AudioService : Module, IAudioService
{
    private uint m_curSoundBank;
    private string m_curLanguage = "";
    private string m_wantedLanguage = "";

    private bool IsReady => m_curSoundBank != 0;

    public void LoadBank(string bankName, Action? completed = null) => Load(bankName, loaded =>
    {
        if (loaded)
            completed?.Invoke();
    });

    public void UnloadBank(string bankName) => Audio.UnloadBank(bankName);

    public void WwPlayEvent(string eventName, SceneObject? sceneObject, Action? completed = null)
    {
        if (IsReady)
        {
            Log.Info($"WwPlayEvent:{eventName}");
            Audio.Post(eventName, sceneObject, completed);
        }
        else if (completed != null)
        {
            // A game without sound must not leave whoever waits for a line to be spoken waiting for ever.
            Timer.Start(0, completed, realTime: true);
        }
    }

    public void WwSetState(string stateGroup, string state)
    {
        if (IsReady)
            Audio.SetState(stateGroup, state);
    }

    public void WwSetRTPCValue(string parameterName, float value, SceneObject? sceneObject = null)
    {
        if (IsReady)
            Audio.SetParameter(parameterName, value, sceneObject);
    }

    public bool WwIsRegisterSceneObject(SceneObject sceneObject) => Audio.IsRegistered(sceneObject);

    public void WwSetSwitch(string switchName, string value, SceneObject sceneObject)
    {
        if (!string.IsNullOrEmpty(switchName) && !string.IsNullOrEmpty(value))
            Audio.SetSwitch(switchName, value, sceneObject);
    }

    public void WwSetLanguage(string language)
    {
        if (language == m_wantedLanguage)
            return;

        m_wantedLanguage = language;
        Load(language, loaded =>
        {
            if (loaded && m_curLanguage.Length > 0 && m_curLanguage != language)
                UnloadBank(m_curLanguage);

            // A language whose bank has failed does not count as current, so choosing it again tries again.
            m_wantedLanguage = m_curLanguage = loaded ? language : m_curLanguage;
        });
    }

    private void Load(string bankName, Action<bool> onDone) => Audio.LoadBank(bankName, loaded =>
    {
        if (CoreUtils.IsClearCore)
            return;
        if (loaded)
            m_curSoundBank++;
        onDone(loaded);
    });
}
