namespace Client;

/// <summary>The one way from the window framework to the audio service.</summary>
public static class WindowSounds
{
    /// <summary>Plays a sound event on an object, or on none.</summary>
    public static event Action<string, SceneObject?>? Requested;

    public static void Play(string eventName, SceneObject? source = null) => Requested?.Invoke(eventName, source);
}
