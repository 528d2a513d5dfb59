/*
 * Checks house recipes, road sprites, tint masks and the built city sprites. The recipe tests join
 * their text to Styles through Book, pick a civilisation and age with Style, and let HouseBuilder
 * turn a named prop into parts. The road and mask tests draw their own pictures and sample pixels,
 * while the last test reads the workspace's output, which must have been built before.
 */
using System.Numerics;
using SkiaSharp;
using static Content.RoadLinks;

namespace Content.Tests;

public sealed class HouseTests
{
    private const string Styles = """
        [civilisations]
        north id=1 manner=gabled
        south id=2 manner=domed
        [surfaces]
        cloth #ff0000
        wall #00ff00/#0000ff
        wall cloth civ=south
        [props]
        """;

    /// <summary>
    /// The wall of the north has one colour for age 1 and a second for age 2, which still holds at
    /// age 5. The line with civ=south puts the cloth's red in its place.
    /// </summary>
    [Theory]
    [InlineData("north", 1, 0x00FF00u)]
    [InlineData("north", 2, 0x0000FFu)]
    [InlineData("north", 5, 0x0000FFu)]
    [InlineData("south", 1, 0xFF0000u)]
    public void A_surface_follows_the_civilisation_and_the_age(string civilisation, int age, uint colour) =>
        Assert.Equal(Colours.Rgb(colour), Book("").Style(civilisation, age)["wall"].Colour);

    [Theory]
    [InlineData("north", 1, 1)]
    [InlineData("north", 3, 4)]
    [InlineData("north", 5, 1)]
    [InlineData("south", 4, 5)]
    public void Lines_hold_for_their_ages_and_civilisations(string civilisation, int age, int parts)
    {
        // Each block is one box, so the parts count the blocks that apply. The south at age 4 gets
        // the plain one, three repeated ones and its own: 1 + 3 + 1 = 5.
        var book = Book("hut\n  block 0 0\n  block 1 0 age=3-4 repeat=3\n  block 2 0 civ=south\nblock\n  box wall 0 0 0 1 1 1");

        Assert.Equal(parts, HouseBuilder.Build(book.Style(civilisation, age), "hut").Parts.Count);
    }

    /// <summary>
    /// A wrong part is reported at its own line, but a hut that contains itself at the line where
    /// the hut is declared.
    /// </summary>
    [Theory]
    [InlineData("  box wal 0 0 0 1 1 1", "(10)", "'wal' is no surface")]
    [InlineData("  box wall 0 0 0 1", "(10)", "numbers are needed")]
    [InlineData("  barrel 0 0", "(10)", "'barrel' is no part")]
    [InlineData("  box wall 0 0 0 1 1 1 trun=3", "(10)", "'trun'")]
    [InlineData("  box wall 0 0 0 1 1 1 civ=east", "(10)", "'east' is no civilisation")]
    [InlineData("  hut 0 0", "(9)", "a part of itself")]
    public void A_slip_in_a_recipe_is_reported_at_its_line(string part, string line, string problem)
    {
        var error = Assert.Throws<ContentException>(() => HouseBuilder.Build(Book($"hut\n{part}").Style("north", 1), "hut"));

        Assert.Contains(line, error.Message);
        Assert.Contains(problem, error.Message);
    }

