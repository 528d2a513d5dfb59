/*
 * Assembles finished sprites into pictures of a sample city, to show how they fit together.
 * Compose goes through the civilisations and draws five ages by day and the fourth by night. Draw
 * lays grass, then roads, then everything that stands up, with LayRoads and LayWall working out
 * what goes where. By night each sprite passes through Darken, which needs the mask texture from
 * the workspace's output, so the building atlases must have been written before.
 */
using SkiaSharp;

namespace Content;

/// <summary>Lays the built sprites out as the plan <c>sample_city</c> says, for each civilisation, by day and by night.</summary>
internal sealed class CitySheet : ISheet
{
    private const int HalfSide = 15;

    /// <summary>The piece beside a corner is pushed back by two merlons, so that it ends at the tower's face.</summary>
    private const float LastPiece = HalfSide - 1 - 2f / 3;

    private static readonly Vector3 s_moonlight = new(0.36f, 0.42f, 0.64f);

    public string Name => "city";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        var book = new HouseBook(workspace);
        foreach (var civilisation in book.Civilisations)
        {
            foreach (var (age, night) in new[] { (1, false), (2, false), (3, false), (4, false), (5, false), (4, true) })
            {
                var style = book.Style(civilisation, age);
                var picture = Pictures.Draw(2400, 1800, 1, canvas => Draw(canvas, workspace, sprites, style, night));
                yield return ($"city_{civilisation.Key}_{age}{(night ? "_night" : "")}", picture);
            }
        }
    }

    private static void Draw(SKCanvas canvas, Workspace workspace, BuiltSprites sprites, HouseStyle style, bool night)
    {
        // The mask is loaded only for night pictures and covers a whole atlas, so Darken has to be
        // told where a sprite lies in it.
        using var lights = night ? SKBitmap.Decode(Path.Combine(workspace.Output, "textures", $"{HouseMaker.MaskName(style)}.png")) : null;
        var plan = style.Book.Find("sample_city")!.Parts.ConvertAll(line => new HousePart(line, style));
        var atlas = HouseMaker.AtlasName(style.Age);
        using var grass = DrawGrass(night ? s_moonlight : Vector3.One);
        canvas.Put(grass, SKRect.Create(2400, 1800));
        canvas.Translate(1200, 980);
        // Roads lie flat and are drawn before all else, so they need no sorting.
        foreach (var (at, links) in LayRoads(plan))
            Put(sprites[$"{atlas}[{Roads.SpriteName(links)}]"], at, null);

        var things = plan.Where(part => part.Line.Name != "road").Select(part => (part.Line.Name, At: new Vector2(part[0], part[1])));
        // Far things come first so that nearer ones cover them. A larger x + z is farther: the
        // tower at (15, 15) is drawn before the one at (-15, -15).
        foreach (var (name, at) in things.Concat(LayWall()).OrderByDescending(thing => thing.At.X + thing.At.Y))
        {
            // A name is looked up among the shared props first, and only otherwise as a building
            // of this age and civilisation. Props get no mask, so at night they are only dimmed.
            if (sprites.Find($"{CityPropMaker.Atlas}[{name}]") is { } prop)
                Put(prop, at, null);
            else
                Put(sprites[$"{atlas}[{HouseMaker.SpriteName(style.Book.Find(name)!, style.Civilisation)}]"], at, lights);
        }

        void Put(BuiltSprite sprite, Vector2 at, SKBitmap? mask)
        {
            var turned = Vector3.Transform(new Vector3(at.X, 0, at.Y), Matrix4x4.CreateRotationY(float.DegreesToRadians(Lens.CityYaw)));
            // A sprite without a pivot is placed by its middle.
            var (point, rect, pivot) = (HouseLens.Daylight.Project(turned), sprite.Entry.Rect, sprite.Entry.Pivot ?? [0.5f, 0.5f]);
            // The picture is as large as the sprite's rectangle in the atlas, so its pixels match
            // those of the mask one to one when it is darkened.
            using var picture = Pictures.Draw(rect[2], rect[3], 1, own => sprite.Stretch(own, SKRect.Create(rect[2], rect[3])));
            if (night)
                Darken(picture, mask, rect[0], rect[1]);
            // The pivot counts from the bottom, the canvas from the top. With a pivot of 0.5 and
            // 0.12, a sprite of 100 by 200 starts 50 pixels left of the point and 176 above it.
            canvas.Put(picture, SKRect.Create(point.X - pivot[0] * rect[2], point.Y - (1 - pivot[1]) * rect[3], rect[2], rect[3]));
        }
    }

    private static SKBitmap DrawGrass(Vector3 light)
    {
        const int side = 400;
        var grass = Pictures.Blank(side, side);
        grass.Pixels = [.. Enumerable.Range(0, side * side).Select(index => ToColour(Blade(index % side, index / side) * light, 255))];
        return grass;

        static Vector3 Blade(float x, float y) =>
            Vector3.Lerp(new(0.33f, 0.57f, 0.36f), new(0.52f, 0.7f, 0.36f), Noise.Fractal(x / 45, y / 45, 5));
    }

    private static IEnumerable<(Vector2 At, RoadLinks Links)> LayRoads(List<HousePart> plan)
    {
        // A set, so that a cell where roads cross is drawn once.
        var cells = new HashSet<Vector2>();
        foreach (var road in plan.Where(part => part.Line.Name == "road"))
        {
            // Both ends are included: a road from 0 to 3 covers four cells.
            for (var x = road[0]; x <= road[2]; x++)
            {
                for (var z = road[1]; z <= road[3]; z++)
                    cells.Add(new(x, z));
            }
        }

        // Links are looked up only when all roads are in the set, so crossing and touching roads
        // join whichever line they came from.
        return cells.Select(cell => (cell, Link(cell + Vector2.UnitY, RoadLinks.Up) | Link(cell - Vector2.UnitY, RoadLinks.Down)
            | Link(cell - Vector2.UnitX, RoadLinks.Left) | Link(cell + Vector2.UnitX, RoadLinks.Right)));

        RoadLinks Link(Vector2 neighbour, RoadLinks link) => cells.Contains(neighbour) ? link : RoadLinks.None;
    }

    private static IEnumerable<(string Name, Vector2 At)> LayWall()
    {
        yield return ("gate", new(0, -HalfSide));
        yield return ("gate_across", new(-HalfSide, 0));
        foreach (var side in new[] { -HalfSide, HalfSide })
        {
            yield return ("watch_tower", new(side, -HalfSide));
            yield return ("watch_tower", new(side, HalfSide));
            // Steps from -14 to 14 by twos, because a wall piece is two cells long.
            for (var along = 1 - HalfSide; along < HalfSide; along += 2)
            {
                // Leaves out -2, 0 and 2 on the two sides that have a gate in their middle.
                if (side < 0 && Math.Abs(along) < 4)
                    continue;
                // Only the outermost pieces are moved, from 14 to about 13.33.
                var place = Math.Clamp(along, -LastPiece, LastPiece);
                yield return ("wall_along_x", new(place, side));
                yield return ("wall_along_z", new(side, place));
            }
        }
    }

    /// <summary>Does what the material <c>city_building_night</c> does.</summary>
    private static void Darken(SKBitmap picture, SKBitmap? mask, int left, int top)
    {
        var pixels = picture.Pixels;
        for (var index = 0; index < pixels.Length; index++)
        {
            var lights = mask == null
                ? Vector3.Zero
                : Surface.ToVector(mask.GetPixel(left + index % picture.Width, top + index / picture.Width));
            var colour = Surface.ToVector(pixels[index]);
            // The mask's Z adds warm light that is multiplied by the sprite's own colour, while
            // its Y replaces the colour with a glow. Without a mask both are zero and only
            // moonlight remains.
            var lit = colour * (s_moonlight + new Vector3(1.05f, 0.62f, 0.05f) * lights.Z);
            pixels[index] = ToColour(Vector3.Lerp(lit, new Vector3(1, 0.74f, 0.3f) + colour * 0.2f, lights.Y), pixels[index].Alpha);
        }

        picture.Pixels = pixels;
    }

    private static SKColor ToColour(Vector3 colour, byte alpha)
    {
        // Glowing pixels can exceed 1, as 1 + 0.2 does for a white one, and would overflow the
        // byte without this limit.
        colour = Vector3.Min(colour, Vector3.One) * 255;
        return new SKColor((byte)colour.X, (byte)colour.Y, (byte)colour.Z, alpha);
    }
}
