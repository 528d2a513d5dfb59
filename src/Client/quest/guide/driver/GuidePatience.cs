using static Client.EnumGuideFindStatus;

namespace Client;

/// <summary>Notices when a step leads nowhere, so that no fault can leave a new player before a locked screen.</summary>
internal sealed class GuidePatience
{
    private const double SearchSeconds = 10, EventSeconds = 40, ScoutSeconds = 120;
    private const int MostAttempts = 3;

    private double m_since;
    private int m_step, m_failedStep, m_attempts;

    /// <summary>The player has done the step, and the game has yet to do what follows from it.</summary>
    public bool IsWaiting { get; private set; }

    /// <summary>The same step has failed too often: it is better to go on without its stage.</summary>
    public bool IsLost => m_attempts >= MostAttempts;

    public void Begin(GuideDefine step, bool isWaiting = false) => (m_step, IsWaiting, m_since) = (step.ID, isWaiting, Time.RealNow);

    /// <summary>Asked in every frame.</summary>
    public bool IsOver(EnumGuideFindStatus status)
    {
        var isUsersTurn = status == Found || (status == None && !IsWaiting) || UI.s_NPCDialog.IsOpen || UI.s_reConnecting.IsOpen;
        var limit = status == Finding ? SearchSeconds : status == DialogSpecial ? ScoutSeconds : EventSeconds;
        if (!isUsersTurn && Time.RealNow - m_since < limit)
            return false;

        m_since = Time.RealNow;
        if (isUsersTurn)
            return false;

        (m_attempts, m_failedStep) = (m_step == m_failedStep ? m_attempts + 1 : 1, m_step);
        return true;
    }
}
