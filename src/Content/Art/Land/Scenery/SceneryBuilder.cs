/*
 * Builds the model of one piece of scenery from a province's recipe. Build asks MakingOf for the
 * recipe names and hands them to the method for that kind of piece, which adds plants, boulders,
 * crags or a massif to the shared model. Plants go through HouseBuilder, rock through lofts and
 * sheets whose paints are made here. The shapes draw on one Chance in sequence, so adding or
 * moving a draw alters what is built after it.
 */
using Tables;

namespace Content;

/// <summary>Models one piece of a province's scenery, in world units.</summary>
internal sealed class SceneryBuilder(HouseStyle style, RecipeLine province, IReadOnlyList<RecipeLine> outlines, Chance chance)
{
    /// <summary>World units for each cell of a tree's recipe.</summary>
    private const float TreeScale = 0.66f;
    private const float GroveRadius = 2.1f;

    /// <summary>
    /// Build fills and returns this same model, so a builder serves for one piece; a second call
    /// would add to the first.
    /// </summary>
    private readonly Model _model = new() { Sides = 8 };
    private readonly string[] _footTrees = province.List("foot");
    private readonly bool _isPointed = !province.Has("profile");
    /// <summary>
    /// Looked up as the builder is made, whatever kind of piece follows.
    /// </summary>
    private readonly Surface _rock = province.Convert(province.Text("rock"), name => style[name]);

    /// <summary>What a piece is made of. Provinces in which that is the same share its picture.</summary>
    public static string MakingOf(RecipeLine province, Scenery look)
    {
        // A thicket's making is two names, the chosen plant and the first of the list, which
        // serves as its grass. Build splits them at the blank, so the names can't contain one.
        return look.Kind switch
        {
            SceneryKind.Tree => Choice("trees"),
            SceneryKind.Grove => Choice("groves"),
            SceneryKind.Thicket => $"{Choice("plants")} {province.List("plants")[0]}",
            SceneryKind.Drift => Choice("drifts"),
            SceneryKind.Reeds => province.Text("shore"),
            SceneryKind.Sign => province.Text("sign"),
            _ => $"{province.Text("rock")} {look.Variant}",
        };

        string Choice(string key) =>
            province.List(key).ElementAtOrDefault(look.Variant - 1) ?? throw province.Error($"'{key}' takes more than {look.Variant - 1}");
    }

    public Model Build(Scenery look)
    {
        var making = MakingOf(province, look);
        switch (look.Kind)
        {
            case SceneryKind.Tree:
                _model.Sides = 12;
                AddPlant(making, Vector2.Zero, 1);
                break;
            case SceneryKind.Grove:
                AddGrove((style.Book.Find(making) ?? throw province.Error($"there is no stand '{making}'")).Head);
                break;
            case SceneryKind.Thicket:
                AddThicket(making.Split(' '));
                break;
            case SceneryKind.Drift:
                AddDrift(making, count: 60, new Vector2(2.1f, 1.9f));
                break;
            case SceneryKind.Reeds:
                AddDrift(making, count: 12, new Vector2(1, 0.5f));
                break;
            case SceneryKind.Sign:
                AddPlant(making, Vector2.Zero, 1.25f);
                break;
            case SceneryKind.Rocks:
                AddRocks(Vector2.Zero, 0.3f + 0.1f * look.Variant);
                break;
            default:
                AddMountain(outlines[look.Variant - 1], capped: look.Kind == SceneryKind.Mountain);
                break;
        }

        return _model;
    }

    private static Vector3 OnGround(Vector2 at) => new(at.X, 0, at.Y);

    /// <summary>
    /// Angle 0 points along +Z and a quarter turn along +X, so angles around 3.14 point to -Z, the
    /// viewer's side, where the ranges below put what should be seen.
    /// </summary>
    private static Vector2 Towards(float angle) => new(MathF.Sin(angle), MathF.Cos(angle));

    private void AddPlant(string recipe, Vector2 at, float size)
    {
        // The scope places whatever HouseBuilder adds until it is disposed.
        using (_model.At(OnGround(at), Lens.CityYaw + chance.Next(-30, 30), scale: TreeScale * size))
            new HouseBuilder(_model, style).Add(recipe);
    }

