namespace Client;

/// <summary>A pooled object whose animators rest in a given state while it is idle.</summary>
public class ObjectPoolAnimatorItem : ObjectPoolItem
{
    public List<AnimatorDefaultStateInfo> m_animatorDeaultStateInfos = [];

    public override void SetAniamtorsEnable(bool enable)
    {
        foreach (var info in m_animatorDeaultStateInfos)
        {
            if (info.Animator is not { IsDestroyed: false } animator)
                continue;

            if (!enable && animator.Object.ActiveInHierarchy)
            {
                // With a time, or an effect whose only state has run out would come back on its last frame.
                animator.Play(info.DefaulStatus, normalizedTime: 0);
                animator.Advance(0);
            }

            animator.Enabled = enable;
        }
    }

    protected override void OnStart()
    {
        foreach (var info in m_animatorDeaultStateInfos)
            info.Animator?.KeepState = true;
    }
}

/// <summary>An animator of a pooled object and the state that it returns to.</summary>
[Serializable]
public sealed class AnimatorDefaultStateInfo
{
    public Animator? Animator;
    public string DefaulStatus = "";
}
