/*
 * Builds the window template of one building by projecting its solid to sprite pixels, laying a
 * square around the result and placing the sprite in it by percentages. The square follows the
 * solid's corners and not the sprite's frame, so the image may reach past it. A look without a
 * solid, as roads have, becomes a small street scene instead. Both ways end in Placed, which needs
 * all its points in the same pixel space as the square's corner.
 */
using System.Xml.Linq;
using SkiaSharp;
using static Content.Markup;

namespace Content;

/// <summary>A building for windows: a square that its solid parts fill, whatever size the window gives it.</summary>
internal static class BuildingPicture
{
    /// <summary>Small things are not blown up to fill it: it is at least this many cells wide.</summary>
    private const float LeastCells = 2;
    /// <summary>
    /// In cells, and shared by both sides: the square is centred, so 0.45 is left at each edge of
    /// the longer extent.
    /// </summary>
    private const float RoomForShadow = 0.9f;

    /// <summary>Somebody on a road, in pixels around his feet.</summary>
    private static readonly SKRectI s_person = new(-25, -46, 25, 4);

    public static XElement Of(string name, BuildingLook look)
    {
        // This must come first, because Aggregate throws on an empty list.
        if (look.House.Model.Corners.Count == 0)
            return Crossing(name, look.Style);

        var points = look.House.Model.Corners.Select(corner => HouseLens.Near.Project(corner.Position).AsVector2()).ToList();
        var (least, most) = (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
        // A solid 1 cell wide and high is raised to 2 and gets a square of 2.9 cells; one of 4 by
        // 3 gets 4.9.
        var side = Math.Max(Math.Max(most.X - least.X, most.Y - least.Y), LeastCells * HouseLens.PixelsPerCell)
            + RoomForShadow * HouseLens.PixelsPerCell;

        var corner = (least + most - new Vector2(side)) / 2;
        return Tag("building_picture", ("name", name)).With(
            Placed("img_building", "image", new(look.Frame.Left, look.Frame.Top), new(look.Frame.Right, look.Frame.Bottom), look.Sprite,
                corner, side),
            look.House.Marked(HouseAnchorKind.Sails).Select(sails =>
            {
                // The sails are a separate object, centred on the projected hub, and their reach
                // grows with the scale of the anchor.
                var hub = HouseLens.Near.Project(sails.Place).AsVector2();
                var reach = new Vector2(CityPropMaker.SailsReach * sails.Scale * HouseLens.PixelsPerCell);
                return Placed("img_sails", "building_sails", hub - reach, hub + reach, null, corner, side);
            }));
    }

    /// <summary>A lone patch of road tells nothing, so two streets cross between trees.</summary>
    private static XElement Crossing(string name, HouseStyle style)
    {
        // The nine pieces form a cross five cells long each way. Each outermost piece links only
        // back towards the middle, so the streets end there.
        const RoadLinks Across = RoadLinks.Left | RoadLinks.Right, Along = RoadLinks.Up | RoadLinks.Down;
        const float Side = 5.4f * HouseLens.PixelsPerCell;
        (float X, float Z, RoadLinks Links)[] streets =
        [
            (0, 0, Across | Along), (1, 0, Across), (-1, 0, Across), (0, 1, Along), (0, -1, Along),
            (2, 0, RoadLinks.Left), (-2, 0, RoadLinks.Right), (0, 2, RoadLinks.Down), (0, -2, RoadLinks.Up),
        ];
        (float X, float Z, int Type)[] trees = [(1.2f, 1.2f, 51), (-1.3f, 1.3f, 53), (1.3f, -1.3f, 54)];
        (float X, float Z, string Figure)[] people = [(1.3f, 0, "unit_worker_female[move_3_0]"), (0, -1.6f, "unit_worker_male[move_1_0]")];

        // The trees rise above the middle of the ground.
        var corner = new Vector2(0, -0.7f * HouseLens.PixelsPerCell) - new Vector2(Side / 2);
        return Tag("building_picture", ("name", name)).With(
            streets.Select((street, i) => Piece($"img_road{i}", street.X, street.Z, Roads.Frame,
                BuildingLook.RoadSprite(style, Roads.SpriteName(street.Links, style.Age)))),
            trees.Select(tree => (tree, Look: BuildingLook.Of(style, tree.Type)))
                .Select(made => Piece($"img_tree{made.tree.Type}", made.tree.X, made.tree.Z, made.Look.Frame, made.Look.Sprite)),
            people.Select((person, i) => Piece($"img_person{i}", person.X, person.Z, s_person, person.Figure, "icon")));

        XElement Piece(string child, float x, float z, SKRectI frame, string sprite, string style = "image")
        {
            // Places are given along the city's grid, so they are turned by the yaw into the
            // solid's own axes before projection. This is the reverse of BuildingLook.ToGrid.
            var place = Vector3.Transform(new Vector3(x, 0, z), Matrix4x4.CreateRotationY(float.DegreesToRadians(Lens.CityYaw)));
            var pivot = HouseLens.Near.Project(place).AsVector2();
            // A frame is counted from its pivot, so adding the projected pivot moves it into the
            // picture's pixels.
            return Placed(child, style, pivot + new Vector2(frame.Left, frame.Top), pivot + new Vector2(frame.Right, frame.Bottom), sprite,
                corner, Side);
        }
    }

    private static XElement Placed(string child, string style, Vector2 from, Vector2 to, string? sprite, Vector2 corner, float side)
    {
        // Right and bottom are measured inwards from the far edges. With a side of 200 and its
        // corner at 0, a piece from x = 50 to 120 gets left 25% and right 40%. Values below 0 mean
        // that it sticks out.
        var (start, end) = ((from - corner) / side * 100, new Vector2(100) - (to - corner) / side * 100);
        // A null sprite writes no attribute, as for the sails.
        return Tag(style, ("name", child), ("sprite", sprite), ("left", $"{Text(start.X)}%"), ("top", $"{Text(start.Y)}%"),
            ("right", $"{Text(end.X)}%"), ("bottom", $"{Text(end.Y)}%"));
    }
}
