using Engine.UI;
using static Client.ArmyStatus;

namespace Client;

/// <summary>The pop-up over a selected march, scout or caravan: its head, its strength, its time, and what can be ordered.</summary>
internal sealed class TroopSelectHud
{
    private const int ScoutText = 181163;
    private const string Unknown = "????";

    /// <summary>Around a fighter's portrait, to the middle of the arc on which the orders stand.</summary>
    private const float NameReach = 84, OverHead = 200, HeadReach = 20;

    /// <summary>What two orders take, as seen from the middle of that arc.</summary>
    private static readonly Vector2 s_ordersFoot = new(-90, -140), s_orders = new(180, 90);

    private const float HeightOverMarch = 150;

    /// <summary>From the screen's lower edge: farther down the main screen's controls cover the orders.</summary>
    private const float LowestCommands = 270;

    /// <summary>Under the march, and over its head, as seen from the pop-up.</summary>
    private static readonly Vector2 s_commands = new(0, -165), s_commandsOverHead = new(0, 140);

    /// <summary>From the pop-up's middle to the lower left corner of its head, and what head, plate and time take above that.</summary>
    private static readonly Vector2 s_foot = new(-82, -100);
    private const float Height = 88, PlateStart = -24;

    private readonly TroopHUDMediator m_huds;
    private readonly MovingLandObjData m_march;
    private bool m_hasCommands;

    /// <summary>How far head and plate have stepped up for others.</summary>
    private float m_step;

    public TroopSelectHud(TroopHUDMediator huds, MovingLandObjData march)
    {
        (m_huds, m_march) = (huds, march);
        Hud = HUDUI
            .Register(UI_Pop_WorldArmyCmdView.VIEW_NAME, typeof(UI_Pop_WorldArmyCmdView), HUDLayer.world_fighttroop, march.gameobject)
            .SetData(Id).SetPosOffset(new Vector2(0, HeightOverMarch)).SetCameraLodDist(0, TroopHUDMediator.FarthestZoom)
            .SetInitCallback(_ => OnSelectTroopHudCallBack()).SetUpdateCallback(OnSelectTroopUpdateHudCallBack, 1).Show();
    }

    public HUDUI Hud { get; }

    /// <summary>What its head and its plate take of the canvas; empty while the panel of a fight shows them.</summary>
    public Rect Place { get; private set; }

    /// <summary>The same, with the march and its orders.</summary>
    public Rect Outline { get; private set; }

    private long Id => m_march.objectId;

    private UI_Pop_WorldArmyCmdView? View => Hud is { bDispose: false } ? Hud.gameView as UI_Pop_WorldArmyCmdView : null;

    private bool IsOwn => Proxy<TroopProxy>().IsPlayOwnTroop(Id);

    private bool IsRouted => TroopHelp.IsHaveState(m_march.armyStatus, FAILED_MARCH);

    public void OnSelectTroopHudCallBack()
    {
        if (View is not { } view)
            return;

        view.gameObject.Name = $"{Hud.assetName}_SelectTroop_{Id}";
        view.m_UI_Model_CaptainHead.SetHero(m_march.MainHeroId);
        view.m_UI_Model_CaptainHead.SetArmyRare(m_march);
        if (m_march is ArmyLandObjData { isRally: true } rally)
        {
            HUDHelp.OnRallyTroopHud(view, rally, Proxy<RallyTroopsProxy>(), () => m_huds.CloseTroopSelectHudUI(0));
            m_huds.GetPlayerFightUiHudView(Id)?.OpenRallyTroopHUDView();
        }
        else
        {
            var commands = new TroopCommands(m_huds, m_march).Offered(IsOwn);
            m_hasCommands = commands.Count > 0;
            view.m_UI_Item_CMDBtns.SetBtnParams(commands);
            ShowOwner(view);
        }

        OnSelectTroopUpdateHudCallBack();
    }

    public void ShowCommands()
    {
        if (m_march is not ArmyLandObjData { isRally: true })
            View?.m_UI_Item_CMDBtns.SetVisible(m_hasCommands && !IsRouted && !m_huds.GetIsHideCMDBtns(Id));
    }

    /// <summary>Steps up until it meets none of the pop-ups before it.</summary>
    public void StepOver(OrderedDictionary<long, TroopSelectHud> popUps, int index)
    {
        Place = Outline = default;
        if (View is not { } view)
            return;

        var step = 0f;
        if (view.m_pl_head.Object.Active)
        {
            var foot = PlaceOf(view) - new Vector2(0, m_step) + s_foot;
            Place = new Rect(foot, new Vector2(PlateStart - s_foot.X + view.m_pl_namebg_PolygonImage.RectTransform.Width, Height));
            for (var i = 0; i < index; i++)
            {
                if (popUps.GetAt(i).Value.Place is not { Width: > 0 } other || !other.Overlaps(Place))
                    continue;

                step = other.YMax - foot.Y;
                Place = new Rect(foot + new Vector2(0, step), Place.Size);
                i = -1;
            }
        }

        if (Math.Abs(step - m_step) >= 1)
        {
            m_step = step;
            Hud.SetPosOffset(new Vector2(0, HeightOverMarch + step));
        }

        PlaceCommands(view);
        var orders = view.m_UI_Item_CMDBtns.m_root_RectTransform;
        Outline = orders.Object.Active ? Place.Union(new Rect(PlaceOf(view) + orders.AnchoredPosition + s_ordersFoot, s_orders)) : Place;
    }

