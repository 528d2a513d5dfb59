namespace Client;

/// <summary>A help tip has opened or closed; the body of <see cref="CmdConstant.AudioHelpTip"/>.</summary>
public sealed class AudioData
{
    public bool IsOpenTip;
    public AudioEvent AudioEvent;
}

/// <summary>Merges the sounds of help tips into one a frame, so that a tip which replaces another makes no closing sound.</summary>
public sealed class GlobalAudioMediator : GameMediator
{
    private AudioData? m_helpData;

    public override void LateUpdate()
    {
        if (m_helpData != null)
            AudioManager.Instance.PlaySound(m_helpData.AudioEvent);
        m_helpData = null;
    }

    protected override void Listen() => On(CmdConstant.AudioHelpTip, tip =>
    {
        if (m_helpData is not { IsOpenTip: true })
            m_helpData = tip;
    });
}
