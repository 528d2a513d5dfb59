/*
 * Builds small figures from text recipes and checks their poses, drawings and error messages. Read
 * puts a recipe behind the shared Library, parses both as one book and returns its first figure;
 * Pose then gives the model for a state and frame, and FigureMaker.Draw the picture and mask. The
 * last test compares the unit names in the asset tables with the figures of the real book.
 */
using System.Numerics;
using SkiaSharp;

namespace Content.Tests;

public sealed class FigureTests
{
    /// <summary>
    /// Ends with the figures header and a blank line, which supplies the line break that keeps an
    /// appended recipe off the header.
    /// </summary>
    private const string Library = """
        [surfaces]
        own #3a7ce4 tinted
        [states]
        idle frames=4
        fall frames=3 once
        [motions]
        rest
        lift
          arm y=1
        lift-idle
          arm y=0,2
        lift-fall
          arm y=0,2
        lag
          arm y=0,2 lag=0.5
        shed
          arm grow=-1
        [parts]
        loop
          loop
        [figures states=idle,fall moves=rest]

        """;

    /// <summary>
    /// The steady lift of 1 is added to the state's own 0 to 2. Idle loops, so frame 3 is on its
    /// way back at 1 + 1 = 2; fall ends at 1 + 2 = 3. With lag=0.5, the second motion is half a
    /// cycle on at frame 0 and adds 2.
    /// </summary>
    [Theory]
    [InlineData("lift", "idle", 0, 1)]
    [InlineData("lift", "idle", 2, 3)]
    [InlineData("lift", "idle", 3, 2)]
    [InlineData("lift", "fall", 1, 2)]
    [InlineData("lift", "fall", 2, 3)]
    [InlineData("lift,lag", "idle", 0, 3)]
    public void MotionsAddUpAndOnlyLoopsReturn(string moves, string state, int frame, float height)
    {
        var figure = Read($"man moves={moves}\n  joint arm on=root\n  joint hand on=arm at=1,0,0\n  box own size=0.2");

        var middle = Middle(figure.Pose(figure.States.Single(known => known.Name == state), frame, yaw: 0, sides: 8));

        Assert.Equal(0, Vector3.Distance(new Vector3(1, height, 0), middle), 0.001);
    }

    [Theory]
    [InlineData(0, 0, -1)]
    [InlineData(1, -1, -1)]
    [InlineData(2, -1, 0)]
    [InlineData(3, -1, 1)]
    [InlineData(4, 0, 1)]
    public void FacingsTurnFromAwayOverTheLeftToTheViewer(int facing, int across, int down)
    {
        var figure = Read("man\n  ball own at=0,0,1 r=0.1");

        var drawn = FigureMaker.Draw(figure, figure.States[0], facing, frame: 0);

        var nose = Pictures.VisibleBounds(drawn.Picture);
        // The division is between whole numbers, so an offset of less than 5 pixels counts as
        // centred. Picture y grows downwards, hence -1 for away from the viewer.
        Assert.Equal((across, down), (Math.Sign((nose.MidX - drawn.Origin.X) / 5), Math.Sign((nose.MidY - drawn.Origin.Y) / 5)));
    }

    [Fact]
    public void OnlyTintedSurfacesAreInTheMask()
    {
        // Both balls have the same colour, but only the left one gets it through the tinted
        // surface, so the mask cannot be going by colour.
        var figure = Read("man\n  ball own at=-1,0,0 r=0.4\n  ball #3a7ce4 at=1,0,0 r=0.4");

        var drawn = FigureMaker.Draw(figure, figure.States[0], facing: 0, frame: 0);

        Assert.Equal((255, 0), (MaskAt(-40).Red, MaskAt(40).Red));

        SKColor MaskAt(int x) => drawn.Mask!.GetPixel(drawn.Origin.X + x, drawn.Origin.Y);
    }

    [Theory]
    [InlineData("man\n  on root in=fall\n  ball own r=1", false, true)]
    [InlineData("man moves=shed\n  joint arm on=root\n  joint hand on=arm\n  ball own r=1", false, false)]
    public void ThingsCanBeAbsent(string recipe, bool whenIdle, bool whenFalling)
    {
        var figure = Read(recipe);

        Assert.Equal([whenIdle, whenFalling], figure.States.Select(state => figure.Pose(state, 0, 0, 8).Triangles.Count > 0));
    }

    [Fact]
    public void ALimbThatIsLongerThanTheWayBends()
    {
        // A limb of 10 over a way of 6 bends into two halves of 5. Half the way is 3, so the knee
        // stands out by the root of 25 - 9, which is 4, along the bend direction z.
        var figure = Read("man\n  joint foot on=root at=0,-6,0\n  on root\n  link own to=foot r=0.01 length=10 bend=0,0,1");

        var corners = figure.Pose(figure.States[0], 0, 0, 8).Corners.ConvertAll(corner => corner.Position);

        Assert.Equal(4, corners.Max(corner => corner.Z), 0.05);
        Assert.Equal(-6, corners.Min(corner => corner.Y), 0.05);
    }

    [Theory]
    [InlineData("man moves=dance", "'dance' is no motion")]
    [InlineData("man states=swim", "'swim' is no state")]
    [InlineData("man\n  on tail", "'tail' is no joint")]
    [InlineData("man\n  hat", "'hat' is no solid and no part")]
    [InlineData("man\n  loop", "uses itself")]
    [InlineData("man\n  ball own r=1 radius=2", "'radius' is none of")]
    [InlineData("man\n  ball velvet r=1", "'velvet' is no colour")]
    public void SlipsAreNamed(string recipe, string problem) =>
        Assert.Contains(problem, Assert.Throws<ContentException>(() => Read(recipe)).Message);

    [Fact]
    public void EveryUnitThatTheTablesNameHasAFigure()
    {
        var workspace = Workspace.Find();
        var drawn = new FigureBook(RecipeLine.Read(workspace, FigureBook.Folder)).Figures.Select(figure => $"unit_{figure.Head.Name}");
        var named = workspace.Files("assets/tables", "*.csv")
            .SelectMany(file => File.ReadAllText(file).Split([',', '|', '\n', '\r', '"']))
            .Where(cell => cell.StartsWith("unit_", StringComparison.Ordinal))
            .ToList();

        // An empty list would make the comparison below pass without checking a single unit.
        Assert.NotEmpty(named);
        Assert.Empty(named.Except(drawn));
    }

    private static Figure Read(string recipe)
    {
        var book = new FigureBook(RecipeLine.Parse("figures.txt", Library + recipe));
        return new Figure(book, book.Figures[0]);
    }

    /// <summary>
    /// The mean of the corners is the middle only for an evenly built solid, such as the box used
    /// above.
    /// </summary>
    private static Vector3 Middle(Model model) =>
        model.Corners.Aggregate(Vector3.Zero, (sum, corner) => sum + corner.Position) / model.Corners.Count;
}
