namespace Client;

/// <summary>What the frames with a title bar do.</summary>
public abstract class FrameSubView : UI_SubView
{
    protected abstract LanguageText Title { get; }

    protected abstract GameButton CloseButton { get; }

    protected abstract GameButton BackButton { get; }

    public void setWindowTitle(string? title) => Title.text = title;

    public void SetCloseVisible(bool bVisible) => CloseButton.Object.SetActive(bVisible);

    /// <summary>Makes the handler the close button's only listener.</summary>
    public void setCloseHandle(Action? closeHandle) => ReplaceListeners(CloseButton, closeHandle);

    /// <summary>Makes the handler the back button's only listener. The button is hidden until a window shows it.</summary>
    public void setBackHandle(Action? closeHandle) => ReplaceListeners(BackButton, closeHandle);

    public void AddCloseEvent(Action? action) => CloseButton.Clicked.AddListener(action);

    public void AddBackEvent(Action? action) => BackButton.Clicked.AddListener(action);

    private static void ReplaceListeners(GameButton button, Action? handler)
    {
        Log.Info($"关闭窗口{handler}");
        button.Clicked.RemoveAllListeners();
        button.Clicked.AddListener(handler);
    }
}
