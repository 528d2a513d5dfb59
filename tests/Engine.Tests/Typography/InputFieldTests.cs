/*
 * Drives an InputField through simulated keys, pointer, clipboard and composition input, and
 * checks its text, selection, label, caret mesh and events. The constructor builds one field of
 * 100 by 50 units around the canvas centre for each test, and the listeners it adds record
 * reported texts in two lists. A test usually sets properties first, then calls Edit, which
 * assigns the text, focuses the field and hands the keys to Press. Input only takes effect when
 * Step runs a frame, so assertions follow a Step. State folds text, anchor and focus into one
 * string to compare.
 */
using Engine.UI;
using static Engine.UI.InputField;

namespace Engine.Tests;

public class InputFieldTests : EngineTest
{
    /// <summary>
    /// The shortcut modifier differs by platform, so "^" in the key strings must map to Command on
    /// macOS for the same cases to pass there.
    /// </summary>
    private static readonly KeyModifiers s_ctrl = OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control;

    private readonly InputField _field;
    private readonly Text _label;
    /// <summary>
    /// Texts passed to onValueChanged, in order. The test framework creates a new instance for each
    /// case, so both lists start empty.
    /// </summary>
    private readonly List<string> _changes = [];
    private readonly List<string> _ends = [];

    /// <summary>The label holds five ideographs in a line, and two lines.</summary>
    public InputFieldTests()
    {
        var box = new SceneObject("Field", Canvas.CreateOnScreen("Canvas").Object) { Layer = Layers.UI };
        box.Add<Image>().RectTransform.Size = new Vector2(100, 50);
        _label = new SceneObject("Label", box) { Layer = Layers.UI }.Add<Text>();
        _label.RectTransform.Stretch();
        _field = box.Add(new InputField { textComponent = _label, placeholder = new SceneObject("Hint", box).Add<Text>() });
        // The listeners are attached before a test assigns its text, so the assignment made by
        // Edit is itself recorded as a change.
        _field.onValueChanged.AddListener(_changes.Add);
        _field.onEndEdit.AddListener(_ends.Add);
        Step();
    }

    /// <summary>
    /// The caret object is found by a name that starts with the field object's own name, so
    /// renaming "Field" in the constructor breaks this lookup. The same mesh carries the caret and
    /// the selection quads.
    /// </summary>
    private GraphicMesh CaretMesh => _field.Object.Find("Field Input Caret")!.Get<Graphic>()!.Mesh;

    /// <summary>The text with "|" at the focus and, if there is a selection, "^" at its anchor.</summary>
    private string State
    {
        get
        {
            var (anchor, focus) = (_field.selectionAnchorPosition, _field.selectionFocusPosition);
            // The focus mark goes in first and shifts later positions by one, hence the anchor + 1
            // below. With "abc", focus 0 and anchor 3, the text becomes "|abc" and then, at index
            // 4, "|abc^".
            var text = _field.text.Insert(focus, "|");
            return anchor == focus ? text : text.Insert(anchor < focus ? anchor : anchor + 1, "^");
        }
    }