    /// <summary>Trees of one kind, lower towards the edge, and undergrowth where it ends towards the viewer.</summary>
    private void AddGrove(RecipeLine stand)
    {
        var (trees, edge, spots) = (stand.List("trees"), stand.Text("edge"), new List<Vector2>());
        // Tries random spots and skips those that crowd others, so the number of trees varies; the
        // limit ends the search when the grove is full.
        for (var attempt = 0; attempt < 250; attempt++)
        {
            var at = chance.InDisc(GroveRadius);
            if (spots.Exists(other => Vector2.Distance(other, at) < stand.Number("spacing", 0.66f) || IsInLine(other - at)))
                continue;
            spots.Add(at);
            AddPlant(chance.Pick(trees), at, chance.Next(0.95f, 1.45f) - 0.16f * at.Length());
        }

        for (var left = 9; left > 0; left--)
        {
            // Nine plants from about 1.78 to 4.5 radians, an arc centred on the viewer's side.
            var at = Towards((left * 0.34f) + 1.44f + chance.Next(-0.2f, 0.2f)) * (GroveRadius * chance.Next(0.84f, 1.06f));
            AddPlant(edge, at, chance.Next(0.8f, 1.6f));
        }

        // Crowns that stand exactly above one another would look like a single one.
        static bool IsInLine(Vector2 apart) => Math.Abs(apart.X) < 0.2f && Math.Abs(apart.Y) < 1.2f;
    }

    /// <summary>One plant of the province's undergrowth, with smaller ones and grass around it.</summary>
    private void AddThicket(string[] plantAndGrass)
    {
        AddPlant(plantAndGrass[0], Vector2.Zero, 1.25f);
        var first = chance.Next(0, MathF.Tau);
        for (var left = 4; left > 0; left--)
        {
            var at = Towards(first + left * 1.3f) * (0.2f + 0.13f * left);
            // From the outside in: grass at 0.72, plant at 0.59, grass at 0.46, plant at 0.33.
            AddPlant(plantAndGrass[left % 2 == 0 ? 1 : 0], at, chance.Next(0.55f, 0.9f));
        }
    }

    /// <summary>
    /// Many of one plant, densest and tallest in the middle. They are spread evenly: a drift is seen by the dozen, so nothing of its outline
    /// may be known again.
    /// </summary>
    private void AddDrift(string plant, int count, Vector2 reach)
    {
        const float GoldenAngle = 2.4f;
        var first = chance.Next(0, MathF.Tau);
        for (var left = count; left > 0; left--)
        {
            // Turning by the golden angle keeps plants from lining up in spokes. A power of 0.5
            // would spread them evenly over the area; with 0.7 half of them lie within 0.62 of the
            // reach, not 0.71. The height below uses this place before it is stretched, so it
            // falls off alike in both directions.
            var at = (Towards(first + (left * GoldenAngle)) * MathF.Pow((float)left / count, 0.7f)) + chance.InDisc(0.13f);
            AddPlant(plant, at * reach, chance.Next(0.95f, 1.5f) - (0.5f * at.Length()));
        }
    }

    private void AddRocks(Vector2 at, float size)
    {
        AddBoulder(at, size);
        for (var left = 3; left > 0; left--)
        {
            // The three angles, about 4.5, 3 and 1.5, keep the small boulders at the sides and in
            // front of the large one.
            var aside = Towards(left * 1.5f + chance.Next(-0.4f, 0.4f)) * size * chance.Next(0.9f, 1.3f);
            AddBoulder(at + aside, size * chance.Next(0.25f, 0.6f));
        }
    }

