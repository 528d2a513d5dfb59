/*
 * Writes bones, slots, a skin and animations as JSON from the posed bones and their painted
 * pieces. The pose at rest is already in the pictures, so a bone is given only by its offset, and
 * motions are changes from there. Slots and bones share their names, which lets one line of a
 * motion drive both: its movement goes to the bone, its look and colour to the slot. Lengths turn
 * from pixels into units on the way, and y from downwards to upwards.
 */
using System.Text.Json.Nodes;
using Engine;

namespace Content;

/// <summary>Describes a painted hero as a skeleton for the engine, with the motions of the book as its animations.</summary>
internal sealed class HeroSkeleton(HeroBook book, HeroComposer hero, List<HeroPiece> pieces)
{
    private const int KeysPerWave = 16;

    /// <summary>Each with the setting that names its motion. A hero who is tapped shows off the skill.</summary>
    private static readonly (string Name, string Setting)[] s_animations =
        [("idle", "idle"), ("greet", "greet"), ("skill", "skill"), ("standby", "skill")];

    public JsonObject ToJson(string atlas)
    {
        // Only looks at rest count for the size. The height is measured from the origin upwards: a
        // top at -640 pixels gives 400 units, and what lies below the origin is not counted.
        var area = pieces.Where(piece => piece.Look == HeroBone.Rest).Select(piece => piece.Area).Aggregate(SkiaSharp.SKRectI.Union);
        // Bones are sorted by depth so that a parent comes before its children. Slots keep the
        // order of the pieces, which is from back to front.
        return new JsonObject
        {
            ["size"] = new JsonArray(Units(area.Width), Units(-area.Top)),
            ["bones"] = new JsonArray([.. hero.Bones.OrderBy(bone => bone.Depth).Select(Bone)]),
            ["slots"] = new JsonArray([.. pieces.GroupBy(piece => piece.Bone.Name).Select(looks => Slot([.. looks]))]),
            ["skins"] = new JsonObject
            {
                ["default"] = Map(pieces.Select(piece => (piece.Name, new JsonObject { ["sprite"] = $"{atlas}[{piece.Name}]" }))),
            },
            ["animations"] = Map(s_animations.Select(each => (each.Name, Animation(MotionOf(hero[each.Setting], hero.Head))))),
        };
    }

    /// <summary>
    /// The offset from the parent's pivot, or from the origin for a root. A pivot at (160, -320)
    /// under one at (160, -160) gives x 0 and y 100.
    /// </summary>
    private static JsonObject Bone(HeroBone bone)
    {
        var offset = bone.Pivot - (bone.Parent?.Pivot ?? default);
        return new JsonObject { ["name"] = bone.Name, ["parent"] = bone.Parent?.Name, ["x"] = Units(offset.X), ["y"] = Units(-offset.Y) };
    }

    /// <summary>
    /// A bone that has no resting look gets no attachment, and shows nothing until an animation
    /// chooses one.
    /// </summary>
    private static JsonObject Slot(List<HeroPiece> looks) => new()
    {
        ["name"] = looks[0].Bone.Name,
        ["bone"] = looks[0].Bone.Name,
        ["attachment"] = looks.Find(piece => piece.Look == HeroBone.Rest)?.Name,
        ["additive"] = looks[0].Bone.Glows,
    };

    private KitRecipe MotionOf(string name, RecipeLine asker) =>
        book.Motions.GetValueOrDefault(name) ?? throw asker.Error($"'{name}' is no motion");

    private JsonObject Animation(KitRecipe motion)
    {
        motion.Head.Allow("length", "over");
        var length = motion.Head.Positive("length");
        // A motion's own lines come first and DistinctBy keeps the first for each bone, so such a
        // line replaces the whole line of the motion beneath, not just the tracks it names.
        var lines = LinesOf(motion).DistinctBy(line => line.Name).ToList();
        if (lines.Find(line => hero.Bones.All(bone => bone.Name != line.Name)) is { } stray)
            throw stray.Error($"'{stray.Name}' is no bone");
        // Bones without a picture have no slot, so their lines can only move them.
        var painted = lines.Where(line => pieces.Exists(piece => piece.Bone.Name == line.Name));
        return new JsonObject
        {
            ["length"] = length,
            ["bones"] = Map(lines.Select(line => (line.Name, BoneTracks(line, length)))),
            ["slots"] = Map(painted.Select(line => (line.Name, Tracks(line, "attachment", "color")))),
        };
    }

    /// <summary>A motion's own lines, then those of the motion that it is played <c>over</c>.</summary>
    private IEnumerable<RecipeLine> LinesOf(KitRecipe motion) =>
        motion.Head.Has("over") ? motion.Steps.Concat(LinesOf(MotionOf(motion.Head.Text("over"), motion.Head))) : motion.Steps;

    /// <summary>
    /// Allows "attachment" and "color" too, though Animation reads those for the slot from the same
    /// line.
    /// </summary>
    private static JsonObject BoneTracks(RecipeLine line, float length)
    {
        line.Allow("rotation", "position", "scale", "attachment", "color", "sway", "bob", "swell", "lag", "waves");
        var tracks = Tracks(line, "rotation", "position", "scale");
        AddWave("sway", "rotation", 0);
        AddWave("bob", "position", 0);
        AddWave("swell", "scale", 1);
        return tracks;

        // Writes a sine as keys and takes the place of a track of that name written by hand. The
        // middle is the value at rest, so a swell of 0.02 runs between 0.98 and 1.02.
        void AddWave(string key, string track, float middle)
        {
            if (!line.Has(key))
                return;
            var (waves, lag) = (line.Whole("waves", 1), line.Number("lag", 0));
            // With "sway" 4, a length of 2 and one wave there are 17 keys: index 4 gives "0.5: 4"
            // and index 12 gives "1.5: -4". Waves are whole, so the last key equals the first and
            // the motion can loop. The lag is a fraction of a wave.
            tracks[track] = line.Convert(string.Join(", ",
                from index in Enumerable.Range(0, KeysPerWave * waves + 1)
                let height = MathF.Sin(MathF.Tau * ((float)index / KeysPerWave - lag))
                let values = line.Numbers(key).Select(reach => $"{middle + reach * height:0.####}")
                select $"{length * index / (KeysPerWave * waves):0.###}: {string.Join(' ', values)}"), Keys);
        }
    }

    private static JsonObject Tracks(RecipeLine line, params string[] names) =>
        new(names.Where(line.Settings.ContainsKey).Select(name => KeyValuePair.Create(name, (JsonNode?)line.Convert(line.Text(name), Keys))));

    /// <summary>As written, but only if the game will be able to read them.</summary>
    private static string Keys(string text) => KeyText.ParseAll(text).Length > 0 ? text : "";

    /// <summary>
    /// Leaves out empty entries, so a bone or slot without tracks does not appear in an animation.
    /// </summary>
    private static JsonObject Map(IEnumerable<(string Name, JsonObject Value)> entries) =>
        new(entries.Where(entry => entry.Value.Count > 0).Select(entry => KeyValuePair.Create(entry.Name, (JsonNode?)entry.Value)));

    private static float Units(float pixels) => MathF.Round(pixels / HeroComposer.Density, 2);
}
