namespace Client;

/// <summary>Has the window manager run a view's per-frame callbacks, from the frame after they are set until the object goes.</summary>
public class BehaviourBinder : Component
{
    private Action? m_updateCallback;
    private Action? m_lateUpdateCallback;

    public Action? updateCallback
    {
        get => m_updateCallback;
        set
        {
            if (m_updateCallback == null && value != null)
                CoreUtils.uiManager?.AddUIUpdateAction(RunUpdate);
            else if (m_updateCallback != null && value == null)
                CoreUtils.uiManager?.RemoveUIUpdateAction(RunUpdate);
            m_updateCallback = value;
        }
    }

    public Action? lateUpdateCallback
    {
        get => m_lateUpdateCallback;
        set
        {
            if (m_lateUpdateCallback == null && value != null)
                CoreUtils.uiManager?.AddUILateUpdateAction(RunLateUpdate);
            else if (m_lateUpdateCallback != null && value == null)
                CoreUtils.uiManager?.RemoveUILateUpdateAction(RunLateUpdate);
            m_lateUpdateCallback = value;
        }
    }

    /// <summary>Only stored: windows get no fixed step.</summary>
    public Action? fixedUpdateCallback { get; set; }

    protected override void OnDestroy()
    {
        updateCallback = null;
        lateUpdateCallback = null;
    }

    // The destruction hook comes at the end of the frame, and a window closed earlier in it must not be ticked again.
    private void RunUpdate()
    {
        if (this.Exists())
            m_updateCallback?.Invoke();
    }

    private void RunLateUpdate()
    {
        if (this.Exists())
            m_lateUpdateCallback?.Invoke();
    }
}