    private void AddBoulder(Vector2 at, float size)
    {
        using var scope = _model.At(OnGround(at), chance.Next(0, 60), scale: size);
        _model.Loft(_rock with { Size = size, Paint = Overgrow }, Ring(0.9f, 0), Ring(0.92f, 0.55f), Ring(0.45f, 1.15f));

        // Six corners about a sixth of a turn apart, in units that the scope scales by size. Each
        // ring has the same count, so that corners pair up in the loft.
        Vector3[] Ring(float reach, float height) => [.. Enumerable.Range(0, 6).Select(side =>
            OnGround(Towards(side * 1.05f) * reach * chance.Next(0.8f, 1.1f)) with { Y = height })];
    }

    /// <summary>Nobody takes it for stone that can be gathered, which is bare and bright.</summary>
    private Vector3 Overgrow(Vector3 position, Vector3 normal, Vector3 colour)
    {
        var fray = Noise.Fractal(position.X * 5, position.Z * 5, 3, seed: 5) - 0.5f;
        var moss = Surface.ToVector(province.Colour("turf")) * 0.85f;
        // Moss gathers where the face looks up: with no fray it starts at a normal.Y of 0.35 and
        // is full at 0.75, still letting a fifth of the stone through.
        return Vector3.Lerp(colour * 0.8f, moss, 0.8f * Noise.Step(0.35f, 0.75f, normal.Y + fray));
    }

    /// <summary>Pointed mountains are one mass of crests; others are crags that stand together.</summary>
    private void AddMountain(RecipeLine outline, bool capped)
    {
        var radius = capped ? 4 : 2.1f;
        var height = radius * province.Number("height") * (capped || !_isPointed ? 1 : 0.6f);
        // Each summit is three shares: across, depth, height. With radius 4 and height 2, "0.25 0
        // 1" becomes X 1, Y 2, Z 0. The numbers must come in threes, or the last group fails on
        // its index.
        var summits = outline.Numbers("summits").Chunk(3)
            .Select(at => new Vector3(at[0] * radius, at[2] * height, at[1] * radius)).ToList();
        // Crags have no exact foot, so a ragged circle stands in; a massif replaces it with its
        // measured foot.
        Func<Vector2, float> footTowards = _ => radius * chance.Next(0.92f, 1.16f);
        if (_isPointed)
        {
            var massif = new Massif(summits, province.Number("height") * (capped ? 1.05f : 0.7f), chance);
            // The factor 5 lifts the cap line out of reach on lower mountains: a capline of 0.7
            // becomes 3.5 times the height.
            AddMassif(massif, height * province.Number("capline") * (capped ? 1 : 5));
            footTowards = massif.FootTowards;
        }
        else
        {
            foreach (var summit in summits)
            {
                var at = new Vector2(summit.X, summit.Z);
                AddCrag(at, radius * (0.2f + (0.62f * summit.Y / height)) * chance.Next(0.8f, 1.15f), summit.Y);
                AddCrag(at + (Towards(chance.Next(1.6f, 4.7f)) * radius * 0.55f), radius * 0.34f, summit.Y * chance.Next(0.3f, 0.55f));
            }
        }

        // 14 things at the foot of a capped mountain, three of them rocks, and 7 at others, one of
        // them rocks.
        for (var left = (int)(radius * 3.5f); left > 0; left--)
        {
            var towards = Towards(chance.Next(1.3f, 5));
            var at = towards * footTowards(towards) * chance.Next(0.94f, 1.06f);
            if (left % 4 == 0)
                AddRocks(at, chance.Next(0.25f, 0.45f));
            else
                AddPlant(chance.Pick(_footTrees), at, chance.Next(0.7f, 1.05f));
        }
    }

    private void AddMassif(Massif massif, float snowLine)
    {
        const int Columns = 200, Rows = 70;
        // Measured once for each column, because FootTowards walks inwards in small steps and is
        // too slow to repeat for every point of the sheet.
        var feet = Enumerable.Range(0, Columns).Select(column => Towards(column * MathF.Tau / Columns))
            .Select(towards => towards * massif.FootTowards(towards)).ToArray();
        _model.Sheet(_rock with { Paint = Cover(snowLine, summit: true, chance.Below(9999)) }, Columns, Rows, (u, v) =>
        {
            var column = (int)(u * Columns);
            // v = 0 is the foot and v = 1 the middle. At u = 1 the column is 200, which wraps to 0
            // and closes the sheet.
            var at = Vector2.Lerp(feet[column % Columns], feet[(column + 1) % Columns], (u * Columns) - column) * (1 - v);
            return OnGround(at) with { Y = Math.Max(0, massif.HeightAt(at)) };
        });
    }

