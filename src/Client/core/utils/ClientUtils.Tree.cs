using Engine.UI;

namespace Client;

// Animators, searches in the scene tree, and layout.
public static partial class ClientUtils
{
    private static readonly List<SceneObject> s_trans_list = [];

    public static void PlayUIAnimation(Animator? animator, string stateName) => animator.OrNull()?.Play(stateName);

    /// <summary>In seconds; 0 without such a clip.</summary>
    public static float GetAnimationLength(Animator? animator, string clipName) => animator.OrNull()?.GetClipLength(clipName) ?? 0;

    public static float GetAnimationLength(Animator? animator, int index) =>
        animator.OrNull()?.Clips?.Clips.ElementAtOrDefault(index)?.Length ?? 0;

    public static float GetFirstAnimationLength(Animator? animator) => GetAnimationLength(animator, 0);

    /// <summary>The direct child of that name, else what the same search finds below the children, in their order.</summary>
    public static SceneObject? FindDeepChild(SceneObject root, string name)
    {
        if (Common.GetChildrenByName(root, name) is { } direct)
            return direct;

        foreach (var child in root.ChildSpan)
        {
            if (FindDeepChild(child, name) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>All objects of that name in the tree, the root included. The next call refills the same list.</summary>
    public static List<SceneObject> FindDeepMulChild(SceneObject root, string name)
    {
        s_trans_list.Clear();
        s_trans_list.AddRange(root.SelfAndDescendants().Where(node => node.Name == name));
        return s_trans_list;
    }

    /// <summary>Hands the children to the asset service, the last first; true if there were any.</summary>
    public static bool DestroyAllChild(SceneObject parent)
    {
        var children = parent.ChildSpan.ToArray();
        for (var i = children.Length - 1; i >= 0; i--)
            CoreUtils.assetService.Destroy(children[i]);
        return children.Length > 0;
    }

    /// <summary>Enables the component on the first children, and disables it on the rest.</summary>
    public static void ShowChild<T>(SceneObject parent, int count) where T : Component
    {
        for (var i = 0; i < parent.ChildCount; i++)
            parent.GetChild(i).Get<T>()?.Enabled = i < count;
    }

    public static void UIReLayout(Component widget) => UIReLayout(widget.Object);

    public static void UIReLayout(SceneObject go) => LayoutPass.RebuildNow(go.Rect());

    /// <summary>The size that the fitter's content asks for, right after a change.</summary>
    public static Vector2 GetPreferredSize(ContentSizeFitter fitter)
    {
        UIReLayout(fitter);
        return new Vector2(HandleSelfFittingAlongAxis(0, fitter), HandleSelfFittingAlongAxis(1, fitter));
    }

    /// <param name="axis">0 is horizontal, 1 vertical.</param>
    public static float HandleSelfFittingAlongAxis(int axis, ContentSizeFitter fitter)
    {
        var size = LayoutPass.Measure(fitter.Object.Rect()!, (Axis)axis);
        return (axis == 0 ? fitter.HorizontalFit : fitter.VerticalFit) == SizeFit.Min ? size.Min : size.Preferred;
    }
}
