namespace Client;

/// <summary>All sound passes through here: banks, named events, states, switches and parameters. Silent until a bank has loaded.</summary>
public interface IAudioService : IModule
{
    /// <param name="bankName">The bank.</param>
    /// <param name="completed">Called only when the bank has loaded.</param>
    void LoadBank(string bankName, Action? completed = null);

    void UnloadBank(string bankName);

    /// <param name="eventName">The event.</param>
    /// <param name="sceneObject">The object that sounds, or none.</param>
    /// <param name="completed">Called once, when the event has ended.</param>
    void WwPlayEvent(string eventName, SceneObject? sceneObject, Action? completed = null);

    void WwSetState(string stateGroup, string state);

    /// <summary>Sets a parameter for one object, or without one for all.</summary>
    void WwSetRTPCValue(string parameterName, float value, SceneObject? sceneObject = null);

    bool WwIsRegisterSceneObject(SceneObject sceneObject);

    void WwSetSwitch(string switchName, string value, SceneObject sceneObject);

    /// <summary>Changes the language of the voices.</summary>
    void WwSetLanguage(string language);
}