    /// <summary>Turf lies on its top.</summary>
    private void AddCrag(Vector2 at, float radius, float height)
    {
        var profile = province.Numbers("profile").Chunk(2).Select(pair => new Vector2(pair[0], pair[^1])).ToArray();
        var (spurs, seed, turn, lean) = (5 + chance.Below(3), chance.Below(9999), chance.Next(0, MathF.Tau), chance.InDisc(radius * 0.24f));
        // Four columns make one spur, and each pair of the profile, reach and rise from the foot
        // up, makes one row of corners.
        var (columns, rows) = (spurs * 4, profile.Length - 1);
        var surface = _rock with { Paint = Cover(height * province.Number("capline"), summit: false, seed) };
        _model.Sheet(surface, columns, rows, (u, v) => Corner(u, (int)MathF.Round(v * rows)), facets: true);

        Vector3 Corner(float around, int row)
        {
            var column = (int)MathF.Round(around * columns) % columns;
            var (reach, rise) = (profile[row].X, profile[row].Y);
            // Columns 0 to 3 give 1, 0.5, 0, 0.5: a crest, a flank, a gully, a flank. The hash
            // varies the crests and changes only in a gully, where it is multiplied by 0; columns
            // 2 to 5 share one value around the crest at 4.
            var spur = Math.Abs(column % 4 - 2) / 2f * (0.55f + 0.45f * Noise.Hash((column + 2) / 4 % spurs, 0, seed));
            reach *= 0.86f + (0.42f - 0.24f * rise) * (spur - 0.43f) + 0.13f * Noise.Hash(column, row, seed + 1);
            // The foot stays on the ground and the top level; the top also has no next row to
            // read.
            if (row > 0 && row < rows)
                rise += (Noise.Hash(column, row, seed + 2) - 0.5f) * 0.6f * (profile[row + 1].Y - rise);
            // The noise repeats after as many steps as there are spurs, so the bend meets itself
            // after a full turn.
            var angle = turn + MathF.Tau * column / columns + 0.3f * (Noise.Smooth(column / 4f, row * 0.9f, seed, spurs) - 0.5f);
            return OnGround(at + Towards(angle) * (reach * radius) + lean * rise) + new Vector3(0, rise * height, 0);
        }
    }

    private SurfacePaint Cover(float capLine, bool summit, int seed)
    {
        var cap = Surface.ToVector(province.Convert(province.Text("cap"), name => style[name]).Colour);
        var turf = Surface.ToVector(province.Colour("turf")) * 0.88f;
        return (position, normal, colour) =>
        {
            var fray = Noise.Fractal(position.X * 1.5f, position.Z * 1.5f, 3, seed) - 0.5f;
            colour *= 0.88f + 0.05f * Math.Min(position.Y, 5);
            // Turf climbs higher on gentler slopes: with no fray it ends near 1.35 on level
            // ground, near 0.5 where normal.Y is 0.5, and is absent from upright walls.
            var aboveTurf = position.Y - 1.6f * fray - 1.7f * normal.Y + 0.35f;
            // On a summit the cap shuns steep faces: its line drops by about 1.4 on level ground
            // and rises by about 1.1 on a wall. Crags keep 0.15 of that, so their line is nearly
            // level. It is blended last and so covers turf.
            var aboveCap = position.Y - capLine + (2 * fray + 2.5f * (normal.Y - 0.45f)) * (summit ? 1 : 0.15f);
            colour = Vector3.Lerp(colour, turf * (1 + fray * 0.3f), Noise.Step(0.12f, -0.12f, aboveTurf));
            return Vector3.Lerp(colour, cap * (1 + (summit ? 0 : 0.3f) * fray), Noise.Step(-0.04f, 0.04f, aboveCap));
        };
    }
}
