namespace Engine;

/// <summary>Keeps its object on a bone. An unknown bone leaves the object where it is.</summary>
public sealed class BoneFollower : Component
{
    /// <summary>Whose bone; without one, the nearest skeleton above.</summary>
    public ISkeletonView? Source { get; set; }

    public string BoneName { get; set; } = "";

    public bool FollowRotation { get; set; } = true;

    /// <summary>Whether the object's local scale is that of the bone within its skeleton.</summary>
    public bool FollowScale { get; set; }

    protected internal override void OnLateUpdate()
    {
        var view = Source ?? Object.Parent?.GetInParents<ISkeletonView>();
        if (view?.Skeleton is not { } skeleton || view.Object.IsMissing() || skeleton.Data.FindBone(BoneName) is not (>= 0 and var index))
            return;

        var bone = skeleton.BoneMatrix(index);
        Object.Position = view.Object.TransformPoint(bone.Translation.WithZ() * view.UnitsPerPixel);
        if (FollowRotation)
            Object.Rotation = view.Object.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(bone.M12, bone.M11));
        if (FollowScale)
            Object.LocalScale = new Vector3(float.Hypot(bone.M11, bone.M12), float.Hypot(bone.M21, bone.M22), 1);
    }
}
