/*
 * Parses the keys of one animation and resolves its bone and slot names to indices once, in the
 * constructor, so that Apply only evaluates tracks and writes into the pose arrays. A missing
 * track is null and leaves its part of the pose unchanged.
 */
namespace Engine;

/// <summary>One named animation of a skeleton: keys for its bones and slots.</summary>
public sealed class SkeletonMotion
{
    private const string NoAttachment = "none";

    private readonly List<(int Bone, VectorKeys? Position, VectorKeys? Rotation, VectorKeys? Scale)> _bones = [];
    private readonly List<(int Slot, VectorKeys? Color, KeyText[]? Attachment)> _slots = [];
    /// <summary>
    /// Read raises this as it parses, so Duration can fall back on it only after both loops have
    /// run.
    /// </summary>
    private float _lastKey;

    internal SkeletonMotion(string name, SkeletonFile.Motion file, SkeletonData data)
    {
        Name = name;
        foreach (var (bone, keys) in file.Bones ?? [])
            _bones.Add((data.RequireBone(bone), Blended(keys.Position), Blended(keys.Rotation), Blended(keys.Scale)));
        foreach (var (slot, keys) in file.Slots ?? [])
            _slots.Add((data.RequireSlot(slot), Blended(keys.Color), keys.Attachment is null ? null : Read(keys.Attachment)));
        Duration = file.Length ?? _lastKey;
    }

    public string Name { get; }

    public float Duration { get; }

    /// <summary>Adds the motion at a time to bones and slots that are at rest.</summary>
    internal void Apply(float time, BonePose[] bones, SlotPose[] slots)
    {
        foreach (var (bone, position, rotation, scale) in _bones)
        {
            ref var pose = ref bones[bone];
            // Values build on the rest pose, so a second call without a reset would add up: a rest
            // rotation of 10 with a key of 30 gives 40, then 70.
            pose.Position += position?.Evaluate(time).AsVector2() ?? Vector2.Zero;
            pose.Rotation += rotation?.Evaluate(time).X ?? 0;
            pose.Scale *= scale?.Evaluate(time).AsVector2() ?? Vector2.One;
        }
        foreach (var (slot, color, attachment) in _slots)
        {
            if (color is not null)
                slots[slot].Color = color.Evaluate(time);
            // Three outcomes: a null value keeps the slot's attachment, "none" empties the slot,
            // and other names replace it.
            if (attachment?[KeyText.IndexAt(attachment, time)].Value is { } name)
                slots[slot].Attachment = name == NoAttachment ? null : name;
        }
    }

    private VectorKeys? Blended(string? text) => text is null ? null : new VectorKeys(Read(text));

    private KeyText[] Read(string text)
    {
        var keys = KeyText.ParseAll(text);
        // Takes the last key for the latest, which holds only if the text lists its keys by time.
        _lastKey = MathF.Max(_lastKey, keys[^1].Time);
        return keys;
    }
}