    /// <summary>
    /// The sixteen numbers cover every combination of the four sides, from a single link to all of
    /// them and none.
    /// </summary>
    [Theory]
    [InlineData(1, Up)]
    [InlineData(2, Down)]
    [InlineData(3, Left)]
    [InlineData(4, Right)]
    [InlineData(5, Left | Right)]
    [InlineData(6, Up | Down)]
    [InlineData(7, Up | Left | Right)]
    [InlineData(8, Down | Left | Right)]
    [InlineData(9, Up | Down | Left)]
    [InlineData(10, Up | Down | Right)]
    [InlineData(11, Up | Left)]
    [InlineData(12, Down | Right)]
    [InlineData(13, Down | Left)]
    [InlineData(14, Up | Right)]
    [InlineData(15, Up | Down | Left | Right)]
    [InlineData(16, None)]
    public void A_road_reaches_the_neighbours_that_its_number_stands_for(int number, RoadLinks links)
    {
        using var road = Roads.Draw(Roads.Shapes.Single(shape => Roads.SpriteName(shape, 4) == $"build_200_4_{number}"), age: 4);
        var city = new Model();
        // The model only serves to turn directions as the city is turned. The scope must stay open
        // while the loop below calls Place.
        using var turned = city.At(Vector3.Zero, Lens.CityYaw);
        (RoadLinks Link, Vector3 Way)[] sides =
            [(Up, Vector3.UnitZ), (Down, -Vector3.UnitZ), (Left, -Vector3.UnitX), (Right, Vector3.UnitX)];
        foreach (var (link, way) in sides)
        {
            // Project gives an offset from the picture's middle, so half the size is added. The
            // factor 0.49 samples just short of half a unit from the centre, and the pixel there
            // must be nearly opaque exactly when the road has that link.
            var edge = HouseLens.Near.Project(city.Place(way * 0.49f));
            Assert.Equal(links.HasFlag(link), road.GetPixel((int)(road.Width / 2f + edge.X), (int)(road.Height / 2f + edge.Y)).Alpha > 200);
        }
    }

    [Fact]
    public void Each_mask_lies_where_its_sprite_lies()
    {
        using var checkout = new ScratchCheckout();
        var output = checkout.Workspace.Output;
        var atlas = new MaskedAtlas("maker", "atlas", "masks");
        for (var size = 1; size <= 4; size++)
        {
            var model = new Model();
            // The tint identifies the ball: 1/5 of 255 is 51, so ball 3 must show 153 in the
            // mask's red channel. The radii 2, 3, 1 and 2 give the atlas sprites of unequal size
            // to place.
            model.Ball(Surface.Of(0x808080) with { Tint = size / 5f }, Vector3.Zero, size % 3 + 1);
            atlas.Add($"ball_{size}", new Lens(8) { Mask = true, GroundShadow = 0 }.Draw(model), 1);
        }

        atlas.Write(output);

        using var masks = SKBitmap.Decode(Path.Combine(output, "textures", "masks.png"));
        using var page = SKBitmap.Decode(Path.Combine(output, "atlases", "atlas", "maker.0.png"));
        // The mask has half the page's size, rounded up, so a page 5 pixels wide needs a mask of
        // 3. Positions on the page are halved below for the same reason.
        Assert.Equal(new SKSizeI((page.Width + 1) / 2, (page.Height + 1) / 2), masks.Info.Size);
        for (var size = 1; size <= 4; size++)
        {
            var rect = new BuiltSprites(output)[$"atlas[ball_{size}]"].Entry.Rect;
            Assert.Equal(size * 51, masks.GetPixel((rect[0] + rect[2] / 2) / 2, (rect[1] + rect[3] / 2) / 2).Red);
        }
    }

    [Fact]
    public void Every_building_of_the_tables_is_drawn_for_every_civilisation_and_age()
    {
        var workspace = Workspace.Find();
        var sprites = new BuiltSprites(workspace.Output);
        // The case for 200 has to come before > 50, which would match it too. It asks for number
        // 16, the road without links.
        var names = TableSource.ReadAll(workspace)["CityModelData"].Rows.Select(row => row.Cells).Select(cells => int.Parse(cells[1]) switch
        {
            200 => $"city_building_{cells[3]}[build_200_{cells[3]}_16]",
            > 50 => $"city_props[build_{cells[1]}]",
            _ => $"city_building_{cells[3]}[build_{cells[1]}_{cells[2]}]",
        }).ToList();

        Assert.NotEmpty(names);
        Assert.All(names, name => Assert.NotNull(sprites.Find(name)));
    }

    private static HouseBook Book(string recipes) => new(RecipeLine.Parse("houses.txt", $"{Styles}\n{recipes}"));
}
