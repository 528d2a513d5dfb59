namespace Client;

/// <summary>What a guide's window shall point at: the open data of "UI_Win_Guide" and "UI_Win_FuncGuide".</summary>
public sealed class GuideTargetParam
{
    /// <summary>The <see cref="ScaleStatus"/> that multiplies the hole by <see cref="ScaleSize"/>.</summary>
    public const int IsScaled = 1;

    /// <summary>The <see cref="ScaleStatus"/> of a target whose panel grows and shrinks.</summary>
    public const int FollowsParent = 2;

    /// <summary>The list that holds the target. It does not scroll while the step shows.</summary>
    public SceneObject? ListNode;

    /// <summary>The hole is over it, and its button gets the tap.</summary>
    public SceneObject? AreaTarget;

    /// <summary>Where the highlight is, if not on the target.</summary>
    public SceneObject? EffectMountTarget;

    public Vector2 ScaleSize;
    public int ScaleStatus;
    public SceneObject? ScaleParentTrans;

    public GuideDefine? DefineData;

    /// <summary>The step, if it belongs to a feature's introduction.</summary>
    public GuideExDefine? DefineData2 => DefineData as GuideExDefine;
}
