using Engine.UI;

namespace Client.Tests;

/// <summary>A running client on a screen of one pixel to the canvas unit, with a pointer and a record of the sounds played.</summary>
public abstract class ControlTest : ClientTest
{
    protected static readonly Vector2 Middle = new(720, 405);

    protected ControlTest()
    {
        Boot();
        Sounds = SoundRecorder.Start();
        Driver = new ScriptDriver(Clock);
    }

    protected static SceneObject Root => CoreUtils.uiManager.GetUILayer(UILayer.WindowLayer).Object;

    protected ScriptDriver Driver { get; }

    protected List<string> Sounds { get; }

    /// <summary>Adds a widget in the middle of its parent.</summary>
    protected static SceneObject Widget(string name, SceneObject? parent = null, float width = 100, float height = 100)
    {
        var widget = new SceneObject(name, parent ?? Root) { Layer = Layers.UI };
        widget.Add<RectTransform>().Size = new Vector2(width, height);
        return widget;
    }

    /// <summary>Adds a widget that takes touches.</summary>
    protected static T Touchable<T>(SceneObject? parent = null, float width = 100, float height = 100) where T : Component, new()
    {
        var widget = Widget(typeof(T).Name, parent, width, height);
        widget.Add<Empty4Raycast>();
        return widget.Add<T>();
    }

    protected static SceneObject OpenSample() => Assets.Instantiate("UI_ControlsSample", Root);

    protected static Dictionary<string, SceneObject> TemplatesOf(IEnumerable<string> names) =>
        names.ToDictionary(name => name, Assets.Require<SceneObject>);

    protected void Hold(Vector2 point, double seconds)
    {
        InputFeed.MovePointer(point);
        InputFeed.Press();
        Clock.Run(seconds);
    }

    protected void Lift()
    {
        InputFeed.Release();
        Step(2);
    }
}