    /// <summary>
    /// Focusing a single line selects all of it with the focus at the start, which is why the empty
    /// key string gives "|abc^" and why many cases begin with Home or End to drop the selection.
    /// Left and Right first collapse a selection to its side: "Right Left 'x" goes to 3, then 2,
    /// and gives "abx|c". In right-to-left text Left moves forward through the string. A surrogate
    /// pair is crossed and deleted as one, and a typed one is refused.
    /// </summary>
    [Theory]
    [InlineData("abc", "", "|abc^")]
    [InlineData("abc", "'x", "x|")]
    [InlineData("abc", "Right Left 'x", "abx|c")]
    [InlineData("abc", "Left Delete", "|bc")]
    [InlineData("abc", "End Backspace Backspace", "a|")]
    [InlineData("abc", "End +Left +Left Backspace", "a|")]
    [InlineData("abc", "End Left +Home", "|ab^c")]
    [InlineData("abc", "Home Down", "abc|")]
    [InlineData("abc", "End Tab", "abc|")]
    [InlineData("one two,three", "Home ^Right ^Right", "one two,|three")]
    [InlineData("one two,three", "End ^Left ^+Left", "one |two,^three")]
    [InlineData("one\u00A0two", "End ^Left", "one\u00A0|two")]
    [InlineData("one two", "End ^Backspace", "one |")]
    [InlineData("one two", "Home ^Delete", "|two")]
    [InlineData("ab", "^C End ^V ^V", "ababab|")]
    [InlineData("abc", "End +Left ^X Home ^V", "c|ab")]
    [InlineData("abc", "End ^A ^+X", "|abc^")]
    [InlineData("a\U0001F600b", "End Left Backspace", "a|b")]
    [InlineData("a\U0001F600b", "Home Right Right", "a\U0001F600|b")]
    [InlineData("", "'a\U0001F600b", "ab|")]
    [InlineData("سلام", "Home Left Left Right Backspace", "|لام")]
    public void KeysEditTheText(string text, string keys, string state)
    {
        Edit(text, keys);

        Assert.Equal(state, State);
    }

    /// <summary>
    /// Up and Down aim for the same horizontal place and stop at the end of a shorter line. Wrapped
    /// lines count too: eight ideographs break after the fifth, so from index 2 Down leads to index
    /// 7. Up on the first line goes to the start of the text.
    /// </summary>
    [Theory]
    [InlineData("一二三\n四\n五六七", "End Left Up", "一二三\n四|\n五六七")]
    [InlineData("一二三\n四五六", "Home Right Down", "一二三\n四|五六")]
    [InlineData("一二三四五六七八", "Home Right Right +Down", "一二^三四五六七|八")]
    [InlineData("一二\n三", "Home Right Up", "|一二\n三")]
    [InlineData("a", "End Return 'b Up", "a|\nb")]
    public void ArrowsKeepTheColumn(string text, string keys, string state)
    {
        _field.lineType = LineType.MultiLineNewline;
        Edit(text, keys);

        Assert.Equal(state, State);
    }

    /// <summary>
    /// Characters are typed rather than assigned, and go straight to InputFeed because Press would
    /// split them at spaces. A refused character is skipped without stopping those after it, and
    /// digits of other scripts are turned into ASCII ones, so "۱٢3" becomes "123".
    /// </summary>
    [Theory]
    [InlineData(ContentType.IntegerNumber, "-1-2.a3", "-123")]
    [InlineData(ContentType.IntegerNumber, "۱٢3", "123")]
    [InlineData(ContentType.DecimalNumber, "1.2,3.", "1.23")]
    [InlineData(ContentType.Alphanumeric, "a_ä 1B", "a1B")]
    [InlineData(ContentType.Name, " jOHN  o'Neil's 3", "John O'Neils ")]
    [InlineData(ContentType.EmailAddress, "a..b+c@x@ y.z", "a.b+c@xy.z")]
    [InlineData(ContentType.Pin, "1a2", "12")]
    public void ContentTypesValidate(ContentType type, string typed, string text)
    {
        _field.contentType = type;
        Edit("");

        InputFeed.Type(typed);
        Step();

        Assert.Equal(text, _field.text);
    }

    [Fact]
    public void NothingGoesBeforeAMinusUnlessItIsSelected()
    {
        _field.contentType = ContentType.IntegerNumber;
        Edit("-5", "Home '1");
        Assert.Equal("|-5", State);

        // Shift and Right select the minus, so the typed digit replaces it instead of standing
        // before it.
        Press("+Right '1");
        Assert.Equal("1|5", State);
    }

