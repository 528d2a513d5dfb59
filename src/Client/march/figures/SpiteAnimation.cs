namespace Client;

/// <summary>Loops a few sprites on its object's renderer, for things that only decorate.</summary>
public sealed class SpiteAnimation : Component
{
    private const float LongestFirstWait = 0.016f;

    public Sprite[] m_cur_sprite = [];

    /// <summary>Seconds a frame.</summary>
    public float m_update_rate = 0.2f;
    public bool m_autoPlay = true;

    /// <summary>Begins with the first frame, in step with its like.</summary>
    public bool m_isNeat;

    private int m_cur_frame;

    public void Play()
    {
        if (m_autoPlay)
            return;

        m_autoPlay = true;
        OnEnable();
    }

    public void Stop()
    {
        if (!m_autoPlay)
            return;

        m_autoPlay = false;
        CancelRepeat();
        Show(0);
    }

    protected override void OnCreate() => m_cur_frame = m_autoPlay && !m_isNeat ? Dice.Range(0, m_cur_sprite.Length) : 0;

    protected override void OnEnable()
    {
        if (m_autoPlay && IsRunning)
            Repeat(() => Show(m_cur_frame + 1), Dice.Range(0, LongestFirstWait), m_update_rate);
    }

    protected override void OnDisable() => CancelRepeat();

    private void Show(int frame)
    {
        if (m_cur_sprite.Length > 0)
            Get<SpriteRenderer>()?.Sprite = m_cur_sprite[m_cur_frame = frame % m_cur_sprite.Length];
    }
}
