/*
 * Plays small scripts against a shop built in the constructor and checks what they do to the
 * purse, or the message with which they fail. Play writes the lines, parted by bars, to a
 * temporary file and runs it with the test's clock. xUnit makes a new instance for every case, so
 * each script starts with 1,000 coins and a list at its top.
 */
using Engine.UI;

namespace Engine.Tests;

/// <summary>Scripts on a shop: a purse of 1,000 and a list of thirty rows, each with its name, its price and a button.</summary>
public sealed class ScriptFileTests : UITest
{
    private readonly string _file = Path.GetTempFileName();

    public ScriptFileTests()
    {
        var coins = 1000;
        var purse = Box(Root, 600, 500, 200, 30, "purse").Object.Add(new Text { text = "1,000" });
        Box(Root, 600, 400, 200, 30, "rounded").Object.Add(new Text { text = "2.4M" });
        var list = Plate(Root, 100, 100, 400, 200, "list").Add<RectMask2D>().Object;
        // The content's top meets the list's top, as -1000 + 1200 = 200. Row 1 lies at 1160 and
        // rows 1 to 5 fill the 200 units in view, so a script has to scroll before it can tap row
        // 25.
        var content = Box(list, 0, -1000, 400, 1200);
        list.Add(new ScrollRect { Content = content, Horizontal = false });
        for (var i = 1; i <= 30; i++)
        {
            var (row, price) = (Box(content.Object, 0, 1200 - (i * 40), 400, 40, "row").Object, i * 10);
            Box(row, 0, 0, 100, 40, "name").Object.Add(new Text { text = $"Ware {i}" });
            Box(row, 100, 0, 100, 40, "price").Object.Add(new Text { text = $"<color=#123456>{price}</color>" });
            // price is declared inside the loop, so each button keeps its own, while coins is one
            // variable that all the buttons lower.
            Plate(row, 300, 0, 100, 40, "buy").Add<Button>().Clicked.AddListener(() => purse.text = $"{coins -= price}");
        }

        Plate(Root, 900, 100, 100, 40, "broken").Add<Button>().Clicked.AddListener(() => Log.Error("It has broken."));
    }

    public override void Dispose()
    {
        File.Delete(_file);
        base.Dispose();
    }

    /// <summary>
    /// A click counts on release over the button, once however long it was held. In the second
    /// script "re 2" also fits Ware 20 to 29, but 980 = 1000 - 20 shows that row 2 was bought.
    /// </summary>
    [Theory]
    [InlineData("remember had purse|scroll list \"=Ware 25\"|remember price \"=Ware 25/^price\"|tap \"=Ware 25/^buy\"|check purse = $had - $price|check purse = 750")]
    [InlineData("scroll list \"=Ware 30\"|scroll list \"=Ware 2\"|tap \"~re 2/^buy\"|expect purse 980")]
    [InlineData("doubletap buy|check purse = 980")]
    [InlineData("press buy|pause 0.5|check purse = 1000|release|check purse = 990|hold buy 2|check purse = 980")]
    [InlineData("press buy|move by 500,0|release|check purse = 1000")]
    [InlineData("tolerate broken|tap broken")]
    public void A_script_plays(string lines) => Play(lines);

    [Fact]
    public void A_point_means_the_same_place_in_a_larger_window()
    {
        Screen.Resize(2880, 1620);
        Step();
        // The middle of the first buy button: x = 100 + 300 + 50, y = 100 - 1000 + 1160 + 20.
        Play("tap 450,280|check purse = 990");
    }

    [Theory]
    [InlineData("tap buy|check purse = 1000", "(2): check purse = 1000: After 1 s: it is not so that 990 = 1000.")]
    [InlineData("remember much rounded", "no exact whole number")]
    [InlineData("check purse > $never", "$never has not been remembered")]
    [InlineData("scroll list \"=Ware 31\"", "is nowhere")]
    [InlineData("tap \"=Ware 25/^buy\"", "covered")]
    [InlineData("tap broken|pause 1", "(1): tap broken: An error was logged: It has broken.")]
    public void A_script_fails_at_its_line(string lines, string message) =>
        Assert.Contains(message, Assert.Throws<ScriptException>(() => Play(lines)).Message);

    private void Play(string lines)
    {
        File.WriteAllLines(_file, lines.Split('|'));
        // Patience sets how long a check may wait to come true, hence the "After 1 s" in the
        // expected message.
        new ScriptFile(new ScriptDriver(Clock) { Patience = 1 }).Play(_file);
    }
}
