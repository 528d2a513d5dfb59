/*
 * Plays short stories of taps at one fixed point, where what lies under the pointer is swapped
 * between them, and compares the record of what took a tap with the expected one. Play turns each
 * word into pointer input, passing time or a call to Show, which puts another button or the world
 * under the pointer. Both the buttons and World append to the shared list _taken. Every test puts
 * the pointer at s_place before its first word, because a "tap" presses wherever the pointer is.
 * The later tests end or interrupt a story with their own input, to look at drags, long presses
 * and window size.
 */
using System.Globalization;
using Engine.UI;

namespace Engine.Tests;

/// <summary>Taps that follow each other at one place, while what lies there changes.</summary>
public sealed class RestingPointerTests : UITest
{
    private static readonly Vector2 s_place = new(50, 50);

    /// <summary>
    /// Keyed by name without price or "#" part, so a name shown again brings back the same Button
    /// object: in "use tap remade +0.2 use tap" both taps meet one object.
    /// </summary>
    private readonly Dictionary<string, Button> _buttons = [];
    private readonly List<string> _taken = [];

    /// <summary>
    /// Words are played in order: "buy" or "buy:10" shows that button, with that price, in place of the one before, "buy#2" as one that stands
    /// for 2; "+0.5" lets that time pass; "tap" taps, "late" does so 0.1 s into a frame that takes a second, "move" or "jitter" moves the pointer
    /// by so much, and "wheel" turns its wheel. Names that begin with "x" lead on or close, "world" is what lies beneath all windows, and the
    /// others are orders. Second halves of double clicks are taken in brackets.
    /// </summary>
    [Theory]
    [InlineData("buy tap +0.1 tap +0.1 tap +0.1 tap", "buy (buy) (buy) buy")]
    [InlineData("buy:10 tap +0.2 buy:8 tap", "buy (buy)")]
    [InlineData("buy:10 tap buy:20 +0.6 tap +0.6 tap +1.3 tap", "buy buy")]
    [InlineData("open tap buy +0.1 tap +0.8 tap +0.7 tap +0.9 tap", "open buy")]
    [InlineData("open tap +0.9 buy +0.4 tap", "open")]
    [InlineData("open tap buy +0.1 move tap", "open buy")]
    [InlineData("open tap buy +0.6 jitter tap", "open")]
    [InlineData("open tap +6 buy tap", "open buy")]
    [InlineData("letter#1 tap letter#2 +0.5 tap", "letter")]
    [InlineData("letter#1 tap letter +0.5 tap", "letter letter")]
    [InlineData("learn#5 tap teach#5 +0.3 tap", "learn teach")]
    [InlineData("use tap remade +0.2 use tap", "use (use)")]
    [InlineData("use tap xdone +0.5 tap +0.2 tap use +0.1 tap", "use xdone (use)")]
    [InlineData("open tap xbox +0.8 tap xbag +0.8 tap menu +0.8 tap", "open xbox xbag")]
    [InlineData("open tap +2 xbox +0.2 tap +0.2 tap", "open xbox")]
    [InlineData("xnext:1 tap xnext:2 +0.2 tap xnext:3 +0.2 tap", "xnext (xnext) xnext")]
    [InlineData("open tap buy +0.1 wheel tap", "open buy")]
    [InlineData("buy tap late", "buy (buy)")]
    [InlineData("open tap xbox +0.8 late", "open xbox")]
    [InlineData("open tap +1 xbox +0.1 late", "open")]
    [InlineData("attack tap world +0.5 tap +0.2 tap", "attack world")]
    [InlineData("world tap +0.5 tap +0.2 tap", "world world")]
    public void OnlyWhatThePlayerMeansTakesATap(string story, string taken)
    {
        MoveTo(s_place.X, s_place.Y);
        foreach (var word in story.Split(' '))
            Play(word);
        Assert.Equal(taken, string.Join(' ', _taken));
    }

    [Fact]
    public void ListIsDraggedByAButtonThatTakesNoTapYet()
    {
        var drags = 0;
        MoveTo(s_place.X, s_place.Y);
        // The buttons are children of the root, so a drag that they leave alone is counted here.
        Root.Add<EventRelay>().On(UIEventKind.Drag).AddListener(_ => drags++);
        foreach (var word in "open tap buy +0.5".Split(' '))
            Play(word);

        // "buy" has lain there for 0.5 s only and would not take a tap. The press is held for a
        // frame and then moved by 100, which has to reach the root as one drag.
        InputFeed.Press();
        Step();
        MoveTo(s_place.X, s_place.Y + 100);
        Release();
        Assert.Equal(("open", 1), (string.Join(' ', _taken), drags));
    }

    [Fact]
    public void WorldIsDraggedByTheSecondHalfOfADoubleClick()
    {
        MoveTo(s_place.X, s_place.Y);
        foreach (var word in "world tap +0.1".Split(' '))
            Play(word);

        InputFeed.Press();
        Step();
        // Only 0.1 s after the first tap, the press may still be half of a double click, so the
        // world does not learn of it at once.
        Assert.False(Input.PointerHeld);
        MoveTo(s_place.X + 30, s_place.Y);
        // The movement settles that it is a drag. The press is now reported where the finger went
        // down, not where it is, and the next frame hands on the 30 pixels as a delta, so none of
        // the way is lost.
        Assert.Equal((true, s_place), (Input.PointerPressed, Input.PointerPosition));
        Step();
        Assert.Equal((true, new Vector2(30, 0)), (Input.PointerHeld, Input.PointerDelta));
        Release();
        Assert.Equal("world world", string.Join(' ', _taken));
    }

