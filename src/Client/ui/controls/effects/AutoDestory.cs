namespace Client;

/// <summary>Destroys its object some seconds after it has started.</summary>
public class AutoDestory : Component
{
    public float time = 5;

    private double m_live;

    protected override void OnStart() => m_live = Time.Now;

    protected override void OnUpdate()
    {
        if (Time.Now - m_live > time)
            Object.DestroyNow();
    }
}
