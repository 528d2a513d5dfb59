namespace Client;

/// <summary>Plays a state of the animator beside it at a set speed, at once or after a delay.</summary>
public class AnimatorExtend : Component
{
    public float delayTime;
    public float speed = 1;

    private string m_stateName = "";
    private int m_layer = -1;
    private float m_normalizedTime;
    private Timer? m_delay;

    /// <summary>Takes the place of a play that is still waiting.</summary>
    public void Play(string stateName, int layer = -1, float normalizedTime = 0, bool isDelay = true)
    {
        Clear();
        Get<Animator>()?.Speed = speed;
        if (!isDelay || delayTime <= 0)
        {
            Get<Animator>()?.Play(stateName, layer, normalizedTime);
            return;
        }

        (m_stateName, m_layer, m_normalizedTime) = (stateName, layer, normalizedTime);
        m_delay = Timer.Start(delayTime, DelayPlay, owner: this);
    }

    public void Clear()
    {
        m_delay?.Cancel();
        (m_stateName, m_layer, m_normalizedTime) = ("", -1, 0);
    }

    public void DelayPlay() => Get<Animator>()?.Play(m_stateName, m_layer, m_normalizedTime);

    protected override void OnStart() => Get<Animator>()?.Speed = speed;
}