    [Fact]
    public void AssignedTextIsCleanedLimitedAndReportedOnce()
    {
        var offered = "";
        _field.characterLimit = 4;
        // Collecting what the validator is offered shows the order of the steps. NUL, line feed
        // and tab are dropped first, then the limit of 4 leaves "ab\rc", and only then is each
        // character validated. Returning '\0' refuses the 'b', so three characters remain.
        _field.onValidateInput = (_, _, added) =>
        {
            offered += added;
            return added == 'b' ? '\0' : char.ToUpperInvariant(added);
        };

        _field.text = "a\0\n\tb\rcde";
        // This equals the text already held, so it must reach neither the validator nor the change
        // event.
        _field.text = "A\rC";
        // Null counts as empty text: the placeholder appears at once, without a frame, and no
        // change is reported.
        _field.SetTextWithoutNotify(null);

        Assert.Equal("ab\rc", offered);
        Assert.Equal(["A\rC"], _changes);
        Assert.True(_field.placeholder!.Enabled);
    }

    [Fact]
    public void LimitsHoldForTypingAndNeverCutAPair()
    {
        // The emoji takes two units, so a limit of 3 would split it. The whole pair is dropped
        // instead, leaving "ab" and room for just the x.
        _field.characterLimit = 3;
        Edit("ab\U0001F600", "End 'xyz");
        Assert.Equal("abx|", State);

        _field.characterLimit = 0;
        // With characterLimit at 0, a text of 16382 characters must still refuse a typed one.
        _field.text = new string('a', 16382);
        Press("'b");
        Assert.DoesNotContain('b', _field.text);
    }

    [Fact]
    public void KeysThatChangeNothingRaiseNothing()
    {
        Edit("ab", "Home Backspace End Delete");
        _field.readOnly = true;
        Press("'x Backspace ^A Delete");

        // The single entry comes from the assignment in Edit. Deleting at either end and editing a
        // read-only field add none.
        Assert.Equal(["ab"], _changes);
    }

    [Fact]
    public void PastedLineBreaksStayOutOfASingleLine()
    {
        Device.Clipboard = "a\r\nb\t\u0001c";
        Edit("", "^V");

        Assert.Equal("abc", _field.text);
    }

    /// <summary>
    /// Escape restores the old text and sets wasCanceled for a single line that marks all at first.
    /// With several lines, or with marksAllAtFirst off, it just ends the edit and keeps "older";
    /// the typed "er" is appended there because nothing was selected. Text typed after the closing
    /// Return must not reach the field.
    /// </summary>
    [Theory]
    [InlineData("'new Return 'late", "new", false)]
    [InlineData("'new Escape", "old", true)]
    [InlineData("'er Escape", "older", false, LineType.MultiLineNewline)]
    [InlineData("'er Escape", "older", false, LineType.SingleLine, false)]
    public void ReturnAndEscapeEndTheEditOnce(
        string keys, string text, bool cancelled, LineType lines = LineType.SingleLine, bool marksAll = true)
    {
        (_field.lineType, _field.marksAllAtFirst) = (lines, marksAll);
        Edit("old", keys);
        // The extra frames give a second end event the chance to appear, which the single entry in
        // _ends then rules out.
        Step(3);

        Assert.Equal((text, cancelled, false, false), (_field.text, _field.wasCanceled, _field.isFocused, Input.TextEntry));
        Assert.Equal([text], _ends);
        Assert.Equal(0, CaretMesh.VertexCount);
    }

    [Theory]
    [InlineData("click elsewhere")]
    [InlineData("hide")]
    [InlineData("destroy")]
    public void LosingTheFocusEndsTextEntry(string how)
    {
        Edit("a");
        Assert.True(Input.TextEntry);

        if (how == "hide")
            _field.Object.SetActive(false);
        else if (how == "destroy")
            _field.Object.Destroy();
        else
            InputFeed.Click(new Vector2(5, 5));
        Step(3);

        Assert.False(Input.TextEntry || _field.isFocused);
        // A destroyed field gives up text entry without reporting an end, while hiding it or
        // clicking elsewhere reports the text once.
        Assert.Equal(how == "destroy" ? [] : ["a"], _ends);
    }

