using System.Runtime.CompilerServices;

namespace Client;

/// <summary>The description of a window, and the handle of its current instance.</summary>
public sealed class UIInfo
{
    private static readonly Dictionary<int, UIInfo> s_byId = [];
    private static readonly Dictionary<string, UIInfo> s_byAssetName = [];

    public readonly string assetName;
    public readonly UIViewInfo info;
    public readonly int uiId;
    public readonly int group;

    /// <summary>At most one window of a view class exists at a time.</summary>
    public readonly Type viewClass;

    /// <summary>Null once the window has gone: it would keep the window's whole tree in memory.</summary>
    public GameView? View;

    public ViewBinder? gameView;

    /// <summary>Null while the window loads and after it is destroyed.</summary>
    public SceneObject? uiObj;

    public bool autoPlayUISound = true;
    public string OpenSound = "Sound_Ui_CommonOpenUi";
    public string CloseSound = "Sound_Ui_CommonCloseUi";
    public SceneObject? maskObj;
    public EnumMaskStatus maskStatus;

    /// <summary>Whether the window counts for <see cref="IUIManager.IsHasPopView"/>.</summary>
    public bool isJumpPopCheck;

    /// <summary>The windows that are shown and closed with this one.</summary>
    public UIInfo[] linkUI;

    /// <summary>As a linked window, it takes the layer of its newest parent.</summary>
    public bool BehindParent;

    /// <summary>The open windows that have shown this one as a linked window.</summary>
    public readonly List<UIInfo> ParentUI = [];

    public bool CanAndroidBack;

    /// <summary>A pop-up of a map object, which closes when another window opens.</summary>
    public bool m_isClosePopView;

    /// <summary>It hides the world also where its binder does not say so.</summary>
    public bool CoversWorld;

    /// <summary>Not one of the stacked windows, whatever its preset: it only points at them.</summary>
    public bool IsPointer;

    /// <summary>Once hidden it comes back when its feature asks, not when the window above it closes.</summary>
    public bool StaysHidden;

    /// <summary>Showing it while it is shown already gives it new data. Other windows keep theirs.</summary>
    public bool TakesNewData;

    /// <summary>Heard when it closes, beside its binder's.</summary>
    public string? OwnCloseSound;

    public UIInfo(
        string assetName, Type viewClass, UIViewInfo info, EnumMaskStatus maskStatus = EnumMaskStatus.kNone, UIInfo[]? uiInfos = null,
        int uiId = 0, int group = 0, bool isCheckPop = true, bool canAndroidBack = true, bool isClosePopView = false,
        bool behindParent = false)
    {
        this.assetName = assetName;
        this.viewClass = viewClass;
        this.info = info;
        this.maskStatus = maskStatus;
        this.uiId = uiId;
        this.group = group;
        linkUI = uiInfos ?? [];
        isJumpPopCheck = isCheckPop;
        CanAndroidBack = canAndroidBack;
        m_isClosePopView = isClosePopView;
        BehindParent = behindParent;
        if (uiId > 0)
            s_byId[uiId] = this;
        if (!string.IsNullOrEmpty(assetName))
            s_byAssetName[assetName] = this;
    }

    public static IReadOnlyDictionary<int, UIInfo> UIInfoDic => WithRegistry(s_byId);

    /// <summary>Of two records with one asset it holds the later.</summary>
    public static IReadOnlyDictionary<string, UIInfo> UIInfoAssetNameDic => WithRegistry(s_byAssetName);

    /// <summary>Loaded and not hidden. Of one that has just been hidden only the picture still fades.</summary>
    public bool IsActive => uiObj.Exists() && uiObj.Active && gameView is not { IsHiding: true };

    /// <summary>It stands beside what has been tapped, and leaves the rest of the map to be seen.</summary>
    public bool IsPopUpOverMap => m_isClosePopView || maskStatus == EnumMaskStatus.kTouchCloseAlpha;

    /// <summary>Its closing clip is playing.</summary>
    public bool IsClosing => gameView.Exists() && gameView.IsAniCloseing;

    /// <summary>Loading, shown or hidden.</summary>
    public bool IsOpen => CoreUtils.uiManager.ExistUI(this);

    /// <inheritdoc cref="IUIManager.ShowUI"/>
    public void Show(object? data = null, Action? callback = null) => CoreUtils.uiManager.ShowUI(this, callback, data);

    public void Close() => CoreUtils.uiManager.CloseUI(this);

    public UIInfo SetSoundAssetName(string? openSound, string? closeSound)
    {
        OpenSound = string.IsNullOrEmpty(openSound) ? OpenSound : openSound;
        CloseSound = string.IsNullOrEmpty(closeSound) ? CloseSound : closeSound;
        return this;
    }

    public UIInfo SetMute()
    {
        autoPlayUISound = false;
        return this;
    }

    public void RefreshLayer()
    {
        if (BehindParent && ParentUI is [.., var parent])
            info.layer = parent.info.layer;
    }

    public override string ToString() => assetName;

    // A window can be asked for by id or name before any code has touched the registry.
    private static T WithRegistry<T>(T map)
    {
        RuntimeHelpers.RunClassConstructor(typeof(UI).TypeHandle);
        return map;
    }
}
