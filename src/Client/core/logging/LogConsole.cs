/*
 * Keeps the newest log lines in a bounded queue and draws them under a toggle. Add fills the queue
 * from Log.Written while the panel is enabled, and OnGui reads it, so both hold the lock on it.
 */
namespace Client;

/// <summary>The overlay that shows the latest console messages inside the game.</summary>
public sealed class LogConsole : DebugPanel
{
    private const int MostLines = 14;
    private const int MostCharacters = 110;
    private const float Width = 900;

    private readonly Queue<(string Text, LogKind Kind)> m_lines = new();
    private bool m_isOpen = true;

    protected override void OnEnable() => Log.Written += Add;

    protected override void OnDisable() => Log.Written -= Add;

    protected override void OnGui(DebugGui gui)
    {
        gui.BeginVertical(120);
        m_isOpen = gui.Toggle(m_isOpen, "Log");
        gui.EndVertical();
        if (!m_isOpen)
            return;

        gui.BeginVertical(Width);
        lock (m_lines)
        {
            foreach (var (text, kind) in m_lines)
                gui.Label(text, new DebugTextStyle(ColorOf(kind), 15));
        }

        gui.EndVertical();
    }

    /// <summary>
    /// Errors and exceptions take the reddish default.
    /// </summary>
    private static Color ColorOf(LogKind kind) => kind switch
    {
        LogKind.Log => Color.White,
        LogKind.Warning or LogKind.Assert => Color.Yellow,
        _ => new Color(1, 0.45f, 0.4f),
    };

    // Any thread may log.
    private void Add(string message, string stackTrace, LogKind kind)
    {
        // Tags go before the cut, so that none is cut in half. Only the first line is kept, so
        // each message fills one label.
        var line = ClientUtils.ClearRichText(message).Split('\n')[0];
        lock (m_lines)
        {
            m_lines.Enqueue((line.Length > MostCharacters ? $"{line[..MostCharacters]}…" : line, kind));
            // Each call adds one line, so removing one is enough to hold the limit.
            if (m_lines.Count > MostLines)
                m_lines.Dequeue();
        }
    }
}