    private static Vector2 PlaceOf(GameView panel) => panel.gameObject.Get<RectTransform>()!.AnchoredPosition;

    private void ShowOwner(UI_Pop_WorldArmyCmdView view)
    {
        var color = HUDHelp.GetTroopColor(IsOwn ? HUDHelp.TroopCampColor.Green
            : TroopNames.IsExpedition ? HUDHelp.TroopCampColor.White : HUDHelp.GetTroopCampColor(m_march));
        foreach (var label in (LanguageText[])[view.m_lbl_playerName_LanguageText, view.m_lbl_ScoutsNameName_LanguageText])
            (label.text, label.Color) = (TroopNames.OfLeader(m_march), color);
        view.m_lbl_count_LanguageText.Color = color;

        var isOwnScout = IsOwn && m_march is ScoutLandObjData;
        view.m_lbl_ScoutsNameName_LanguageText.SetVisible(isOwnScout);
        view.m_pl_namebg_PolygonImage.SetVisible(!isOwnScout);
        view.m_UI_Model_CaptainHead.SetVisible(!isOwnScout);
        view.m_pb_Hp_GameSlider.SetVisible(m_march is ArmyLandObjData);
        view.m_UI_Model_CaptainHead.SetIcon(m_march switch
        {
            ScoutLandObjData scout => ScoutProxy.GetScoutIcon(scout.scoutsIndex),
            TransportLandObjData => Data.Config.transportIcon,
            _ => null,
        });
    }

    private void OnSelectTroopUpdateHudCallBack()
    {
        if (View is not { } view)
            return;

        ShowTime(view);
        ShowCommands();
        PlaceCommands(view);
        view.m_pl_head.SetVisible(m_huds.GetPlayerFightUiHudView(Id) is not { HuduiView.IsActive: true });
        view.m_UI_Item_WorldArmyCmdAp.SetVisible(IsOwn && m_march.state == ENMU_FORMATION_STATE.FIGHT);
        view.m_UI_Item_WorldArmyCmdAp.SetImgActive(m_march.angerMax, m_march.anger);
        HUDHelp.SetBloodProgress(view.m_pl_sd_GameSlider_GameSlider, view.m_img_Fill_PolygonImage, m_march.armyCountMax, m_march.armyCount);
        if (IsRouted)
            view.m_UI_Model_CaptainHead.m_UI_Model_CaptainHead_MakeChildrenGray.Gray();
        if (m_march is ArmyLandObjData { isRally: true } rally)
            HUDHelp.OnRallyUpdateTroopHud(view, rally, Proxy<RallyTroopsProxy>());
        else
            view.m_lbl_count_LanguageText.text = Strength();
        view.FitNamePlate();
    }

    /// <summary>
    /// In a fight the orders stand beyond the portrait, which lies away from the enemy: under its name, or over it where that would
    /// lead back into the melee or onto somebody else's portrait. At the screen's lower edge they stand over the march.
    /// </summary>
    private void PlaceCommands(UI_Pop_WorldArmyCmdView view)
    {
        var (root, place) = (PlaceOf(view), s_commands - new Vector2(0, m_step));
        if (m_huds.GetPlayerFightUiHudView(Id)?.HuduiView is { IsActive: true, gameView: { } fight })
        {
            var head = PlaceOf(fight);
            var isBehind = head.Y > root.Y - HeightOverMarch + HeadReach;
            var under = head - new Vector2(0, NameReach);
            if (isBehind || m_huds.IsPortraitAt(new Rect(under + s_ordersFoot, s_orders), except: Id))
                place = head + new Vector2(0, OverHead) - root;
            else if (!IsCovered(under))
                place = under - root;
        }

        view.m_UI_Item_CMDBtns.m_root_RectTransform.AnchoredPosition = IsCovered(root + place) ? s_commandsOverHead : place;

        static bool IsCovered(Vector2 orders) => orders.Y + (CoreUtils.uiManager.GetCanvas().RectTransform.Height / 2) < LowestCommands;
    }

    /// <summary>Only friends tell how many they are.</summary>
    private string Strength() => m_march switch
    {
        ScoutLandObjData => Text(ScoutText),
        TransportLandObjData caravan when IsOwn => TroopNames.OfCaravan(caravan.transportIndex),
        ArmyLandObjData when IsOwn => ClientUtils.FormatComma(IsRouted ? 0 : m_march.armyCount),
        ArmyLandObjData when TroopNames.IsExpedition || Proxy<RallyTroopsProxy>().isRallyTroopHaveGuid(m_march.playerRid) =>
            ClientUtils.FormatComma(m_march.armyCount),
        _ => Unknown,
    };

    private void ShowTime(UI_Pop_WorldArmyCmdView view)
    {
        var stay = m_march is ScoutLandObjData { armyStatus: (long)STATIONING } scout ? scout.StatusEndTime : 0;
        var seconds = (int)Math.Max(0, (m_march.state == ENMU_FORMATION_STATE.MOVE ? m_march.arrivalTime : stay) - ServerNow);
        view.m_pl_time_CanvasGroup.SetVisible(seconds > 0);
        view.m_lbl_time_LanguageText.text = ClientUtils.FormatTimeTroop(seconds);
        view.m_img_time_out_PolygonImage.SetVisible(stay != 0);
        view.m_img_time_PolygonImage.SetVisible(stay == 0);
    }
}
