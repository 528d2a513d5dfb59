using Engine.UI;
using static Client.AudioEvent;
using static Client.EnumCurrencyType;
using static Client.Flight;
using static Client.GlobalEffectMediator;

namespace Client;

/// <summary>Swarms of icons: currencies to the resource bar, VIP points to their badge.</summary>
internal sealed class CurrencyFlights
{
    private const int SortingStep = 50;
    private const string ActionPointIcon = "UE_ResFly_ActionPoint", VipPointIcon = "UE_ResFly_VipPoint";

    /// <summary>Takes the count of the currencies that no counter waits for.</summary>
    private static int s_otherFlights;

    /// <summary>In the order in which they were made.</summary>
    private readonly List<UI_Item_PlayerResources_SubView> m_bars = [];

    private Dictionary<string, SceneObject> m_icons = [];

    /// <summary>The newest bar that is shown, which lies over the others; without one the main screen's.</summary>
    public UI_Item_PlayerResources_SubView? Bar =>
        m_bars.FindLast(bar => bar.gameObject.OrNull() is { ActiveInHierarchy: true }) ?? MainScreen?.m_UI_Item_PlayerResources;

    /// <summary>Null leaves only the main screen's.</summary>
    public void AddBar(UI_Item_PlayerResources_SubView? bar)
    {
        m_bars.RemoveAll(old => bar == null || old.gameObject.IsMissing());
        if (bar != null)
            m_bars.Add(bar);
    }

    /// <summary>Whether icons of a currency are under way to its counter.</summary>
    public static bool IsFlying(EnumCurrencyType currency) => FlightsOf(currency) > 0;

    public static int SizeOf(long amount) => amount switch
    {
        <= 10 => (int)Math.Max(amount, 0),
        <= 1000 => Data.Config.flyingNum_1,
        <= 10_000 => Data.Config.flyingNum_2,
        <= 50_000 => Data.Config.flyingNum_3,
        <= 150_000 => Data.Config.flyingNum_4,
        <= 500_000 => Data.Config.flyingNum_5,
        <= 1_500_000 => Data.Config.flyingNum_6,
        _ => Data.Config.flyingNum_7,
    };

    /// <summary>The template of a currency's icon; empty for one that does not fly.</summary>
    public static string TemplateOf(int id) => (EnumCurrencyType)id switch
    {
        activePoint => ActionPointIcon,
        vipPoint => VipPointIcon,
        conquerorMedal => Data.Config.flyingMedalRes,
        _ => CurrencyProxy.GetCurrencyRes(id, Data.Config),
    };

    public void LoadIcons()
    {
        var config = Data.Config;
        string[] icons =
        [
            config.flyingFoodRes, config.flyingWoodRes, config.flyingStoneRes, config.flyingGlodRes, config.flyingDenarRes,
            config.flyingMedalRes, ActionPointIcon, VipPointIcon,
        ];
        ClientUtils.PreLoadRes<SceneObject>(CoreUtils.uiManager.GetCanvas().Object, icons, loaded => m_icons = loaded);
    }

    /// <summary>
    /// Start and end are points of the canvas with <paramref name="uiPos"/>, else of the scene with <paramref name="worldPos"/>, else
    /// the positions of widgets.
    /// </summary>
    public void Fly(
        int id, long amount, Vector3 start, Vector3 end, Action? callback = null, bool uiPos = false, bool worldPos = false)
    {
        var (currency, template) = ((EnumCurrencyType)id, TemplateOf(id));
        PlayGain(currency, isSmall: amount < Data.Config.quantity_collected);
        if (!m_icons.TryGetValue(template, out var icon))
        {
            Log.Error($"货币飘飞表现预制加载失败：{id}");
            callback?.Invoke();
            return;
        }

        FlightsOf(currency)++;
        NewFlight(Landed).SetStartPos(Map(start), default).SetEndPos(Map(end), default)
            .SetScale2D(Data.Config.flyingInitialZoom / 1000f, Data.Config.flyingFinishZoom / 1000f)
            .SetStartReachCallback(() => Pop(true))
            .SetAniGameObjects(Swarm(icon, SizeOf(amount)));

        Vector3 Map(Vector3 point) => uiPos ? point : OnCanvas(worldPos ? GetUIPos(point) : GetUIPosFromUICamera(point));

        void Pop(bool play) => Notify(CmdConstant.PlayCurrencyPopAni, new CurrencyPopAniParam { type = currency, play = play });

        void Landed()
        {
            Land(ref FlightsOf(currency));
            Pop(false);
            Notify(CmdConstant.FlyUpdatePlayerCurrency, currency);
            callback?.Invoke();
        }
    }

