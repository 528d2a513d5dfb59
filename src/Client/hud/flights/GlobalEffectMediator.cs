using Engine.UI;

namespace Client;

/// <summary>
/// Flies gains to where they are counted. The counters wait for the flights, so that a number changes when its icons land.
/// </summary>
public sealed class GlobalEffectMediator : GameMediator
{
    /// <summary>The flights that are under way.</summary>
    public static int IsPlayingPowerUpEffect, IsPlayingFoodEffect, IsPlayingWoodEffect, IsPlayingStoneEffect, IsPlayingGoldEffect,
        IsPlayingDenarEffect, IsPlayingConquerorMedalEffect;

    /// <summary>
    /// A gain comes a little before the reply that lets it fly. So long a counter waits before it looks whether something flies to it.
    /// </summary>
    public const double TakeOffSeconds = 0.15;

    private readonly CurrencyFlights m_currencies = new();

    private static Vector3 MarchPos => PosHelper.ServerPosToClient(Proxy<TroopProxy>().TroopMarchPos);

    /// <summary>A point of the scene, on the canvas.</summary>
    public static Vector2 GetUIPos(Vector3 worldPos) => GetUIPosFromScreen(GetUIPosFromWorld(worldPos));

    /// <summary>A point of the scene, on the screen.</summary>
    public static Vector2 GetUIPosFromWorld(Vector3 worldPos) =>
        WorldMainCamera.Instance?.GetCamera().WorldToScreenPoint(worldPos).AsVector2() ?? default;

    /// <summary>The position of a widget, on the canvas.</summary>
    public static Vector2 GetUIPosFromUICamera(Vector3 worldPos) =>
        GetUIPosFromScreen(CoreUtils.uiManager.GetUICamera().WorldToScreenPoint(worldPos).AsVector2());

    public static Vector2 GetUIPosFromScreen(Vector2 screenPos)
    {
        var local = Vector2.Zero;
        CoreUtils.uiManager.GetCanvas().RectTransform.ScreenToLocal(screenPos, CoreUtils.uiManager.GetUICamera(), ref local);
        return local;
    }

    /// <summary>Names the bar that currencies fly to; null for the main screen's.</summary>
    public void ResourcesHUDChange(UI_Item_PlayerResources_SubView? bar) => m_currencies.AddBar(bar);

    /// <summary>Whether a window shows a bar of its own over this one.</summary>
    public bool IsCovered(UI_Item_PlayerResources_SubView bar) => m_currencies.Bar != bar;

    // Swarms: CurrencyFlights
    public static int CaculateFlyItemNum(long amount) => CurrencyFlights.SizeOf(amount);
    /// <inheritdoc cref="CurrencyFlights.TemplateOf"/>
    public static string GetCurrencyRes(int id) => CurrencyFlights.TemplateOf(id);
    /// <inheritdoc cref="CurrencyFlights.TargetOf"/>
    public Vector3 GetTargetUIPos(CurrencyDefine currency) => m_currencies.TargetOf((EnumCurrencyType)currency.ID);
    /// <summary>From a widget's position to the currency's counter.</summary>
    public void FlyUICurrency(int id, long amount, Vector3 start, Action? callback = null) => m_currencies.Fly(
        id, amount, Flight.OnCanvas(GetUIPosFromUICamera(start)), m_currencies.TargetOf((EnumCurrencyType)id), callback, uiPos: true);
    /// <summary>From a point of the city or the map to the currency's counter.</summary>
    public void FlyUICurrencyFromWorld(EnumCurrencyType currency, long amount, Vector3 start, Action? callback = null) =>
        m_currencies.Fly((int)currency, amount, Flight.OnCanvas(GetUIPos(start)), m_currencies.TargetOf(currency), callback, uiPos: true);
    /// <inheritdoc cref="CurrencyFlights.Fly"/>
    public void FlyUICurrency(
        int id, long amount, Vector3 start, Vector3 end, Action? callback = null, bool uiPos = false, bool worldPos = false) =>
        m_currencies.Fly(id, amount, start, end, callback, uiPos, worldPos);
    /// <inheritdoc cref="CurrencyFlights.FlyVipPoints"/>
    public void PlayVipPointFlyEffect(Vector3 start, Vector3 end, Action? callback, bool uiPos, bool worldPos, int flyItemNum) =>
        m_currencies.FlyVipPoints(start, end, callback, uiPos, worldPos, flyItemNum);

    // Single flyers: CardFlights
    /// <summary>From a point of the canvas to the bag.</summary>
    public void FlyItemEffect(int itemId, long overlay, Vector3 pos, Action? callback = null) =>
        CardFlights.FlyItem(itemId, overlay, pos, callback);
    /// <summary>From a point of the canvas to a widget.</summary>
    public void FlyItemEffect(int itemId, long overlay, Vector3 pos, RectTransform? endTransform, Action? callback = null) =>
        CardFlights.FlyItem(itemId, overlay, pos, endTransform, callback);
    /// <summary>From a widget to the bag, with a sound.</summary>
    public void FlyItemEffect(int itemId, long overlay, RectTransform pos, Action? callback = null) =>
        CardFlights.FlyItem(itemId, overlay, pos, callback);
    public void FlyMarkEffect(MapMarkerTypeDefine markerType, RectTransform start, Action? callback = null) =>
        CardFlights.FlyBookmark(markerType, start, callback);
    /// <inheritdoc cref="CardFlights.FlyBoost"/>
    public void FlyBuffEffect(MapItemTypeDefine? mapItemType, Vector2 start, RectTransform target, Action? callback = null) =>
        CardFlights.FlyBoost(mapItemType, start, target, callback);
    public void FlyHeroStarUpEffect(int itemId, RectTransform start, RectTransform end, Action? callback = null) =>
        CardFlights.FlyStar(itemId, start, end, callback);
    /// <inheritdoc cref="CardFlights.FlyPower"/>
    public void FlyPowerUpEffect(SceneObject? go, RectTransform start, Vector3 scale, Action? callback = null) =>
        CardFlights.FlyPower(go, start, scale, callback);

    // Marks on the ground: GroundMarkers
    public void AddTroopsLineTipEffect(Vector3 pos) => GroundMarkers.ShowGoal(pos);
    public void AddTroopsLineStopEffect(Vector3 pos) => GroundMarkers.ShowStop(pos);
    /// <inheritdoc cref="GroundMarkers.Show"/>
    public void AddMonsterPathPosTipEffect(Vector3 pos, float scale, string name) => GroundMarkers.Show(pos, scale, name);
    /// <inheritdoc cref="GroundMarkers.Add"/>
    public void AddPathPosTipEffect(Vector3 pos, float scale, string name) => GroundMarkers.Add(pos, scale, name);

    protected override void Listen()
    {
        On(CmdConstant.ResourcesHUDChange, ResourcesHUDChange);
        On(CmdConstant.OnTroopLineTip, () => AddTroopsLineTipEffect(MarchPos));
        On(CmdConstant.OnTroopLineStop, () => AddTroopsLineStopEffect(MarchPos));
    }

    protected override void InitData()
    {
        IsPlayingPowerUpEffect = IsPlayingFoodEffect = IsPlayingWoodEffect = IsPlayingStoneEffect = 0;
        IsPlayingGoldEffect = IsPlayingDenarEffect = IsPlayingConquerorMedalEffect = 0;
        m_currencies.LoadIcons();
    }
}
