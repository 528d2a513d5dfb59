using Engine.UI;

namespace Client;

/// <summary>
/// Loads the HUD elements and, after the camera has moved in a frame, keeps each over its target, in range and in depth order.
/// </summary>
public sealed class HUDManager : MonoSingleton<HUDManager>
{
    /// <summary>In the late update it follows everything that it could follow.</summary>
    public const int LateOrder = 1000;

    private const string NoTarget = "该HUD跟随的Obj不存在或已经销毁";
    private const double SlowSeconds = 0.005;

    private readonly List<HUDUI> m_hudInfos = [];
    private readonly Dictionary<long, HUDUI> m_hasHud = [];
    private readonly HudContainer[] m_layers = [.. Enum.GetValues<HUDLayer>().Select(layer => new HudContainer(layer))];

    public HUDManager() => UpdateOrder = LateOrder;

    private static float Zoom => WorldMainCamera.Instance?.getCurrentCameraDxf() ?? 0;

    /// <summary>What is shown or loading, in the order of showing.</summary>
    public IEnumerable<HUDUI> Shown => m_hudInfos.Where(hud => !hud.bDispose);

    public static float Remap(float in1, float in2, float out1, float out2, float value) =>
        ((out2 - out1) * (value - in1) / (in2 - in1)) + out1;

    /// <param name="hud">Is passed over, with a warning, if its object is gone.</param>
    /// <param name="data">Becomes the data of its view.</param>
    public void ShowHud(HUDUI hud, object? data = null)
    {
        Log.Info($"ShowHud:{hud.assetName}");
        if (!hud.HasTarget)
        {
            Log.Warning(NoTarget);
            return;
        }

        m_hudInfos.Add(hud);
        if (hud.viewClass == null)
            CoreUtils.assetService.Instantiate(hud.assetName, shown => OnLoaded(hud, shown, data));
        else
            CoreUtils.assetService.InstantiateSlowly(hud.assetName, shown => OnLoaded(hud, shown, data));
    }

    public void CloseSingleHud(HUDUI? hud) => hud?.Close();

    public void CloseAll()
    {
        Shown.Reverse().ToList().ForEach(hud => hud.Close());
        m_hasHud.Clear();
    }

    public void CloseAllFromSingleUIInfo(HUDLayer layer) => Shown.Where(hud => hud.layer == layer).ToList().ForEach(hud => hud.Close());

    public bool ExistSingleUIInfo(HUDLayer layer) => Shown.Any(hud => hud.layer == layer);

    /// <summary>For callers that keep at most one element for each object of the map.</summary>
    public bool HasHud(long id) => m_hasHud.ContainsKey(id);

    public void AddHud(long id, HUDUI hud) => m_hasHud.TryAdd(id, hud);

    public void RemoveHud(long id)
    {
        if (m_hasHud.Remove(id, out var hud))
            hud.Close();
    }

    public void UpdateHUDLayer(HUDUI? hud, HUDLayer layer)
    {
        if (hud is not { HasTarget: true })
        {
            Log.Warning(NoTarget);
            return;
        }

        m_layers[(int)hud.layer].Remove(hud);
        hud.layer = layer;
        if (hud is { bDispose: false, uiObj: not null })
            m_layers[(int)layer].Add(hud);
    }

    /// <summary>The elements of a hidden layer take no touches.</summary>
    public void SetShown(HUDLayer layer, bool isShown) => m_layers[(int)layer].SetShown(isShown);

    public void SetHudScale(HUDLayer layer, Vector3 scale) => m_layers[(int)layer].Scale = scale;

    public Vector3 GetHudScale(HUDLayer layer) => m_layers[(int)layer].Scale;

    protected override void OnLateUpdate()
    {
        if (m_hudInfos.Count == 0)
            return;

        var projection = new HudProjection(Zoom);

        // Callbacks show and close elements meanwhile; new ones come last and wait for the next frame.
        for (var i = m_hudInfos.Count - 1; i >= 0; i--)
        {
            if (m_hudInfos[i] is { bDispose: false, assetLoadFinish: true } hud)
                Follow(hud, projection);
        }

        m_hudInfos.RemoveAll(static hud => hud.bDispose);
        m_layers[(int)HUDLayer.city_top].KeepClear(TitleOfMenu());
        foreach (var layer in m_layers)
        {
            layer.Return();
            layer.Sort();
        }
    }

    private RectTransform? TitleOfMenu() => m_hudInfos.Find(static hud => hud.gameView is BuildingMenuView)?.gameView
        is BuildingMenuView { m_pl_Title_Animator.Object: { ActiveInHierarchy: true } title } ? title.Rect() : null;

    private static void Follow(HUDUI hud, in HudProjection projection)
    {
        if (!hud.HasTarget || hud.uiObj.IsMissing())
        {
            hud.Close();
            return;
        }

        // The range goes first, so that an element which returns is in its place in that frame.
        if (hud.IsAllowActiveUpdate && hud.IsThisInLodLevel(projection.Zoom) == hud.isOutOfLodRange)
        {
            ShowInRange(hud, projection.Zoom);
            Guard.Run(static changed => changed.onOutLodRange?.Invoke(changed.isOutOfLodRange, changed), hud);
        }

        if (!hud.bDispose && hud.HasTarget)
            projection.Anchor(hud);
        if (!hud.bDispose)
            hud.CallOnUpdate();
    }

    private static void ShowInRange(HUDUI hud, float zoom)
    {
        hud.isOutOfLodRange = !hud.IsThisInLodLevel(zoom);
        hud.IsActive = !hud.isOutOfLodRange || !hud.IsAllowActiveUpdate;
        (hud.canvasGroup!.Alpha, hud.canvasGroup.BlocksRaycasts) = (hud.IsActive ? 1 : 0, hud.IsActive);
    }

    private static void Timed(HUDUI hud, string step, Action action)
    {
        var start = Time.RealNow;
        action();
        if (Time.RealNow - start is > SlowSeconds and var seconds)
            Log.Warning($"Hud {hud.assetName} {step} cost time:{seconds}");
    }

    private void OnLoaded(HUDUI hud, SceneObject shown, object? data)
    {
        if (shown.Rect() == null)
            Log.Error($"生成失败：{hud.assetName}");
        if (hud.bDispose || !hud.HasTarget || shown.Rect() == null)
        {
            CoreUtils.assetService.Destroy(shown);
            hud.Close();
            return;
        }

        (hud.uiObj, hud.canvasGroup, hud.assetLoadFinish) = (shown, shown.GetOrAdd<CanvasGroup>(), true);
        hud.rectTran ??= shown.Rect();
        hud.yAxis = hud.FollowedPoint.Z;
        if (hud.InitCameraDxf == -1)
            hud.InitCameraDxf = Zoom;
        m_layers[(int)hud.layer].Add(hud);
        if (hud.viewClass != null)
        {
            hud.gameView = (GameView)CoreUtils.hotService.Instantiate(hud.viewClass);
            hud.gameView.data = data;
            Timed(hud, "BindSingleUI", () => hud.gameView.BindSingleUI(shown));
        }

        new HudProjection(Zoom).Anchor(hud);
        ShowInRange(hud, Zoom);
        Timed(hud, "initCallback", () => hud.initCallBack?.Invoke(hud));
        hud.onOutLodRange?.Invoke(hud.isOutOfLodRange, hud);
        hud.gameView?.vb.PlayOpenAudio(isHud: true);
    }
}
