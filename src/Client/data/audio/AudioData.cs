namespace Client;

/// <summary>The body of <see cref="CmdConstant.AudioHelpTip"/>: a help tip has opened, or closed with that sound.</summary>
public sealed class AudioData
{
    public bool IsOpenTip;
    public AudioEvent AudioEvent;
}
