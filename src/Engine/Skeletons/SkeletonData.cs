using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>The bones, slots, skins and animations of a 2D skeleton, shared by all who show it.</summary>
public sealed class SkeletonData
{
    private const string DefaultSkinName = "default";

    private static readonly JsonSerializerOptions s_json = new(JsonSerializerDefaults.Web)
    {
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    private readonly string[] _boneNames;
    private readonly string[] _slotNames;
    private readonly OrderedDictionary<string, Dictionary<string, SkeletonFile.Attachment>> _undressed;
    private readonly SkeletonMotion[] _motions;
    private Dictionary<string, Dictionary<string, SkeletonAttachment>> _skins = [];

    private SkeletonData(string name, SkeletonFile file)
    {
        Name = name;
        Size = file.Size is [var width, var height] ? new Vector2(width, height) : throw new FormatException("The size is two numbers.");
        _boneNames = Array.ConvertAll(file.Bones, bone => bone.Name);
        _slotNames = Array.ConvertAll(file.Slots, slot => slot.Name);
        Parents = [.. file.Bones.Select(ParentOf)];
        RestBones = Array.ConvertAll(file.Bones, bone => bone.ToPose());
        RestSlots = Array.ConvertAll(
            file.Slots, slot => new SlotPose(RequireBone(slot.Bone), slot.Attachment, Color.Parse(slot.Color).ToVector(), slot.Additive));
        Skins = [.. file.Skins.Keys];
        _undressed = file.Skins;
        _motions = [.. file.Animations.Select(motion => new SkeletonMotion(motion.Key, motion.Value, this))];
    }

    public string Name { get; }

    /// <summary>The width and height in pixels that the figure was drawn for.</summary>
    public Vector2 Size { get; }

    public IReadOnlyList<string> Skins { get; }

    /// <summary>The skin named "default", else the first.</summary>
    public string? DefaultSkin => HasSkin(DefaultSkinName) ? DefaultSkinName : Skins.Count > 0 ? Skins[0] : null;

    internal int[] Parents { get; }

    internal BonePose[] RestBones { get; }

    internal SlotPose[] RestSlots { get; }

    /// <inheritdoc cref="Read"/>
    public static SkeletonData Parse(string name, string json, Func<string, Sprite?> findSprite) => Read(name, json).Dress(findSprite);

    /// <summary>All but the sprites, on any thread.</summary>
    /// <param name="name">The skeleton's.</param>
    /// <param name="json">The text.</param>
    /// <param name="file">Where that is written, if it is in a file.</param>
    /// <exception cref="FormatException">Names the skeleton or its file, and what is wrong with it.</exception>
    public static SkeletonData Read(string name, string json, string? file = null)
    {
        try
        {
            return new SkeletonData(name, JsonSerializer.Deserialize<SkeletonFile>(json, s_json) ?? throw new FormatException("It is empty."));
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            throw new FormatException($"{(file == null ? $"Skeleton '{name}'" : $"{file}({LineOf(json, error)})")}: {error.Message}", error);
        }
    }

    /// <summary>Of a wrong name, which the message has in quotes, the first line that has it.</summary>
    private static int LineOf(string json, Exception error)
    {
        if (error is JsonException { LineNumber: { } line })
            return (int)line + 1;

        var wrong = error.Message.Split('\'').ElementAtOrDefault(1);
        return 1 + Math.Max(0, Array.FindIndex(json.Split('\n'), text => wrong != null && text.Contains(wrong)));
    }

    /// <summary>Gives the skins their sprites.</summary>
    public SkeletonData Dress(Func<string, Sprite?> findSprite)
    {
        _skins = _undressed.ToDictionary(
            skin => skin.Key,
            skin => skin.Value.ToDictionary(part => part.Key, part => new SkeletonAttachment(part.Value, findSprite(part.Value.Sprite))));
        return this;
    }

    public bool HasSkin(string? name) => name is not null && _undressed.ContainsKey(name);

    public SkeletonMotion? FindAnimation(string? name)
    {
        foreach (var motion in _motions)
        {
            if (motion.Name == name)
                return motion;
        }
        return null;
    }

    /// <summary>The index of a bone, or -1.</summary>
    public int FindBone(string? name) => Array.IndexOf(_boneNames, name);

    internal SkeletonAttachment? FindAttachment(string? skin, string name) => FindIn(skin, name) ?? FindIn(DefaultSkinName, name);

    internal int RequireBone(string name) =>
        FindBone(name) is >= 0 and var index ? index : throw new FormatException($"There is no bone '{name}'.");

    internal int RequireSlot(string name) =>
        Array.IndexOf(_slotNames, name) is >= 0 and var index ? index : throw new FormatException($"There is no slot '{name}'.");

    private SkeletonAttachment? FindIn(string? skin, string name) =>
        skin is not null && _skins.TryGetValue(skin, out var attachments) ? attachments.GetValueOrDefault(name) : null;

    private int ParentOf(SkeletonFile.Bone bone, int index)
    {
        var parent = bone.Parent is null ? -1 : RequireBone(bone.Parent);
        return parent < index ? parent : throw new FormatException($"The bone '{bone.Name}' must come after its parent.");
    }
}
