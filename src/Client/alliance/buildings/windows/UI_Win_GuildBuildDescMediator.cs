/*
 * Shows the durability and state of one alliance building and sends the requests to put out its
 * fire, paid with gems or alliance points. UpdateState copies the object's state into
 * m_allianceData when an update names it or a request is answered, then calls ShowTime. ShowTime
 * also runs each second and works out durability, fire and cooldown from that copy and the
 * server's clock. ShowPrices follows the currencies separately. A removed building closes the
 * window.
 */
using Protomsg;
using static Protomsg.MapBuildingStatus;

namespace Client;

/// <summary>One building of the player's alliance: what it is, how it stands, and putting it out while it burns.</summary>
public sealed class UI_Win_GuildBuildDescMediator(SceneObject go) : WindowMediator<UI_Win_GuildBuildDescView>(go)
{
    private const int DurabilityText = 181104, StateText = 732074, LossText = 732082, GainText = 732083;
    private const int FireTimeText = 732079, CooldownText = 732081;
    private const int FlagHelp = 4008, StrongholdHelp = 4009, DurabilityHelp = 4010;

    private readonly AllianceBuildInfoUI m_allianceData = new();
    private readonly WindowModel m_picture = new();
    private LandObjDataBase? m_mapData;
    private AllianceBuildingTypeDefine? m_buildTypeConfig;

    private bool IsBurning => m_allianceData.buildingStatus == KMapBuildingStatusBurn;

    /// <summary>
    /// Is 0 when no fire has been put out yet, which lies in the past and so never blocks.
    /// Otherwise, a last time of 1000 and an outfire_cd of 300 give 1300.
    /// </summary>
    private long CooldownEnd => m_allianceData.lastOutfireTime < 1 ? 0 : m_allianceData.lastOutfireTime + m_buildTypeConfig!.outfire_cd;

    protected override void Listen()
    {
        On(CmdConstant.LandObjHUDUpdate, ids =>
        {
            if (m_mapData != null && ids.Contains(m_mapData.objectId))
                UpdateState();
        });
        On(CmdConstant.LandObjRemove, gone =>
        {
            if (gone.Exists(data => data.objectId == m_mapData?.objectId))
                Close();
        });
        // The reply may concern another building, so its id is compared; a failed removal leaves
        // the window open.
        On(CmdConstant.AllianceRemoveBuildingReply, reply =>
        {
            if (reply.ErrorCode == 0 && (long)reply.EntityId == m_mapData?.objectId)
                Close();
        });
        On([CmdConstant.UpdateCurrency, CmdConstant.AllianceStoreUpdate], ShowPrices);
    }

    protected override void InitData() => Proxy<AllianceProxy>().SendQueryStoreRequest();

    protected override void BindUIData()
    {
        m_mapData = view.data as LandObjDataBase;
        m_allianceData.UpdateData(m_mapData);
        m_buildTypeConfig = Data.Find<AllianceBuildingTypeDefine>(m_allianceData.configId);
        if (m_buildTypeConfig is not { } row)
        {
            After(0, Close);
            return;
        }

        view.m_UI_Model_Window_Type2.m_lbl_title_LanguageText.Set(row.l_nameId);
        view.m_lbl_mes_LanguageText.Set(row.l_desc);
        view.m_lbl_more_LanguageText.Set(row.l_desc2);
        ShowPrices();
        m_picture.Show(view.m_pl_build.Object, row.imgShow, picture => AllianceSigns.SetUIFlag(m_allianceData.guildFlagSigns, picture));
        UpdateState();
        // Only what the clock changes is redrawn here; m_allianceData itself is renewed in
        // UpdateState.
        Every(1, ShowTime);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_info_GameButton.OnClick(() => ShowHelp(
            m_mapData is GuildFlagLandObjData ? FlagHelp : StrongholdHelp, view.m_btn_info_GameButton, HelpTipData.Style.arrowUp));
        view.m_btn_infoBar_GameButton.OnClick(() => ShowHelp(DurabilityHelp, view.m_btn_infoBar_GameButton, HelpTipData.Style.arrowUp));
        view.m_btn_remove_GameButton.SetVisible(StrongholdRemoval.IsAllowed);
        view.m_btn_remove_GameButton.OnClick(() => StrongholdRemoval.Ask(m_mapData!.objectId));
        view.m_btn_fireFightingDaner.OnOrder(OnBtnOutfireTypDiamond);
        view.m_btn_fireFightingAlliance.OnOrder(() => PutOut(OutfireType.KOutfireTypeIntegral));
    }

    private static void ShowHelp(int tip, GameButton button, HelpTipData.Style style) =>
        HelpTip.CreateTip(tip, button.Object).SetStyle(style).Show();

