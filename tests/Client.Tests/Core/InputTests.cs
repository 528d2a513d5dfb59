/*
 * Checks how pointer and wheel input becomes touch, zoom and object events, and when a panel keeps
 * it from the map. The constructor boots the client and subscribes to the flat touch events, and
 * LookDown adds those for scene objects. The handlers write into _events, so tests compare one
 * list in order. Touch and TurnWheel feed the input and step the frames that are needed to process
 * it.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class InputTests : ClientTest
{
    private static readonly Vector2 s_centre = new(720, 405);

    private readonly List<string> _events = [];

    public InputTests()
    {
        Boot();
        CoreUtils.inputManager.AddTouch2DEvent(Note("begin"), Note("move"), Note("end"));
    }

    [Fact]
    public void ATouchMovesOnlyBeyondTheSlop()
    {
        // The second point is about 9 pixels from the start and still counts as resting, the third
        // is about 12 away and begins the move. From then on a single pixel is reported.
        Touch(new(100, 100), new(108, 95), new(111, 95), new(112, 95));
        Touch(new(100, 100), new(103, 100));

        Assert.Equal(["begin 100 100", "move 111 95", "move 112 95", "end 112 95", "begin 100 100", "end 103 100"], _events);
    }

    [Fact]
    public void AWindowTakesPressesButADragEndsOverIt()
    {
        AddPanel("window");

        Touch(s_centre, new(100, 100));
        Assert.Empty(_events);

        // The panel is 100 wide around the centre and begins at x = 670. This press starts just
        // outside and is released over the window within the slop, which gives a begin but no end.
        Touch(new(665, 405), new(672, 405));
        // A drag that began on the map is still reported over the window, and it ends there, not
        // at the point outside the screen.
        Touch(new(100, 100), s_centre, new(-5, 400));
        Assert.Equal(["begin 665 405", "begin 100 100", "move 720 405", "end 720 405"], _events);
    }

    [Fact]
    public void TheWheelZoomsTheMapButNotThroughAWindow()
    {
        var factors = new List<float>();
        CoreUtils.inputManager.SetTouchZoomEvent(Note("zoom"), (_, _, factor) => factors.Add(factor));
        var panel = AddPanel("window");
        panel.Add<Button>();
        Touch(s_centre);

        TurnWheel(s_centre);
        Assert.Empty(factors);

        TurnWheel(new(100, 100));
        // The wheel has no fingers, so the zoom begins with -1 for both coordinates.
        Assert.Equal(["zoom -1 -1"], _events);
        // The zoom starts from a factor of 1 and glides to about 0.86 over the frames, without a
        // jump.
        Assert.Equal(1, factors[0]);
        Assert.InRange(factors[^1], 0.85f, 0.87f);

        // With this component the same panel no longer holds back the wheel.
        panel.Add<PinnedLayer>();
        TurnWheel(s_centre);
        Assert.Equal(["zoom -1 -1", "zoom -1 -1"], _events);
    }

    [Fact]
    public void TheHighestObjectIsPressedAndOnlyAReleaseOnItIsATap()
    {
        LookDown();
        AddTarget("field", new Vector3(0, 0, 0), 200);
        // Both boxes lie under the centre, but the tower is 1 higher and is hit before the field.
        AddTarget("tower", new Vector3(0, 1, 0), 1);

        Touch(s_centre);
        // Pressed on the tower and released over the field: the tower reports "outside", the field
        // "ended", and there is no tap.
        Touch(s_centre, new(100, 100));

        Assert.Equal(
            ["began tower box", "tap tower box", "ended tower box", "began tower box", "outside tower ", "ended field "],
            _events.Where(text => !char.IsDigit(text[^1])));
    }

    [Theory]
    [InlineData("window", false)]
    [InlineData("ignored", true)]
    [InlineData("BLOCK_UI_ONLY_guide", true)]
    public void SomePanelsLetAPressThroughToTheScene(string name, bool reachesScene)
    {
        LookDown();
        AddTarget("tower", Vector3.Zero, 1);
        CoreUtils.inputManager.SetIgnoreUITouchPanels(["ignored"]);
        // The button would take the press, so only the panel's name can decide whether the tower
        // is reached.
        AddPanel(name).Add<Button>();

        Touch(s_centre);

        Assert.Equal(reachesScene, _events.Contains("began tower box"));
    }

    private static SceneObject AddPanel(string name)
    {
        var panel = new SceneObject(name, Scene.Find("UIRoot/Container/WindowLayer"));
        panel.Add<RectTransform>().Size = new Vector2(100, 100);
        return panel.Add<Image>().Object;
    }

    private static void AddTarget(string name, Vector3 position, float width)
    {
        // The collider sits on a child: the parent's name arrives as the id and "box" as the
        // collider. The layer is what makes it visible to the touch ray.
        var box = new SceneObject("box", new SceneObject(name) { Position = position }) { Layer = Layers.Of("RaycastCollider") };
        box.Add(new BoxCollider { Size = new Vector3(width, 0, width) });
    }

    private void LookDown()
    {
        Camera.Main!.Object.Position = new Vector3(0, 20, 0);
        Camera.Main.Object.LocalAngles = new Vector3(90, 0, 0);
        CoreUtils.inputManager.SetTouch3DEvent(NoteObject("began"), NoteObject("tap"), NoteObject("ended"), NoteObject("outside"));
    }

    private Action<int, int> Note(string what) => (x, y) => _events.Add($"{what} {x} {y}");

    private SceneTouchHandler NoteObject(string what) => (_, _, id, collider) => _events.Add($"{what} {id} {collider}");

    /// <summary>
    /// The pointer is moved before the press, so the touch starts at the first point. Each point
    /// gets a frame of its own, and the release happens at the last one.
    /// </summary>
    private void Touch(params Vector2[] points)
    {
        foreach (var (index, point) in points.Index())
        {
            InputFeed.MovePointer(point);
            if (index == 0)
                InputFeed.Press();
            Step();
        }

        InputFeed.Release();
        Step(2);
    }

    private void TurnWheel(Vector2 point)
    {
        InputFeed.MovePointer(point);
        InputFeed.TurnWheel(1);
        // The zoom is spread over several frames, so one step would show only its beginning.
        Step(10);
    }
}
