using System.Xml.Linq;
using static Content.Markup;

namespace Content;

/// <summary>A building for windows: a square that its solid parts fill, whatever size the window gives it.</summary>
internal static class BuildingPicture
{
    /// <summary>Small things are not blown up to fill it: it is at least this many cells wide.</summary>
    private const float LeastCells = 2;
    private const float RoomForShadow = 0.9f;

    public static XElement Of(string name, BuildingLook look)
    {
        var points = look.House.Model.Corners.Select(corner => HouseLens.Near.Project(corner.Position).AsVector2())
            .DefaultIfEmpty().ToList();
        var (least, most) = (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
        var side = Math.Max(Math.Max(most.X - least.X, most.Y - least.Y), LeastCells * HouseLens.PixelsPerCell)
            + RoomForShadow * HouseLens.PixelsPerCell;

        // A road is shown as a crossing, which tells more than a lone patch.
        if (look.House.Model.Corners.Count == 0)
        {
            const RoadLinks Crossing = RoadLinks.Up | RoadLinks.Down | RoadLinks.Left | RoadLinks.Right;
            side = look.Frame.Width;
            look = look with { Sprite = BuildingLook.RoadSprite(look.Style, Roads.SpriteName(Crossing, look.Style.Age)) };
        }

        var corner = (least + most - new Vector2(side)) / 2;
        return Tag("building_picture", ("name", name)).With(
            Placed("img_building", "image", new(look.Frame.Left, look.Frame.Top), new(look.Frame.Right, look.Frame.Bottom), look.Sprite),
            look.House.Marked(HouseAnchorKind.Sails).Select(sails =>
            {
                var hub = HouseLens.Near.Project(sails.Place).AsVector2();
                var reach = new Vector2(CityPropMaker.SailsReach * sails.Scale * HouseLens.PixelsPerCell);
                return Placed("img_sails", "building_sails", hub - reach, hub + reach, null);
            }));

        XElement Placed(string child, string style, Vector2 from, Vector2 to, string? sprite)
        {
            var (start, end) = ((from - corner) / side * 100, new Vector2(100) - (to - corner) / side * 100);
            return Tag(style, ("name", child), ("sprite", sprite), ("left", $"{Text(start.X)}%"), ("top", $"{Text(start.Y)}%"),
                ("right", $"{Text(end.X)}%"), ("bottom", $"{Text(end.Y)}%"));
        }
    }
}