    [Fact]
    public void APasswordIsMaskedAndNotCopied()
    {
        _field.contentType = ContentType.Password;
        Device.Clipboard = "before";
        // Everything is selected when ^C arrives, so the copy would succeed for plain text. For a
        // password it empties the clipboard instead of leaving "before" there.
        Edit("abc", "^C End");
        InputFeed.Compose("de");
        Step();

        // Five stars are three for the text and two for the composition, which is masked as well.
        Assert.Equal(("*****", ""), (_label.text, Device.Clipboard));
    }

    [Fact]
    public void ACompositionIsShownAtTheCaretUntilItIsCommitted()
    {
        Edit("一二", "Home Right");
        InputFeed.Compose("ni");
        Step();
        // While a composition is open, moving the caret has no effect. It stays at 3, one
        // ideograph plus the two composed letters, and the text itself is still unchanged.
        _field.caretPosition = 0;
        Assert.Equal(("一ni二", "一二", 3), (_label.text, _field.text, _field.caretPosition));
        // Layout positions are relative to the label's pivot, which lies at 720 on the screen.
        Assert.Equal(720 + _label.Layout.Characters[3].CursorX, Input.CaretPosition.X, 0.1f);

        InputFeed.Type("你");
        // Committing and starting the next composition in one frame must keep their order: the
        // committed ideograph enters the text and "h" is merely shown after it.
        InputFeed.Compose("h");
        Step();
        Assert.Equal(("一你h二", "一你二"), (_label.text, _field.text));

        InputFeed.Compose("");
        Step();
        Assert.Equal(("一你二", "一你|二"), (_label.text, State));
    }

    [Fact]
    public void ALongLineScrollsWithTheCaret()
    {
        _field.text = "一二三四五六七八";
        // Without focus the label already shows the end of the line, the last five of eight
        // ideographs.
        Assert.Equal("四五六七八", _label.text);

        // Focusing selects all with the focus at the start, so the view jumps back to the first
        // five.
        Edit(_field.text);
        Assert.Equal("一二三四五", _label.text);
        Press("End");
        Assert.Equal("四五六七八", _label.text);
        // Six steps left lead from 8 to 2. The view moves only as far as the caret needs, so it
        // now starts at the third ideograph.
        Press("Left Left Left Left Left Left");
        Assert.Equal("三四五六七", _label.text);

        // Eight ideographs need 160 units, so the wider field shows them all and the earlier
        // scrolling must be undone.
        _field.RectTransform.Width = 200;
        Press("End");
        Assert.Equal(_field.text, _label.text);
    }

    [Fact]
    public void ManyLinesScrollWithTheCaretAndLoseNoCharacter()
    {
        _field.lineType = LineType.MultiLineNewline;
        // The text wraps into lines of five, five and two, with a fourth after the line break. Two
        // are shown at a time, and a line break at the end of the view is left out of the label.
        Edit("一二三四五六七八九十甲乙\n丙", "Home");
        Assert.Equal("一二三四五六七八九十", _label.text);

        Press("Down Down");
        Assert.Equal("六七八九十甲乙", _label.text);
        Press("End");
        Assert.Equal("甲乙\n丙", _label.text);
        Press("^A Backspace");
        Assert.Equal("", _label.text);
    }

    [Fact]
    public void TheWheelShowsLinesFarFromTheCaret()
    {
        _field.lineType = LineType.MultiLineNewline;
        Edit("一\n二\n三\n四\n五\n六", "End");

        // One notch scrolls three lines, from the fifth line at the top to the second. The caret
        // is then out of view and draws no vertices.
        TurnWheel(1);
        Assert.Equal(("二\n三", 0), (_label.text, CaretMesh.VertexCount));
        // The larger turn stops at the first line instead of running past it.
        TurnWheel(3);
        Assert.Equal("一\n二", _label.text);
        TurnWheel(-1);
        Assert.Equal("四\n五", _label.text);
        // Typing brings the view back to the caret, though the wheel had moved it away.
        Press("'!");
        Assert.Equal("五\n六!", _label.text);

        void TurnWheel(float notches)
        {
            InputFeed.MovePointer(new Vector2(720, 405));
            InputFeed.TurnWheel(notches);
            Step();
        }
    }

