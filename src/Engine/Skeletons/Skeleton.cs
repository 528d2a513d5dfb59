namespace Engine;

/// <summary>One figure made from <see cref="SkeletonData"/>: its skin, the animation on its track and the pose that results.</summary>
public sealed class Skeleton
{
    private readonly BonePose[] _bones;
    private readonly Matrix3x2[] _boneMatrices;
    private readonly SlotPose[] _slots;
    private SceneObject? _shownOn;
    private Handle _use;
    private Action? _onComplete;
    private float _time;

    public Skeleton(SkeletonData data, string? skin = null)
    {
        Data = data;
        Skin = data.HasSkin(skin) ? skin : data.DefaultSkin;
        _bones = new BonePose[data.RestBones.Length];
        _boneMatrices = new Matrix3x2[_bones.Length];
        _slots = new SlotPose[data.RestSlots.Length];
        Pose();
    }

    public SkeletonData Data { get; }

    public string? Skin { get; }

    /// <summary>The animation on the track; one that has ended stays there with its last pose.</summary>
    public SkeletonMotion? Current { get; private set; }

    public bool Loop { get; private set; }

    /// <summary>Whether the current animation has run through at least once.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Rises with every change of the picture.</summary>
    internal int Version { get; private set; }

    internal int SlotCount => _slots.Length;

    /// <summary>Starts an animation in place of the current one, whose completion is dropped. False for an unknown name.</summary>
    /// <param name="name">The animation.</param>
    /// <param name="loop">Whether it repeats.</param>
    /// <param name="onComplete">Runs at the end of each run, until the figure goes back to its pool.</param>
    public bool Play(string? name, bool loop, Action? onComplete = null)
    {
        if (Data.FindAnimation(name) is not { } motion)
            return false;

        Begin(motion, loop, onComplete);
        return true;
    }

    public void Advance(float seconds)
    {
        if (Current is null || (IsComplete && !Loop))
            return;

        _time += seconds;
        var ended = _time >= Current.Duration;
        if (ended)
            _time = Loop && Current.Duration > 0 ? _time % Current.Duration : Current.Duration;
        IsComplete |= ended;
        Pose();
        if (ended && !_use.HasEnded)
            _onComplete?.Invoke();
    }

    /// <summary>From a bone's space to the skeleton's, in pixels.</summary>
    public Matrix3x2 BoneMatrix(int bone) => _boneMatrices[bone];

    internal static Skeleton? CreateFor(ISkeletonView view)
    {
        var skeleton = view.Data is { } data ? new Skeleton(data, view.InitialSkin) { _shownOn = view.Object } : null;
        skeleton?.Play(view.StartingAnimation, view.StartingLoop);
        return skeleton;
    }

    /// <summary>The picture that a slot shows now, if any.</summary>
    internal bool TryGetQuad(int slot, out SkeletonQuad quad)
    {
        ref readonly var pose = ref _slots[slot];
        quad = default;
        if (pose.Attachment is null || Data.FindAttachment(Skin, pose.Attachment) is not { Sprite: { } sprite } attachment)
            return false;

        quad = new SkeletonQuad(sprite, attachment.ToBone * _boneMatrices[pose.Bone], pose.Color * attachment.Tint, pose.Additive);
        return true;
    }

    private void Begin(SkeletonMotion? motion, bool loop, Action? onComplete)
    {
        Current = motion;
        Loop = loop;
        IsComplete = false;
        _onComplete = onComplete;
        _use = new Handle(_shownOn);
        _time = 0;
        Pose();
    }

    private void Pose()
    {
        Data.RestBones.CopyTo(_bones, 0);
        Data.RestSlots.CopyTo(_slots, 0);
        Current?.Apply(_time, _bones, _slots);
        for (var i = 0; i < _bones.Length; i++)
        {
            var parent = Data.Parents[i];
            _boneMatrices[i] = parent < 0 ? _bones[i].ToMatrix() : _bones[i].ToMatrix() * _boneMatrices[parent];
        }
        Version++;
    }
}
