namespace Client;

/// <summary>Slows the animators below it, so that they start together and end one after another.</summary>
public class AnimatorDelayer : Component
{
    /// <summary>Seconds by which each ends later than the one before it.</summary>
    public float Delay = 0.1f;

    public string AnimName = "";

    /// <summary>The length of the clip; 0 takes it from the first animator that has the clip.</summary>
    public float AnimLength;

    public bool NeedAutoSetDelay;

    private List<Animator> m_animators = [];

    public void SetAnimatorDelay()
    {
        if (string.IsNullOrEmpty(AnimName) || m_animators.Count == 0)
        {
            Log.Error("animatorDelayer设置错误");
            return;
        }

        for (var i = 0; i < m_animators.Count; i++)
        {
            if (AnimLength == 0)
                AnimLength = ClientUtils.GetAnimationLength(m_animators[i], AnimName);
            if (AnimLength > 0)
                m_animators[i].Speed = AnimLength / (AnimLength + Delay * i);
        }
    }

    protected override void OnStart()
    {
        m_animators = Object.GetAllInChildren<Animator>();
        if (NeedAutoSetDelay)
            SetAnimatorDelay();
    }
}
