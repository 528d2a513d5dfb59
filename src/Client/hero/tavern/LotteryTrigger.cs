namespace Client;

/// <summary>Takes the signal of a timeline that the rewards are due.</summary>
public sealed class LotteryTrigger : Component
{
    private Action? m_callback;

    public void SetCallback_ShowHero(Action? callback) => m_callback = callback;

    public void ShowHero()
    {
        Log.Info(nameof(ShowHero));
        m_callback?.Invoke();
    }
}
