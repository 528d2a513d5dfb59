/*
 * Boots a client for each test and offers the steps that group tests share. Nest builds a group
 * from its template below the HUD layer, Tap presses the middle of a widget, and Opened waits for
 * a window and returns its view. Windows asked for along the way collect in Requested.
 */
using Engine.UI;
using Tables;

namespace Client.Tests;

/// <summary>A booted client in English, in which groups are put on the screen and tapped.</summary>
public abstract class GroupTest : ClientTest
{
    protected GroupTest()
    {
        Boot();
        LanguageUtils.SetLanguage((int)SystemLanguage.English);
        Driver = new ScriptDriver(Clock) { Patience = 3 };

        // Keeps what is asked of the windows that other features bring.
        CoreUtils.uiManager.SetCheckIsLoadingWaitCallback((window, _, data) =>
        {
            // Returning false does not hold the window back, which Opened relies on.
            Requested.Add((window, data));
            return false;
        });
    }

    protected static SceneObject Layer => CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Object;

    protected ScriptDriver Driver { get; }

    protected List<(UIInfo Window, object? Data)> Requested { get; } = [];

    protected static T Nest<T>() where T : UI_SubView => (T)Nest(typeof(T));

    protected static UI_SubView Nest(Type group)
    {
        // A group must have a public static VIEW_NAME and a public constructor that takes the
        // RectTransform of the instance.
        var template = (string)group.GetField("VIEW_NAME")!.GetValue(null)!;
        return (UI_SubView)Activator.CreateInstance(group, Assets.Instantiate(template, Layer).Rect())!;
    }

    protected static Vector2 MiddleOf(Component widget) => widget.Object.Rect()!.LocalToScreen(widget.Object.Rect()!.Rect.Center);

    protected static bool IsShown(Component widget) => widget.Object.ActiveInHierarchy;

    protected static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.1f, $"Expected {expected}, but it is {actual}.");

    protected void Tap(Component widget)
    {
        // Runs a frame first, so that the position is read after earlier changes have taken
        // effect.
        Step();
        Driver.Tap(MiddleOf(widget));
    }

    protected TView Opened<TView>(UIInfo window) where TView : GameView
    {
        StepUntil(() => window.uiObj.Exists());
        Clock.Run(0.4);
        return (TView)window.View!;
    }
}
