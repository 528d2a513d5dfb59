using Engine.UI;

namespace Client;

/// <summary>What the back key, Escape, does: it goes to whoever asked for it, to the newest window, or leaves the game.</summary>
internal sealed class BackKey(OpenWindows windows, WindowClosing closing)
{
    private readonly List<UIPopValue> m_uiPopStack = [];

    /// <summary>Runs when there is nothing left to close.</summary>
    public Action? GameExit { get; set; }

    /// <summary>The player is writing. What ends that, the key or a tap beside the window, does not close the window too.</summary>
    public bool IsTyping { get; private set; }

    public void Add(UIPopValue ui) => m_uiPopStack.Add(ui);

    public void Remove(UIPopValue ui) => m_uiPopStack.Remove(ui);

    public void Clear() => m_uiPopStack.Clear();

    /// <returns>Whether the press got as far as the windows, or there was none.</returns>
    public bool Update(bool isGuided) => !Input.KeyPressed(Key.Escape) || IsTyping || Answer(isGuided);

    // An input field gets keys and taps before the modules do: by then its edit is over.
    public void LateUpdate() => IsTyping = Input.TextEntry && EventDispatcher.Selected?.Get<GameInput>() is not { IsUntouched: true };

    public bool PopLastWindow()
    {
        // A window that is on its way out no longer takes the key from the one beneath.
        if (windows.Stack.FindLast(open => !open.IsClosing) is not { } newest)
            return false;

        if (Keeps(newest))
            return true;

        // A part of the main screen can appear while a window is open, as the switch of the simple mode does, and lies beneath it.
        // A hint that points into a window lies above it, and stays open unseen once the player has turned away.
        var window = newest.info.layer is UILayer.FullViewMenuLayer or UILayer.GuideLayer ? windows.Stack.FindLast(IsWindow) : newest;
        if (window == null || !IsWindow(window))
            return false;

        if (window == newest || !Keeps(window))
            closing.CloseAtOnce(window);

        return true;

        // A window that is still loading cannot refuse yet, and whoever waits for its answer would wait for ever.
        bool Keeps(UIInfo open) => windows.IsLoading(open) || !open.CanAndroidBack || (open.gameView.Exists() && open.gameView.OnMenuBack());

        static bool IsWindow(UIInfo open) => open.info.layer is UILayer.WindowLayer or UILayer.WindowPopLayer or UILayer.TipLayer;
    }

    private bool Answer(bool isGuided)
    {
        // The spinner of a reconnect takes every touch, so a question that the key brought up could not be answered.
        if (isGuided || windows.Has(UI.s_reConnecting))
            return false;

        if (m_uiPopStack is [.., var entry])
        {
            if (entry.InvokePopMethod())
                m_uiPopStack.Remove(entry);
            return false;
        }

        if (!PopLastWindow())
            GameExit?.Invoke();
        return true;
    }
}
