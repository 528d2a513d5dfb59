namespace Client;

/// <summary>Hides its object some seconds after each time it is shown.</summary>
public class AutoInactive : Component
{
    public float time = 5;

    private double m_live;

    protected override void OnEnable() => m_live = Time.Now;

    protected override void OnUpdate()
    {
        if (Time.Now - m_live > time)
            Object.SetActive(false);
    }
}
