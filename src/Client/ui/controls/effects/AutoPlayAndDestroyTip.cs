namespace Client;

/// <summary>A tip that plays itself in, and destroys its object after its closing or changing clip. Each clip is optional.</summary>
public class AutoPlayAndDestroyTip : Component
{
    public Clip? m_showAni;
    public Clip? m_closeAni;
    public Clip? m_changeAni;

    private Animation? ani;
    private bool isPlayingClose;

    public void PlayEndAni()
    {
        isPlayingClose = true;
        Play(m_closeAni, "Close");
    }

    /// <summary>Makes way for a newer tip, and returns how many seconds that takes.</summary>
    public float PlayChangeAni()
    {
        isPlayingClose = true;
        Play(m_changeAni, "Change");
        return m_changeAni?.Length ?? 0;
    }

    // At creation, so that a tip made late in a frame is not drawn once at full strength.
    protected override void OnCreate() => Play(m_showAni, "Show");

    protected override void OnLateUpdate()
    {
        if (isPlayingClose && (ani.IsMissing() || !ani.IsPlaying))
            Object.Destroy();
    }

    private void Play(Clip? clip, string name)
    {
        if (clip == null)
            return;

        ani = Object.GetOrAdd<Animation>();
        ani.AddClip(clip, name);
        ani.Play(name);
        ani.Sample(name, 0);
    }
}
