namespace Client;

// Windows that features ask for while the role's data arrives wait until the city is there.
public sealed partial class LoadingMediator
{
    /// <summary>The windows that loading itself can wait for. A reconnect can lead back to maintenance, a ban or a new role.</summary>
    private static readonly UIInfo[] s_neverHeld =
    [
        UI.s_Agreement, UI.s_WebView, UI.s_reConnecting, UI.s_Maintain, UI.s_AccountLoginMain, UI.s_AccountLoginOther, UI.s_CreateCharacter,
    ];

    private readonly List<WaitLoadingFinishData> m_lstWaitLoadingFinish = [];
    private bool m_isLoadingWait;

    private bool HoldBack(UIInfo uiInfo, Action? callback, object? data)
    {
        if (!m_isLoadingWait || Array.Exists(s_neverHeld, window => window.assetName == uiInfo.assetName))
            return false;

        if (uiInfo.assetName != UI.s_mainInterface.assetName)
            m_lstWaitLoadingFinish.Add(new WaitLoadingFinishData(uiInfo, callback, data));
        return true;
    }

    private void OpenHeldWindows()
    {
        CoreUtils.uiManager.SetCheckIsLoadingWaitCallback(null);
        WaitLoadingFinishData[] held = [.. m_lstWaitLoadingFinish];
        m_lstWaitLoadingFinish.Clear();
        m_isLoadingWait = false;
        foreach (var window in held)
            CoreUtils.uiManager.ShowUI(window.uiInfo, window.callback, window.data);
    }

    private sealed record WaitLoadingFinishData(UIInfo uiInfo, Action? callback, object? data);
}