    [Theory]
    [InlineData(LineType.SingleLine, "|一二 三^")]
    [InlineData(LineType.MultiLineNewline, "一|二 三")]
    public void TheFirstClickSelectsASingleLineAndTheNextPlacesTheCaret(LineType lines, string first)
    {
        _field.lineType = lines;
        _field.text = "一二 三";
        Click(expected: first);
        // Waiting keeps the next click from counting as the second of a double click. The click
        // after that follows soon enough and selects the word.
        Clock.Run(1);
        Click(expected: "一|二 三");
        Click(expected: "^一二| 三");

        void Click(string expected)
        {
            // The left edge lies at 670, and 21 units in is just past the first ideograph, so the
            // nearest caret place is index 1.
            InputFeed.Click(new Vector2(670 + 21, lines == LineType.SingleLine ? 415 : 420));
            Step(3);
            Assert.Equal(expected, State);
        }
    }

    [Fact]
    public void TabAndReturnLeadOnAndWhatFollowsGoesThere()
    {
        var next = AddField("Next", y: 100);
        var hidden = AddField("Hidden", y: -100);
        hidden.Object.SetActive(false);
        var button = new SceneObject("Button", _field.Object.Parent).Add<Image>().Object.Add<Button>();
        var clicks = 0;
        button.RectTransform.AnchoredPosition = new Vector2(300, 0);
        button.Clicked.AddListener(() => clicks++);
        (_field.onReturn, next.onReturn) = ([hidden.Object, next.Object], [button.Object]);

        // The 3 replaces the 1 because going back with Tab selects the field's text again, and
        // likewise 4 replaces 2. The first Return skips the inactive target and goes on to the
        // next in the list; the second clicks the button, after which no field takes "lost".
        Edit("", "'1 Tab '2 +Tab '3 Return '4 Return 'lost");
        Step(10);

        Assert.Equal(("3", "4", "", 1), (_field.text, next.text, hidden.text, clicks));

        InputField AddField(string name, float y)
        {
            var copy = _field.Object.Copy(_field.Object.Parent).Get<InputField>()!;
            (copy.Object.Name, copy.RectTransform.AnchoredPosition) = (name, new Vector2(0, y));
            return copy;
        }
    }

    [Fact]
    public void AHeldReturnEndsOneEditOnly()
    {
        // Resuming from inside the end event puts the field straight back into editing, so a
        // repeated Return would end it again unless held keys are ignored.
        _field.onEndEdit.AddListener(_ => _field.ResumeInputField(0));
        Edit("a");
        for (var repeat = 0; repeat < 3; repeat++)
        {
            // The key goes down three times without a release in between, which stands for a key
            // held down.
            InputFeed.KeyDown(Key.Return);
            Step();
        }

        Assert.Equal(["a"], _ends);
        Assert.True(_field.isFocused);
    }

    [Fact]
    public void DraggingBeyondTheLabelKeepsSelecting()
    {
        Edit("一二三四五六七八九十", "Home");
        InputFeed.MovePointer(new Vector2(670 + 21, 415));
        InputFeed.Press();
        Step();
        // This is 30 units beyond the right edge. The pointer rests there from now on, so any
        // further selecting is driven by time alone.
        InputFeed.MovePointer(new Vector2(800, 415));
        Step(2);
        var first = _field.selectionFocusPosition;

        Clock.Run(0.11);
        Assert.InRange(_field.selectionFocusPosition - first, 1, 3);
        Clock.Run(1);
        Assert.Equal(("一^二三四五六七八九十|", "六七八九十"), (State, _label.text));
    }