    /// <summary>
    /// Start and end are points of the canvas with <paramref name="uiPos"/>, else the positions of widgets with
    /// <paramref name="worldPos"/>, else points of the screen.
    /// </summary>
    public void FlyVipPoints(Vector3 start, Vector3 end, Action? callback, bool uiPos, bool worldPos, int flyItemNum)
    {
        if (m_icons.TryGetValue(VipPointIcon, out var icon))
            NewFlight(callback).SetStartPos(Map(start), default).SetEndPos(Map(end), default).SetAniGameObjects(Swarm(icon, flyItemNum));
        else
            callback?.Invoke();

        Vector3 Map(Vector3 point) =>
            uiPos ? point : OnCanvas(worldPos ? GetUIPosFromUICamera(point) : GetUIPosFromScreen(point.AsVector2()));
    }

    /// <summary>Where a currency's counter is on the canvas.</summary>
    public Vector3 TargetOf(EnumCurrencyType currency)
    {
        var (bar, config) = (Bar, Data.Config);
        switch (currency)
        {
            case denar or conquerorMedal:
                return IconOf(bar?.m_UI_Model_gem, 0, 0);
            case gold:
                return IconOf(bar?.m_UI_Model_gold, config.flyingGlod_X, config.flyingGlod_Y);
            case food:
                return IconOf(bar?.m_UI_Model_food, config.flyingFood_X, config.flyingFood_Y);
            case wood:
                return IconOf(bar?.m_UI_Model_wood, config.flyingWood_X, config.flyingWood_Y);
            case stone:
                return IconOf(bar?.m_UI_Model_stone, config.flyingStone_X, config.flyingStone_Y);
            case vipPoint:
                return MainScreen?.m_UI_Item_PlayerPowerInfo.m_Pl_Vip_GameButton.Object.Rect() is { } badge
                    ? MiddleOf(badge)
                    : Vector3.Zero;
            default:
                Log.Error("未增加该飘飞表现目标的最终位置");
                return Vector3.Zero;
        }

        static Vector3 IconOf(UI_Model_Resources_SubView? counter, int x, int y) =>
            counter?.m_img_icon_PolygonImage.Object.Rect() is { } icon
                ? MiddleOf(icon)
                : new Vector3(x, y, 0);

        static Vector3 MiddleOf(RectTransform widget) => OnCanvas(GetUIPosFromUICamera(widget.LocalToWorld(widget.Rect.Center)));
    }

    /// <summary>A flight of the login before can land after the counts have been reset.</summary>
    public static void Land(ref int flights) => flights = Math.Max(flights - 1, 0);

    private static ref int FlightsOf(EnumCurrencyType currency)
    {
        switch (currency)
        {
            case denar: return ref IsPlayingDenarEffect;
            case gold: return ref IsPlayingGoldEffect;
            case food: return ref IsPlayingFoodEffect;
            case wood: return ref IsPlayingWoodEffect;
            case stone: return ref IsPlayingStoneEffect;
            case conquerorMedal: return ref IsPlayingConquerorMedalEffect;
            default: return ref s_otherFlights;
        }
    }

    private static void PlayGain(EnumCurrencyType currency, bool isSmall)
    {
        AudioEvent? sound = currency switch
        {
            gold => isSmall ? GetGoldFew : GetGoldMuch,
            food => isSmall ? GetFoodsFew : GetFoodsMuch,
            wood => isSmall ? GetWoodsFew : GetWoodsMuch,
            stone => isSmall ? GetStonesFew : GetStonesMuch,
            _ => null,
        };
        if (sound != null)
            AudioManager.Instance.PlaySound(sound.Value);
        else if (currency == denar)
            AudioManager.Instance.PlayEvent(RS.GetDenar_SonvelEvent);
    }

    /// <summary>Later icons draw over earlier ones, whatever they are made of.</summary>
    private static List<SceneObject> Swarm(SceneObject template, int count)
    {
        var icons = new List<SceneObject>();
        for (var i = 0; i < count; i++)
        {
            icons.Add(TakeOff(CoreUtils.assetService.Instantiate(template)));
            icons[i].Get<Drawable>()?.SortingOrder = (CanvasOrder.At(TipLayer) ?? 0) + (i * SortingStep);
        }

        return icons;
    }
}
