namespace Client;

/// <summary>A tip that animates in, and destroys itself when the clip that ends it is over.</summary>
public class AutoPlayAndDestroyTip : Component
{
    public Clip? m_showAni;
    public Clip? m_closeAni;
    public Clip? m_changeAni;

    private Animation? m_ani;

    public bool isPlayingClose { get; private set; }

    public void PlayEndAni() => End(m_closeAni, "Close");

    /// <summary>Ends the tip because another takes its place.</summary>
    /// <returns>The seconds that this takes.</returns>
    public float PlayChangeAni()
    {
        End(m_changeAni, "Change");
        return m_changeAni?.Length ?? 0;
    }

    /// <summary>Also where a shown tip takes another place.</summary>
    public void PlayShowAni()
    {
        if (!isPlayingClose)
            Play(m_showAni, "Show");
    }

    protected override void OnStart() => PlayShowAni();

    protected override void OnLateUpdate()
    {
        if (isPlayingClose && m_ani.OrNull() is not { IsPlaying: true })
            Object.DestroyNow();
    }

    private void End(Clip? clip, string name)
    {
        if (isPlayingClose)
            return;

        isPlayingClose = true;
        Play(clip, name);
    }

    private void Play(Clip? clip, string name)
    {
        if (clip == null || Object.IsMissing())
            return;

        m_ani ??= Object.GetOrAdd<Animation>();
        if (m_ani.GetClip(name) != clip)
            m_ani.AddClip(clip, name);
        m_ani.Play(name);
    }
}