    [Fact]
    public void TheCaretBlinksAndASelectionHasAQuadForEachLine()
    {
        _field.lineType = LineType.MultiLineNewline;
        Edit("一\n二", "^A");
        // Two lines with a selection make two quads of four vertices.
        Assert.Equal(8, CaretMesh.VertexCount);

        Press("End");
        // The caret stands after one ideograph on the second line: -50 + 20 across, and 0 is where
        // that line begins, 25 below the top.
        Assert.Equal(new Vector3(-30, 0, 0), CaretMesh.Vertices[0].Position);
        Clock.Run(0.7);
        Assert.Equal(0, CaretMesh.VertexCount);
        Clock.Run(0.6);
        Assert.Equal(4, CaretMesh.VertexCount);

        // A blink rate of 0 keeps the caret shown for good.
        _field.caretBlinkRate = 0;
        Clock.Run(0.6);
        Assert.Equal(4, CaretMesh.VertexCount);
    }

    [Fact]
    public void ACopyKeepsTheSettingsAndWritesToItsOwnLabel()
    {
        (_field.contentType, _field.characterLimit, _field.text) = (ContentType.Pin, 3, "1");

        var copy = _field.Object.Copy(_field.Object.Parent).Get<InputField>()!;
        Assert.Equal(("1", ContentType.Pin), (copy.text, copy.contentType));
        // The limit of 3 cuts to "2a3" before the letter is refused, so "23" remains. The first
        // field's label must still show its own single star.
        copy.text = "2a345";

        Assert.Equal(("23", "**", "*"), (copy.text, copy.textComponent!.text, _label.text));
    }

    [Fact]
    public void RandomEditingKeepsTheCaretInView()
    {
        string[] keys =
        [
            "'a", "'王国", "'سلام", "'<b>", "Return", "Left", "Right", "+Left", "^+Right", "Up", "+Down", "Home", "End",
            "Backspace", "Delete", "^X", "^V",
        ];
        // The fixed seed repeats the same key sequences, so a failure can be reproduced.
        var random = new Random(3);
        foreach (var lines in new[] { LineType.MultiLineNewline, LineType.SingleLine })
        {
            _field.lineType = lines;
            for (var round = 0; round < 400; round++)
            {
                // A Return ends the edit in a single line, so the field is focused anew in each
                // round.
                _field.ActivateInputField();
                Step();
                Press(string.Join(' ', random.GetItems(keys, 3)));

                // The label must show an unbroken piece of the text, apart from joiners added at
                // its end. Its height stays within one or two lines, and the caret within the box
                // from 670 to 770, with a tenth for rounding.
                Assert.Contains(_label.text.TrimEnd('\u200D'), _field.text, StringComparison.Ordinal);
                Assert.InRange(_label.Layout.Size.Y, 25, 50);
                Assert.InRange(Input.CaretPosition.X, 669.9, 770.1);
            }
        }
    }

    private void Edit(string text, string keys = "")
    {
        _field.text = text;
        _field.ActivateInputField();
        // The frame lets the focus take hold before keys arrive, so the first key already finds
        // the selection made by focusing.
        Step();
        Press(keys);
    }

    /// <summary>
    /// Keys by name, with "^" for control and "+" for shift; "'" begins typed text. All arrive in one frame, but for what follows Return.
    /// </summary>
    private void Press(string keys)
    {
        foreach (var key in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Modifiers are worked out for typed text as well but not used there, so a "+" inside
            // typed text does no harm.
            var modifiers = (key.Contains('^') ? s_ctrl : 0) | (key.Contains('+') ? KeyModifiers.Shift : 0);
            if (key[0] == '\'')
                InputFeed.Type(key[1..]);
            else
                InputFeed.PressKey(Enum.Parse<Key>(key.TrimStart('^', '+')), modifiers);
        }

        // One frame more than there are Returns, so that what follows each Return gets a frame of
        // its own; an empty string still runs one.
        Step(keys.Split("Return").Length);
    }
}
