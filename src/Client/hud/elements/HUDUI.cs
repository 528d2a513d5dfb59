using Engine.UI;

namespace Client;

/// <summary>The containers of HUD elements; each is the child "pl_" and its name of the window manager's HUD layer.</summary>
public enum HUDLayer
{
    city_low,
    city_top,
    citymenu,
    world,
    fight,
    world_barbarian,
    world_fighttroop,
}

/// <summary>
/// A widget that is pinned over an object or a point of the scene. Describe it by chained calls, then <see cref="Show"/> it.
/// </summary>
public sealed class HUDUI(string assetName, Type? viewClass, HUDLayer layer, SceneObject? targetObj)
{
    /// <summary>The farthest zoom at which most elements of a city are shown.</summary>
    public const float CityDxf = 250;

    public readonly string assetName = assetName;

    /// <summary>The generated view that is bound to its object; null for a plain template.</summary>
    public readonly Type? viewClass = viewClass;

    public HUDLayer layer = layer;
    public SceneObject? targetObj = targetObj;
    public Vector3 targetPos;
    public bool isFollowWorldPos;

    /// <summary>It has been closed.</summary>
    public bool bDispose;

    /// <summary>Null until the template has arrived.</summary>
    public SceneObject? uiObj;

    public RectTransform? rectTran;
    public GameView? gameView;
    public CanvasGroup? canvasGroup;
    public bool assetLoadFinish;
    public Action<HUDUI>? initCallBack, closeCallBack;
    public Action? updateCallBack;
    public Action<bool, HUDUI>? onOutLodRange;
    public float updateInterval = -1;
    public bool autoAnchorPos = true, autoAnchorScale, IsAllowUpdatePos = true, IsAllowActiveUpdate = true;

    /// <summary>Nearer elements draw over farther ones. Without it the element takes its <see cref="sortingOrder"/>.</summary>
    public bool autoSorting = true;

    public int sortingOrder;

    /// <summary>The z of the followed point.</summary>
    public float yAxis;

    /// <summary>In canvas units.</summary>
    public Vector2 posOffset;

    public float minLodCameraDxf, maxLodCameraDxf = float.MaxValue;
    public bool isOutOfLodRange, IsActive = true;

    /// <summary>The zoom at which a scaled offset has its given size; -1 for the zoom at which the element appears.</summary>
    public float InitCameraDxf = 172;

    public object? data, viewData;

    private const string CloseState = "Close";
    private const double CloseSeconds = 0.15;

    private double m_lastCallbackTime = double.NegativeInfinity;

    public HUDUI(string assetName, Vector3 targetPos, HUDLayer layer) : this(assetName, null, layer, null) =>
        (this.targetPos, isFollowWorldPos) = (targetPos, true);

    /// <summary>Another of the same kind, with every setting at its default.</summary>
    public HUDUI(HUDUI other) : this(other.assetName, other.viewClass, other.layer, other.targetObj)
    {
    }

    internal bool HasTarget => isFollowWorldPos || targetObj.Exists();

    internal Vector3 FollowedPoint => isFollowWorldPos ? targetPos : targetObj!.Position;

    public static HUDUI Register(string assetName, Type? viewClass, HUDLayer layer, SceneObject? target) =>
        new(assetName, viewClass, layer, target);

    public static HUDUI Register(string assetName, Vector3 targetPos, HUDLayer layer) => new(assetName, targetPos, layer);

    public HUDUI SetInitCallback(Action<HUDUI>? callback) => With(initCallBack = callback);

    public HUDUI SetCloseCallback(Action<HUDUI>? callback) => With(closeCallBack = callback);

    /// <summary>The callback runs after each interval of seconds; in every frame, if that is negative.</summary>
    public HUDUI SetUpdateCallback(Action? callback, float interval = -1) => With((updateCallBack, updateInterval) = (callback, interval));

    public HUDUI SetData(object? payload) => With(data = payload);

    public HUDUI SetSortingOrder(int order) => With(sortingOrder = order);

    public HUDUI SetPosOffset(Vector2 offset) => With(posOffset = offset);

    public HUDUI SetPositionAutoAnchor(bool isOn) => With(autoAnchorPos = isOn);

    /// <summary>Lets the offset shrink as the camera goes out, as the object beneath it does.</summary>
    public HUDUI SetScaleAutoAnchor(bool isOn) => With(autoAnchorScale = isOn);

    public HUDUI SetAllowUpdatePos(bool isOn) => With(IsAllowUpdatePos = isOn);

    public HUDUI SetAllowActiveUpdate(bool isOn) => With(IsAllowActiveUpdate = isOn);

    public HUDUI SetDefaultCameraDxf(float dxf) => With(InitCameraDxf = dxf);

    /// <summary>Outside this range of zooms, whose ends belong to it, the element is transparent and takes no taps.</summary>
    public HUDUI SetCameraLodDist(float minDxf, float maxDxf, Action<bool, HUDUI>? onOutOfRange = null) =>
        With((minLodCameraDxf, maxLodCameraDxf, onOutLodRange) = (minDxf, maxDxf, onOutOfRange));

    /// <summary>The same from one threshold of the camera's levels to another.</summary>
    public HUDUI SetLodLevel(int minLevel, int maxLevel, Action<bool, HUDUI>? onOutOfRange = null) =>
        SetCameraLodDist(LevelDetailCamera.instance!.m_lod_array![minLevel], LevelDetailCamera.instance.m_lod_array[maxLevel],
            onOutOfRange);

    public HUDUI SetTargetGameObject(SceneObject? target) => target == null ? this : With((targetObj, isFollowWorldPos) = (target, false));

    /// <summary>Whether it is over this object, or is from now on, since its own has gone: a house that is rebuilt gets another.</summary>
    public bool StaysOver(SceneObject? target)
    {
        if (!bDispose && target != null && targetObj.IsMissing())
            targetObj = target;
        return !bDispose && targetObj == target;
    }

    public void UpdateTargetPos(Vector3 position) => targetPos = position;

    public bool IsThisInLodLevel(float dxf) => dxf >= minLodCameraDxf && dxf <= maxLodCameraDxf;

    /// <summary>Does nothing in a scene without a manager.</summary>
    public HUDUI Show()
    {
        HUDManager.Instance?.ShowHud(this);
        return this;
    }

    /// <summary>Plays the closing clip, unless it is forced, and lets the object go. A second call does nothing.</summary>
    public HUDUI Close(bool isForceClose = false)
    {
        if (bDispose)
            return this;

        bDispose = true;
        Log.Info($"close:{assetName}");
        if (uiObj.OrNull() is { } shown)
            Dismiss(shown, isForceClose);
        closeCallBack?.Invoke(this);
        return this;
    }

    public void CallOnUpdate()
    {
        if (updateInterval >= 0)
        {
            if (Time.RealNow - m_lastCallbackTime < updateInterval)
                return;
            m_lastCallbackTime = Time.RealNow;
        }

        Guard.Run(updateCallBack);
    }

    private void Dismiss(SceneObject shown, bool isAtOnce)
    {
        shown.Get<ViewBinder>()?.PlayCloseAudio(isHud: true);
        canvasGroup?.BlocksRaycasts = false;
        if (isAtOnce || shown.Get<Animator>() is not { Clips: { } clips } animator || !clips.States.Any(state => state.Name == CloseState))
        {
            CoreUtils.assetService?.Destroy(shown);
            return;
        }

        animator.Play(CloseState);
        Timer.Start(CloseSeconds, () => CoreUtils.assetService?.Destroy(shown), realTime: true, owner: shown);
    }

    private HUDUI With<T>(T stored) => this;
}
