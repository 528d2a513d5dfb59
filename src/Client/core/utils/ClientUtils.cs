namespace Client;

/// <summary>
/// What every feature calls: the scene's managers, loading into images, formats, tree searches and geometry. Main thread only.
/// A feature with a scene manager adds the property for it in a partial file of its own.
/// </summary>
public static partial class ClientUtils
{
    private static OnApplicationPause? s_pauseEvent;

    static ClientUtils() => GameLoop.Resetting += ClearCore;

    /// <param name="inFront">True when the application has come to the front; false when it has left it or is quitting.</param>
    public delegate void OnApplicationPause(bool inFront);

    public static void AddPauseCallback(OnApplicationPause callback) => s_pauseEvent += callback;

    public static void RemovePauseCallback(OnApplicationPause callback) => s_pauseEvent -= callback;

    public static void ApplicationPause(bool inFront) => s_pauseEvent?.Invoke(inFront);

    /// <summary>Forgets the pause callbacks. The scene's managers are looked up again by themselves once they are gone.</summary>
    public static void ClearCore() => s_pauseEvent = null;
}
