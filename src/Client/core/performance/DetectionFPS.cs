namespace Client;

/// <summary>Measures the frame rate over a short window that always runs, and over a longer one that callers switch on.</summary>
public sealed class DetectionFPS : Component
{
    private static DetectionFPS? s_instace;

    private Window m_exact = new(0.2f, 0);
    private Window m_detection;
    private bool m_isCanDetection;

    /// <summary>A detection window has completed, so <see cref="frameRate"/> means something.</summary>
    public bool isVaild { get; private set; }

    public float frameRate { get; private set; }

    public float ExactInterval => m_exact.Length;

    public float ExactFrameRate { get; private set; }

    public static DetectionFPS? GetInstance() => s_instace.OrNull();

    /// <summary>Switches detection on, with a fresh window of that many seconds.</summary>
    public void Restore(float interval = 0.5f)
    {
        m_detection = new Window(interval, Time.RealNow);
        m_isCanDetection = true;
    }

    /// <summary>Switches detection off; the last rate stays.</summary>
    public void Suspend() => m_isCanDetection = false;

    protected override void OnStart() => s_instace = this;

    protected override void OnUpdate()
    {
        // The frames that the host leaves out while nobody plays say nothing about the machine.
        if (FramePace.IsResting)
        {
            (m_exact, m_detection) = (new Window(m_exact.Length, Time.RealNow), new Window(m_detection.Length, Time.RealNow));
            return;
        }

        if (m_exact.CountFrame() is { } exact)
            ExactFrameRate = exact;
        if (m_isCanDetection && m_detection.CountFrame() is { } detected)
        {
            frameRate = detected;
            isVaild = true;
        }
    }

    private struct Window(float length, double start)
    {
        private double m_start = start;
        private int m_frames;

        public float Length { get; } = length;

        /// <summary>Gives the rate when the window is over, and starts the next.</summary>
        public float? CountFrame()
        {
            m_frames++;
            var elapsed = Time.RealNow - m_start;
            if (elapsed < Length || elapsed <= 0)
                return null;

            var rate = (float)(m_frames / elapsed);
            m_start += elapsed;
            m_frames = 0;
            return rate;
        }
    }
}