    private void OnBtnOutfireTypDiamond()
    {
        if (!Proxy<CurrencyProxy>().ShortOfDenar(m_buildTypeConfig!.outfire_diamond))
            PutOut(OutfireType.KOutfireTypDiamond);
    }

    private void PutOut(OutfireType means)
    {
        Request<MsgGS2CLOutfireReply>(
            () => Proxy<AllianceProxy>().SendOutfireRequest(m_mapData!.objectId, m_allianceData.configId, means),
            _ => UpdateState());
        // Drawn at once, so that IsWaiting counts now and not at the next tick. After the reply,
        // UpdateState reaches the buttons through ShowTime, but only if the building still burns.
        ShowButtons();
    }

    private void UpdateState()
    {
        if (m_buildTypeConfig is not { } row)
            return;

        m_allianceData.UpdateData(m_mapData);
        var (status, isMending) = (m_allianceData.buildingStatus, m_allianceData.buildingStatus == KMapBuildingStatusRepair);
        view.m_lbl_state_LanguageText.Set(StateText, RS.GetBuildingStatusText(status));
        // The status number is the index into the pictures, so a new status needs an entry at its
        // place.
        ClientUtils.LoadSprite(view.m_img_Fill_PolygonImage, RS.AllianceBuildStateImg[(int)status]);
        view.m_pl_fire.SetVisible(IsBurning);
        view.m_pl_more.SetVisible(!IsBurning);
        view.m_pl_flames.SetVisible(IsBurning);
        view.m_lbl_fireSpeed_LanguageText.SetVisible(IsBurning || isMending);
        view.m_lbl_fireSpeed_LanguageText.Color = RS.GetBuildingStatusColor(status);
        // Both rates are turned into whole points an hour, from different units. A return_hp of
        // 500 thousandths a second gives 500 * 3600 / 1000 = 1800, while a burnSpeed of 200 is
        // divided by 100 and gives 7200.
        if (isMending)
            view.m_lbl_fireSpeed_LanguageText.Set(GainText, ClientUtils.FormatComma(row.return_hp * TimeSpan.SecondsPerHour / 1000));
        else
            view.m_lbl_fireSpeed_LanguageText.Set(LossText, ClientUtils.FormatComma(m_allianceData.burnSpeed * TimeSpan.SecondsPerHour / 100));
        ShowTime();
    }

    /// <summary>What time changes.</summary>
    private void ShowTime()
    {
        if (m_buildTypeConfig is not { } row)
            return;

        var (durability, limit) = (m_allianceData.DurabilityNow(row.return_hp), m_allianceData.durableLimit);
        view.m_lbl_hp_LanguageText.Set(DurabilityText, ClientUtils.FormatComma((long)durability), ClientUtils.FormatComma(limit));
        // The limit is raised to at least 1, so that a limit of 0 does not divide by zero.
        view.m_pb_rogressBar_GameSlider.Value = durability / Math.Max(1, limit);
        if (!IsBurning)
            return;

        // While the building burns, buildEndTime is read as the end of the fire.
        view.m_lbl_fireTime_LanguageText.Set(
            FireTimeText, ClientUtils.FormatTimeSplit((int)Math.Max(0, m_allianceData.buildEndTime - ServerNow)));
        var wait = CooldownEnd - ServerNow;
        view.m_lbl_limit_LanguageText.SetVisible(wait <= 0);
        view.m_lbl_cdTime_LanguageText.SetVisible(wait > 0);
        if (wait > 0)
            view.m_lbl_cdTime_LanguageText.Set(CooldownText, ClientUtils.FormatTimeSplit((int)wait));
        ShowButtons();
    }

    private void ShowPrices()
    {
        if (m_buildTypeConfig is not { } row)
            return;

        // Until the store is known, funds is null and the price is shown as affordable, so that it
        // is not marked as too high without cause.
        var funds = Proxy<AllianceProxy>().Store.GetStoreResInfos().GetValueOrDefault(GuildCurrencyType.KGuildCurrencyTypeGuildPoint);
        view.m_btn_fireFightingAlliance.ShowPrice(row.outfire_integral, funds == null || (long)funds.Value >= row.outfire_integral);
        view.m_btn_fireFightingDaner.ShowGems(row.outfire_diamond);
    }

    private void ShowButtons()
    {
        // Both buttons wait for a pending request and the cooldown. Paying from the alliance's
        // points also takes the outfire right, which paying with gems does not.
        var isReady = !IsWaiting && CooldownEnd <= ServerNow;
        view.m_btn_fireFightingDaner.Enable(isReady);
        view.m_btn_fireFightingAlliance.Enable(isReady && Proxy<AllianceProxy>().GetSelfRoot(GuildRoot.outfire));
    }
}
