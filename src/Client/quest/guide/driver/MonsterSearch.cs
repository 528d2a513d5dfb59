namespace Client;

/// <summary>Has the film bring the monster that the player shall fight first.</summary>
internal sealed class MonsterSearch
{
    private const double DelaySeconds = 1;

    private Timer? m_delay;

    /// <summary>The film has been asked for it, and is on its way.</summary>
    public bool IsRunning { get; set; }

    public void Start()
    {
        IsRunning = true;
        (GuideManager.Instance.IsGuideFightBarbarian, GuideManager.Instance.IsGuideFightSecondBarbarian) = (true, false);
        m_delay = Timer.Start(DelaySeconds, () => Notify(CmdConstant.GuideFindMonster));
    }

    public void Cancel() => m_delay?.Cancel();
}
