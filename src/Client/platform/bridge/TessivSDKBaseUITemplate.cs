namespace Client;

/// <summary>An SDK screen of which one instance lives, the latest; it is shown and closed through its class.</summary>
public abstract class TessivSDKBaseUITemplate<T> : TessivSDKBaseUI where T : TessivSDKBaseUITemplate<T>
{
    protected object? mUserData;

    private static TessivSDKBaseUITemplate<T>? s_self;

    public static void SetCanBack(bool can) => s_self.OrNull()?.mBack.OrNull()?.Object.SetActive(can);

    public static void SetCanClose(bool can) => s_self.OrNull()?.mClose.OrNull()?.Object.SetActive(can);

    /// <summary>Shows this screen in place of the current one, which goes into the history.</summary>
    public static void ShowUI(object? userData = null)
    {
        if (s_self.OrNull() is not { } screen)
            return;

        SetCanBack(true);
        SetCanClose(true);
        if (s_Current.OrNull() is { } current)
        {
            current.Close();
            s_UIs.Push(current);
        }

        screen.mUserData = userData;
        screen.Show();
        s_Current = screen;
    }

    public static void CloseUI()
    {
        s_self.OrNull()?.Close();
        s_UIs.Clear();
        s_Current = null;
    }

    public static void BackUI()
    {
        s_self.OrNull()?.Close();
        if (!s_UIs.TryPop(out var previous) || !previous.Exists())
            return;

        previous.Show();
        s_Current = previous;
    }

    protected override void OnCreate()
    {
        s_self = this;
        Object.SetActive(false);
        onBindUI();
    }

    protected override void OnStart()
    {
        mClose.OrNull()?.Clicked.AddListener(CloseUI);
        mBack.OrNull()?.Clicked.AddListener(BackUI);
    }
}
