/*
 * Opens a dropdown by tapping it and checks the row chosen, where the list is placed and how it
 * closes. The constructor builds a box with a hidden list template holding one row, and
 * ValueChanged feeds the chosen indexes into _reports.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class DropdownTests : UITest
{
    private readonly Dropdown _dropdown;
    private readonly List<int> _reports = [];

    public DropdownTests()
    {
        var box = Plate(Root, 0, 400, 200, 40);
        var list = Plate(box, 0, 0, 0, 0).Rect()!;
        list.Pivot = Vector2.UnitY;
        list.SizeDelta = new Vector2(200, 30);
        var row = Plate(list.Object, 0, 0, 0, 0).Add<Toggle>().RectTransform;
        row.Pivot = Vector2.UnitY;
        row.Set(Vector2.UnitY, Vector2.One, Vector2.Zero, new Vector2(0, 30));
        list.Object.SetActive(false);
        var caption = Box(box, 0, 0, 200, 40).Object.Add<Text>();
        _dropdown = box.Add(new Dropdown { Template = list, Caption = caption, Options = ["a", "b", "c"] });
        _dropdown.ValueChanged.AddListener(_reports.Add);
    }

    /// <summary>
    /// Three rows of 30 make a list 90 high. Below a box at 400 the last row spans 310 to 340,
    /// centre 325. A box at 10 has no room below, so the list stands on its top edge at 50 and the
    /// last row is centred at 65.
    /// </summary>
    [Theory]
    [InlineData(400, 325)]
    [InlineData(10, 65)]
    public void ChoosesTheTappedRowOfAListThatStaysOnScreen(float y, float lastRowY)
    {
        _dropdown.RectTransform.AnchoredPosition = new Vector2(0, y);
        Tap(100, y + 20);
        Tap(100, lastRowY);

        Assert.Equal([2], _reports);
        Assert.Equal(("c", false), (_dropdown.Caption!.text, _dropdown.IsOpen));
    }

    [Fact]
    public void TapElsewhereOnlyClosesAndHidingLeavesNothingInTheWay()
    {
        var toggle = Plate(Root, 600, 0, 100, 100).Add<Toggle>();
        Tap(100, 420);
        // This tap is spent on closing the list and does not reach the toggle.
        Tap(650, 50);
        Assert.Equal((false, false), (_dropdown.IsOpen, toggle.IsOn));

        Tap(100, 420);
        // Hidden while open, so whatever caught the outside taps must go with it.
        _dropdown.Object.SetActive(false);
        Tap(650, 50);
        Assert.True(toggle.IsOn);
        Assert.Empty(_reports);
    }
}
