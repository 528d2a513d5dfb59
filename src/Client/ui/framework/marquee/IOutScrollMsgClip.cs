namespace Client;

/// <summary>A source of showings for the marquee.</summary>
public interface IOutScrollMsgClip : IDisposable
{
    bool IsOn { get; }

    /// <summary>Runs until the next showing is due.</summary>
    Timer? OutMsgClipTimer { get; }

    /// <summary>Where the showings go.</summary>
    Action<ScrollMsgClip>? OutCall { get; set; }

    void Enable();

    void OutClip();

    void PlayOverOneClip();
}
