/*
 * Holds a skeleton's JSON as plain objects, in which bones and slots refer to others by name and
 * the keys of an animation are still unparsed text. Bones and attachments share the pose fields of
 * Placed. SkeletonMotion later swaps the names for indices, which it gets from SkeletonData, and
 * parses the keys.
 */
namespace Engine;

/// <summary>A skeleton as its JSON has it, with names where <see cref="SkeletonData"/> has indices.</summary>
internal sealed class SkeletonFile
{
    public float[] Size { get; init; } = [0, 0];

    public Bone[] Bones { get; init; } = [];

    public Slot[] Slots { get; init; } = [];

    public OrderedDictionary<string, Dictionary<string, Attachment>> Skins { get; init; } = [];

    public OrderedDictionary<string, Motion> Animations { get; init; } = [];

    internal abstract class Placed
    {
        public float X { get; init; }

        public float Y { get; init; }

        public float Rotation { get; init; }

        /// <summary>
        /// Scales start at 1 because a field that the JSON omits must leave the size alone; 0 would
        /// collapse the bone or sprite.
        /// </summary>
        public float ScaleX { get; init; } = 1;

        public float ScaleY { get; init; } = 1;

        public BonePose ToPose() => new(new Vector2(X, Y), Rotation, new Vector2(ScaleX, ScaleY));
    }

    internal sealed class Bone : Placed
    {
        public required string Name { get; init; }

        public string? Parent { get; init; }
    }

    internal sealed class Attachment : Placed
    {
        public required string Sprite { get; init; }

        public float? Width { get; init; }

        public float? Height { get; init; }

        public string Color { get; init; } = "#ffffff";
    }

    internal sealed record Slot(string Name, string Bone, string? Attachment = null, string Color = "#ffffff", bool Additive = false);

    /// <summary>
    /// Without a Length the motion ends at its latest key.
    /// </summary>
    internal sealed record Motion(
        float? Length = null, Dictionary<string, BoneKeys>? Bones = null, Dictionary<string, SlotKeys>? Slots = null);

    internal sealed record BoneKeys(string? Position = null, string? Rotation = null, string? Scale = null);

    internal sealed record SlotKeys(string? Color = null, string? Attachment = null);
}
