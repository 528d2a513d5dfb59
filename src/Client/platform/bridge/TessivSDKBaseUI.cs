using Engine.UI;

namespace Client;

/// <summary>The base of the SDK's own screens, which stand outside the window manager and keep a history of their own.</summary>
public abstract class TessivSDKBaseUI : Component
{
    protected static readonly Stack<TessivSDKBaseUI> s_UIs = new();

    public Button? mClose;
    public Button? mBack;
    public Text? mTitle;

    static TessivSDKBaseUI() => GameLoop.Resetting += s_UIs.Clear;

    protected static TessivSDKBaseUI? s_Current { get; set; }

    public void Show() => SetActiveTwice(true);

    public void Close() => SetActiveTwice(false);

    protected virtual void onBindUI()
    {
    }

    protected virtual void onShow()
    {
    }

    protected virtual void onHide()
    {
    }

    protected override void OnEnable() => onShow();

    protected override void OnDisable() => onHide();

    // Again in the next frame, because a screen that is still being created hides itself.
    private void SetActiveTwice(bool active)
    {
        Object.SetActive(active);
        Timer.Start(0, () => Object.SetActive(active), owner: this);
    }
}
