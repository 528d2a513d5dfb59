namespace Client;

/// <summary>Destroys its object some seconds after it has started.</summary>
public class AutoDestory : Component
{
    public float time = 5;

    private double live;

    protected override void OnStart() => live = Time.Now;

    protected override void OnUpdate()
    {
        if (Time.Now - live > time)
            Object.DestroyNow();
    }
}
