namespace Client;

/// <summary>Shows another object some time after its own is shown, and hides it with its own.</summary>
public class DelayAcitve : Component
{
    public float delayTimer = 0.2f;
    public SceneObject? delayObj;

    private Timer? m_timer;

    public void CancelTimer()
    {
        m_timer?.Cancel();
        m_timer = null;
    }

    protected override void OnCreate() => Hide();

    protected override void OnEnable()
    {
        CancelTimer();
        if (delayObj != null)
            m_timer = Timer.Start(delayTimer, () => delayObj.OrNull()?.SetActive(true), owner: this);
    }

    protected override void OnDisable() => Hide();

    private void Hide()
    {
        CancelTimer();
        delayObj.OrNull()?.SetActive(false);
    }
}
