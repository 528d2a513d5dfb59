using System.Reflection;

namespace Client;

/// <summary>
/// The service registry and the process-wide switches. The services' properties are null before the modules are registered and after
/// shutdown: code that can run then tests <see cref="IsClearCore"/>.
/// </summary>
public static partial class CoreUtils
{
    public static bool IsAndroidAAB;

    private static GraphicLevel s_graphic_level = GraphicLevel.HIGH;
    private static float s_screenScale = 1;

    static CoreUtils() => GameLoop.Resetting += () =>
    {
        ClearCore();
        IsClearCore = IsFpsVisible = IsAndroidAAB = false;
        IsTextVisible = true;
        (s_graphic_level, s_screenScale) = (GraphicLevel.HIGH, 1);
    };

    public enum GraphicLevel
    {
        NONE,
        LOW,
        MEDIUM,
        HIGH,
    }

    /// <summary>The application is shutting down, or has.</summary>
    public static bool IsClearCore { get; set; }

    public static bool IsTextVisible { get; set; } = true;

    public static bool IsFpsVisible { get; set; }

    /// <summary>Forgets every cached service, whichever file declares its field.</summary>
    public static void ClearCore()
    {
        foreach (var field in typeof(CoreUtils).GetFields(BindingFlags.Static | BindingFlags.NonPublic))
        {
            if (field.FieldType.IsAssignableTo(typeof(IModule)))
                field.SetValue(null, null);
        }
    }

    /// <summary>Cancels every timer, shuts the modules down and begins again with the start scene.</summary>
    public static void RestarGame()
    {
        Timer.CancelAll();

        // Not inside the caller, who may be a module; and the old application must be gone before the new one registers its own.
        MainThread.Post(() =>
        {
            Scene.FindComponent<GameApp>()?.Object.DestroyNow();
            Timer.CancelAll(); // News can have started more since.

            // What is loaded would hide the files of a hot fix that has just been installed, and the previous one would stay mounted.
            Assets.UnmountAll();
            ClientApp.OpenStartScene();
        });
    }

    public static void SetGraphicLevel(GraphicLevel level) => s_graphic_level = level;

    public static GraphicLevel GetGraphicLevel() => s_graphic_level;

    public static void setScreenScale(float scale) => s_screenScale = scale;

    public static float getScreenScale() => s_screenScale;

    /// <summary>Logs, as an error with its full text, an exception that a guard has caught.</summary>
    public static void LogCaught(Exception error) => Log.Write(LogKind.Error, error.Message, error.ToString());

    public static string getSafeAreaForAndroid() => string.Format("{0}, {1}, 0, 0, 1", SideInset(), SideInset());

    public static string getSafeAreaInsets() => getSafeAreaForAndroid();

    /// <summary>The margins in pixels that a notch may take: left, right, top, bottom. A desktop has none.</summary>
    public static Vector4 getSafeAreaInset() =>
        new(Screen.SafeArea.X, Screen.Width - Screen.SafeArea.XMax, Screen.Height - Screen.SafeArea.YMax, Screen.SafeArea.Y);

    private static int SideInset() => ((Screen.Width * 88) + 1791) / 1792;
}
