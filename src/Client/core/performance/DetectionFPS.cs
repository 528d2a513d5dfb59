namespace Client;

/// <summary>Measures the frame rate over a short window that always runs, and over a longer one that callers switch on.</summary>
public sealed class DetectionFPS : Component
{
    private static DetectionFPS? m_instace;

    private Window _exact = new(0.2f, 0);
    private Window _detection;
    private bool m_isCanDetection;

    /// <summary>A detection window has completed, so <see cref="frameRate"/> means something.</summary>
    public bool isVaild { get; private set; }

    public float frameRate { get; private set; }

    public float ExactInterval => _exact.Length;

    public float ExactFrameRate { get; private set; }

    public static DetectionFPS? GetInstance() => m_instace.OrNull();

    /// <summary>Switches detection on, with a fresh window of that many seconds.</summary>
    public void Restore(float interval = 0.5f)
    {
        _detection = new Window(interval, Time.RealNow);
        m_isCanDetection = true;
    }

    /// <summary>Switches detection off; the last rate stays.</summary>
    public void Suspend() => m_isCanDetection = false;

    protected override void OnStart() => m_instace = this;

    protected override void OnUpdate()
    {
        if (_exact.CountFrame() is { } exact)
            ExactFrameRate = exact;
        if (m_isCanDetection && _detection.CountFrame() is { } detected)
        {
            frameRate = detected;
            isVaild = true;
        }
    }

    private struct Window(float length, double start)
    {
        private double _start = start;
        private int _frames;

        public float Length { get; } = length;

        /// <summary>Gives the rate when the window is over, and starts the next.</summary>
        public float? CountFrame()
        {
            _frames++;
            var elapsed = Time.RealNow - _start;
            if (elapsed < Length || elapsed <= 0)
                return null;

            var rate = (float)(_frames / elapsed);
            _start += elapsed;
            _frames = 0;
            return rate;
        }
    }
}
