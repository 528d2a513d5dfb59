namespace Client;

/// <summary>Turns each swipe, and each tap near the left or right edge of the screen, into a key code for the developers' tools.</summary>
public sealed class GameToolsGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(GameToolsGlobalMediator);

    private const float ShortestSwipe = 50;

    private readonly Key[] m_compareQuque = [Key.Up, Key.Down, Key.A, Key.B];

    /// <summary>The latest codes, as many as the sequence has.</summary>
    private readonly Queue<Key> m_currentQuque = new();

    private Vector2 m_lastTouchPos;

    public override void OnRemove()
    {
    }

    public override void Update() => TestTroops.UpdateView();

    public override void LateUpdate()
    {
        if (Input.PointerPressed)
            m_lastTouchPos = Input.PointerPosition;
        else if (Input.PointerReleased && CodeOf(m_lastTouchPos, Input.PointerPosition, Screen.Width) is not Key.None and var code)
            PushCommand(code);
    }

    /// <summary>In developer mode the sequence opens the developers' tool.</summary>
    public void PushCommand(Key code)
    {
        if (!GameSettings.Current.DeveloperMode)
            return;

        if (m_currentQuque.Count == m_compareQuque.Length)
            m_currentQuque.Dequeue();
        m_currentQuque.Enqueue(code);
        if (!m_currentQuque.SequenceEqual(m_compareQuque))
            return;

        m_currentQuque.Clear();
        UI.s_gameTool.Show();
    }

    internal static Key CodeOf(Vector2 pressed, Vector2 released, int screenWidth)
    {
        var (delta, quarter) = (released - pressed, screenWidth / 4);
        if (delta.Length() < ShortestSwipe)
            return released.X < quarter ? Key.A : released.X > 3 * quarter ? Key.B : Key.None;

        return Vector2.Normalize(delta) switch
        {
            { X: < -0.5f } => Key.Left,
            { X: > 0.5f } => Key.Right,
            { Y: > 0.5f } => Key.Up,
            _ => Key.Down,
        };
    }

    protected override void InitData() => IsOpenUpdate = true;
}