    [Fact]
    public void WorldIsHeldByTheSecondHalfOfADoubleClick()
    {
        MoveTo(s_place.X, s_place.Y);
        foreach (var word in "world tap +0.1".Split(' '))
            Play(word);

        InputFeed.Press();
        // Without movement, time alone decides: after 0.2 s the world still knows of one press,
        // after 0.4 s it has the second and counts as held.
        Clock.Run(0.2);
        Assert.Equal("world", string.Join(' ', _taken));
        Clock.Run(0.2);
        Assert.Equal((true, "world world"), (Input.PointerHeld, string.Join(' ', _taken)));
    }

    [Fact]
    public void HandStraysFurtherInALargeWindow()
    {
        // At this size the 12 pixels of "move" no longer show that the player has turned to the
        // new button, so "buy" stays without a tap.
        Screen.Resize(2880, 1620);
        MoveTo(s_place.X, s_place.Y);
        foreach (var word in "open tap buy +0.6 move tap".Split(' '))
            Play(word);
        Assert.Equal("open", string.Join(' ', _taken));
    }

    [Fact]
    public void WhoMovesAListMeansWhatComesToLieUnderThePointer()
    {
        Screen.Resize(2880, 1620);
        MoveTo(s_place.X, s_place.Y);
        // The listener does nothing with the drag; it only makes the root listen for one.
        Root.Add<EventRelay>().On(UIEventKind.Drag).AddListener(_ => { });
        foreach (var word in "open tap +0.4".Split(' '))
            Play(word);

        InputFeed.Press();
        Step();
        // Moving 15 pixels with the finger down is a drag. After it "buy" takes a tap when 0.1 s
        // old, without the longer wait that a resting pointer would need.
        MoveTo(s_place.X, s_place.Y + 15);
        Release();
        foreach (var word in "buy +0.1 tap".Split(' '))
            Play(word);
        Assert.Equal("open buy", string.Join(' ', _taken));
    }

    private void Play(string word)
    {
        // The fixed words and "+" are matched first; whatever is left is taken for the name of
        // something to show.
        switch (word)
        {
            case "tap":
                // Press and release are both fed before the first step, so one frame gets the
                // whole tap.
                InputFeed.Press();
                InputFeed.Release();
                Step(2);
                break;
            case "late":
                Clock.Advance(1);
                // The clock has gone on by 1 s and the press is 0.9 s old, so it happened 1 - 0.9
                // = 0.1 s into the frame. "buy tap late" therefore still ends in a second half.
                InputFeed.Press(age: 0.9);
                InputFeed.Release();
                Step(2);
                break;
            case "move" or "jitter":
                // "move" goes 12 pixels, "jitter" 5, the length of (3, 4). Both count from
                // s_place, so repeating one leaves the pointer where it is.
                InputFeed.MovePointer(s_place + (word == "move" ? new Vector2(12, 0) : new Vector2(3, 4)));
                Step();
                break;
            case "wheel":
                InputFeed.TurnWheel(1);
                Step();
                break;
            case ['+', .. var seconds]:
                Clock.Run(double.Parse(seconds, CultureInfo.InvariantCulture));
                break;
            default:
                Show(word);
                Step();
                break;
        }
    }

    private void Show(string word)
    {
        var name = word.Split(':', '#')[0];
        // Hiding all buttons first leaves at most one under the pointer. The world's plate is not
        // in _buttons, so this does not hide it.
        foreach (var other in _buttons.Values)
            other.Object.SetActive(false);
        if (name == "world")
        {
            Plate(Root, 0, 0, 100, 100, name).Add(new World(_taken));
            return;
        }

        if (!_buttons.TryGetValue(name, out var button))
        {
            // A button is made and given its listener only once per name; a second listener would
            // record each click twice.
            button = _buttons[name] = Plate(Root, 0, 0, 100, 100, name).Add(new Button { IsOrder = name[0] != 'x' });
            Box(button.Object, 0, 0, 100, 100).Object.Add<Text>();
            button.Clicked.AddListener(() => _taken.Add(EventDispatcher.IsSecondHalf ? $"({name})" : name));
        }

        button.Object.SetActive(true);
        // Without a price the text is emptied, so a button shown again does not keep its old one.
        button.Object.GetInChildren<Text>()!.text = word.Split(':') is [_, var price] ? price : "";
        // "letter#1" followed by "letter#2" changes what the same button stands for, and a tap
        // after 0.5 s is dropped. Followed by plain "letter" this becomes null, and the tap
        // counts.
        button.StandsFor = word.Split('#') is [_, var thing] ? thing : null;
    }

    /// <summary>
    /// Records the press itself and not a click, so a test can see the world take a press while the
    /// finger is still down. It never adds brackets.
    /// </summary>
    private sealed class World(List<string> taken) : Component, IBackgroundCatcher, IPressTarget
    {
        public void OnPointerDown(PointerEvent e) => taken.Add("world");
    }
}
