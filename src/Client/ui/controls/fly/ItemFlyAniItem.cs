namespace Client;

/// <summary>One flying object: where its current step began and how it moves from there.</summary>
public class ItemFlyAniItem(SceneObject gameObject)
{
    public const int Bursting = 1;
    public const int Approaching = 2;
    public const int Arrived = 3;

    public SceneObject m_gameObject = gameObject;
    public Vector3 m_spos;
    public Vector3 m_dir;
    public float m_a;
    public float m_v0;

    /// <summary>The group's clock when the current step began; negative until the object has started.</summary>
    public float m_timeShift = -0.001f;

    public int m_step = Bursting;

    /// <summary>The group's clock from which the object may start.</summary>
    public float m_startFrame;

    /// <summary>The duration of the approach.</summary>
    public float m_step2LeftClock;

    public Vector3 PositionAfter(float seconds) =>
        m_dir == Vector3.Zero ? m_spos : m_spos + Vector3.Normalize(m_dir) * (m_v0 * seconds + m_a * seconds * seconds);
}
