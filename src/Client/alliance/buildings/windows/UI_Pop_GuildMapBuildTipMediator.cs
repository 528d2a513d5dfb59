/*
 * Describes one alliance object picked by id and offers the buttons that fit its owner and state.
 * BindUIData looks the object up once and keeps it in m_mapData; UpdateInfo then copies its
 * present state into m_allianceData, from which the texts, buttons and height are drawn. That runs
 * at opening, each second, and whenever an update names the object. ShowState picks one of four
 * displays: yield, construction, gathering centre or durability. The window closes when the object
 * is removed, and most of its buttons close it before they act.
 */
using Protomsg;
using static Client.RssType;
using static Protomsg.MapBuildingStatus;

namespace Client;

/// <summary>The pop-up of an alliance's building, resource point or resource centre. It is opened with the object's id.</summary>
public sealed class UI_Pop_GuildMapBuildTipMediator(SceneObject go) : WindowMediator<UI_Pop_GuildMapBuildTipView>(go)
{
    private const int DurabilityTitle = 732071, StateTitle = 732073, ProgressTitle = 732065, TimeLeftTitle = 732077;
    private const int TerritoryTitle = 500006, RemainingTitle = 500004, GatherersTitle = 500015, YieldTitle = 3240006;
    private const int ShareText = 181104, PercentText = 180357, NameText = 300030, TagText = 730138, NobodyText = 570029;
    private const int InactiveText = 732064, YieldText = 732083, GatheredText = 500008, TimeLeftText = 500009;
    private const int GatherText = 170014, HelpBuildText = 3240005, HeldText = 3240007, FreeText = 3240008;
    private const int GivenUpTitle = 3240076, CentreHelp = 4015;
    private const int FlagGuide = 24, ResourcePointGuide = 34;
    private const int WithButtons = 0, WithoutButtons = 1, WithGathering = 2, Short = 3;

    /// <summary>The gathered amount and the time left take turns.</summary>
    private const int SecondsOfFigure = 5;

    private readonly AllianceBuildInfoUI m_allianceData = new();
    private LandObjDataBase? m_mapData;
    private AllianceBuildingTypeDefine? m_buildTypeConfig;

    private UI_Item_WorldObjInfoTGuildBuilding_SubView Info => view.m_UI_Item_WorldObjInfoTPlayer;

    /// <summary>
    /// The test for 0 matters: without it, a player in no alliance would count as the owner of an
    /// object that belongs to none, as both ids are 0.
    /// </summary>
    private bool IsOwn => m_allianceData.guildId != 0 && m_allianceData.guildId == Proxy<PlayerProxy>().GuildId;

    private bool IsPoint => m_mapData is GuildResPointLandObjData;

    private bool IsCentre => m_mapData!.Family == MapFamily.AllianceMine;

    private bool IsUnderConstruction => m_allianceData.buildingStatus == KMapBuildingStatusBuild;

    public override void WinClose() => Notify(CmdConstant.OnCloseSelectMainTroop);

    protected override void Listen()
    {
        On(CmdConstant.LandObjHUDUpdate, ids =>
        {
            if (m_mapData != null && ids.Contains(m_mapData.objectId))
                UpdateInfo();
        });
        On(CmdConstant.LandObjRemove, gone =>
        {
            if (m_mapData != null && gone.Exists(data => data.objectId == m_mapData.objectId))
                Close();
        });
    }

    protected override void BindUIData()
    {
        // The object may no longer be known under this id. Closing is then left to a timer, and
        // m_mapData stays null, which the event handlers in Listen test for.
        if (TroopHelp.GetLandObjData(OpenData<long>()) is not { } data)
        {
            After(0, Close);
            return;
        }

        m_mapData = data;
        UpdateInfo();
        if (data.objectType == GuildFlag || IsPoint)
            Notify(CmdConstant.FuncGuideTrigger, IsPoint ? ResourcePointGuide : FlagGuide);
        view.m_pl_pos.Introduce(data, Close);
        Every(1, UpdateInfo);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_create.OnClick(() => CloseAnd(() => UI.s_AllianceBuild.Show(m_mapData)));
        view.m_btn_addhelp.OnClick(() => CloseAnd(() => UI.s_AllianceBuild.Show(m_mapData)));
        view.m_btn_seeInfo.OnClick(() => CloseAnd(() => UI.s_AllianceBuildInfoDes.Show(m_mapData)));
        view.m_btn_spy.OnClick(() => CloseAnd(
            () => FightHelper.Instance.Scout(m_mapData!.objectPos.X, m_mapData.objectPos.Y, m_mapData.objectId)));
        view.m_btn_atk.OnClick(() => CloseAnd(() => FightHelper.Instance.Attack(m_mapData!.objectId)));
        view.m_btn_mass.OnClick(() => CloseAnd(() => FightHelper.Instance.Concentrate(m_mapData!.objectId)));
        Info.m_UI_Item_line3.m_btn_more_GameButton.OnClick(() => CloseAnd(() => UIHelper.ShowAlliance(m_allianceData.guildId)));
        var time = Info.m_UI_Item_IconAndTime.m_btn_timebg_GameButton;
        time.OnClick(() => HelpTip.CreateTip(CentreHelp, time.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
    }

    /// <summary>
    /// The window is closed first, so that the next one opens after it. The callbacks read
    /// m_mapData and m_allianceData only then, so these fields must outlive Close.
    /// </summary>
    private void CloseAnd(Action next)
    {
        Close();
        next();
    }

    private void UpdateInfo()
    {
        m_allianceData.UpdateData(m_mapData);
        m_buildTypeConfig = Data.Find<AllianceBuildingTypeDefine>(m_allianceData.configId);
        // Without a row for the type nothing is redrawn, and ShowState is not reached.
        if (m_buildTypeConfig is not { } row)
            return;

        var plate = view.m_pl_pos;
        plate.m_lbl_name_LanguageText.Set(row.l_nameId);
        plate.Describe(row.l_desc, Info.m_UI_Item_IconAndTime.m_img_icon_PolygonImage);
        ClientUtils.LoadSprite(Info.m_UI_Item_IconAndTime.m_img_icon_PolygonImage, row.iconImg);

        view.m_pl_banner.SetVisible(m_mapData is GuildFlagLandObjData);
        AllianceSigns.SetUIFlag(m_allianceData.guildFlagSigns, view.m_pl_banner.Object);

        // Resource points and centres never count as an enemy's, whoever holds them, but a foreign
        // building does even while under construction. For the player's own alliance, a finished
        // flag gets m_pl_self, an unfinished one m_pl_create, a centre m_pl_create in both states,
        // and a point neither.
        var isEnemys = !IsOwn && !IsPoint && !IsCentre;
        var isOpenCentre = IsCentre && !IsUnderConstruction;
        view.m_pl_am.SetVisible(isEnemys);
        view.m_pl_self.SetVisible(IsOwn && !IsPoint && !IsCentre && !IsUnderConstruction);
        view.m_pl_create.SetVisible(IsOwn && !IsPoint && (IsUnderConstruction || IsCentre));
        view.m_btn_create.m_lbl_Text_LanguageText.Set(isOpenCentre ? GatherText : HelpBuildText);
        view.m_img_cur_PolygonImage.SetVisible(IsPoint);
        Info.m_UI_Item_line2.SetVisible(true);
        Info.m_UI_Item_IconAndTime.m_btn_timebg_GameButton.SetVisible(isOpenCentre);
        ShowOwner();
        ShowState();

        var gathers = isOpenCentre && m_allianceData.OwnGathering() != null;
        view.m_pl_tip_LanguageText.SetVisible(!IsCentre && !IsPoint);
        view.m_pl_tip_res_LanguageText.SetVisible(IsCentre && !gathers);
        // The constants are positions in HeightList, and the first match wins. A point is 3, a
        // centre where the player gathers 2, an own or enemy building 0. What is left, such as
        // another alliance's centre without the player's army, is 1.
        plate.SetHeight(view.m_pl_pos.m_pl_content.Get<RecordHeight>()!.HeightList[
            IsPoint ? Short : gathers ? WithGathering : IsOwn || isEnemys ? WithButtons : WithoutButtons]);
    }

    private void ShowOwner()
    {
        var (tag, line) = (m_allianceData.guildAbbName, Info.m_UI_Item_line3);
        line.m_btn_more_GameButton.SetVisible(m_allianceData.guildId > 0);
        // An empty tag stands for no owner. A point shows just the tag, other objects the tag with
        // the full name.
        line.setLine1(Text(TerritoryTitle), tag.Length == 0 ? Text(NobodyText)
            : IsPoint ? Text(TagText, tag) : Text(NameText, tag, m_allianceData.guildFullName));
        // Has to follow setLine1, since it shortens the text that the label holds by then.
        UIHelper.SetTextWithEllipsis(line.m_lbl_content_LanguageText, line.m_lbl_content_LanguageText.BaseText);
    }

    /// <summary>What time changes.</summary>
    private void ShowState()
    {
        if (m_buildTypeConfig is not { } row)
            return;

        // The order decides: construction is tested before the centre, so an unfinished centre
        // shows its progress and not what remains to be gathered.
        if (IsPoint)
            ShowYield(row);
        else if (IsUnderConstruction)
            ShowConstruction(row);
        else if (IsCentre)
            ShowCentre(row);
        else
            ShowDurability(row);
    }

    private void ShowYield(AllianceBuildingTypeDefine row)
    {
        Info.m_UI_Item_line2.setLine1(Text(YieldTitle), Text(YieldText, ClientUtils.FormatComma(row.holdAllianceSpeed)));
        Info.m_UI_Item_line1.setLine1(Text(StateTitle), Text(m_allianceData.guildId > 0 ? HeldText : FreeText));
        // gatherType counts from 1 and the icons from 0, so type 1 takes icon 0. ShowCentre does
        // the same.
        ClientUtils.LoadSprite(view.m_img_cur_PolygonImage, RS.GuildRssTypeIcons[row.gatherType - 1]);
    }

    private void ShowConstruction(AllianceBuildingTypeDefine row)
    {
        Info.m_UI_Item_line1.setLine1(Text(ProgressTitle), Text(PercentText, m_allianceData.PercentBuilt(row.construction_value)));
        // With no end of construction set, the line counts down to GivenUpTime under another
        // title. Either way a moment already past shows as 0, not as a negative time.
        var (title, end) = m_allianceData.buildEndTime == 0
            ? (GivenUpTitle, m_allianceData.GivenUpTime) : (TimeLeftTitle, m_allianceData.buildEndTime);
        Info.m_UI_Item_line2.setLine1(Text(title), ClientUtils.FormatTimeSplit((int)Math.Max(0, end - ServerNow)));
    }

    private void ShowDurability(AllianceBuildingTypeDefine row)
    {
        // Inactivity outweighs the status: it replaces the text and takes the colour of
        // KMapBuildingStatusNone.
        var isInactive = m_allianceData.buildingActive == MapBuildingActive.KMapBuildingActiveNot;
        Info.m_UI_Item_line1.setLine1(Text(DurabilityTitle), Text(ShareText,
            ClientUtils.FormatComma((long)m_allianceData.DurabilityNow(row.return_hp)), ClientUtils.FormatComma(m_allianceData.durableLimit)));
        Info.m_UI_Item_line2.setLine2(
            Text(StateTitle),
            isInactive ? Text(InactiveText) : RS.GetBuildingStatusText(m_allianceData.buildingStatus),
            RS.GetBuildingStatusColor(isInactive ? KMapBuildingStatusNone : m_allianceData.buildingStatus));
    }

    private void ShowCentre(AllianceBuildingTypeDefine row)
    {
        Info.m_UI_Item_line1.setLine1(Text(RemainingTitle), ClientUtils.FormatComma(m_allianceData.RemainingNow()));
        Info.m_UI_Item_line2.setLine1(Text(GatherersTitle), $"{m_allianceData.collectDataList.Count}");
        // The centre lasts stillTime seconds from constructTime. Built at 1000 with a stillTime of
        // 600, it shows 400 seconds at 1200, and 0 from 1600 on.
        Info.m_UI_Item_IconAndTime.m_lbl_time_LanguageText.text =
            ClientUtils.FormatTimeSplit((int)Math.Max(0, m_allianceData.constructTime + row.stillTime - ServerNow));

        var own = m_allianceData.OwnGathering();
        view.m_pb_rogressBar_GameSlider.SetVisible(own != null);
        if (own == null)
            return;

        var gathered = AllianceBuildInfoUI.GatheredNow(own);
        // Whole spans of five seconds since the start are counted, and odd ones show the time:
        // seconds 0 to 4 give 0 and the amount, 5 to 9 give 1 and the time left, 10 to 14 the
        // amount again.
        var showsTime = (ServerNow - own.StartTime) / SecondsOfFigure % 2 == 1;
        ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, RS.AllianceResIcon[row.gatherType - 1]);
        view.m_lbl_remainDayTime_LanguageText.SetVisible(showsTime);
        view.m_lbl_remainDayTime_LanguageText.Set(TimeLeftText, ClientUtils.FormatCountDown((int)Math.Max(0, own.EndTime - ServerNow)));
        view.m_lbl_colPro_LanguageText.SetVisible(!showsTime);
        view.m_lbl_colPro_LanguageText.Set(GatheredText, ClientUtils.FormatComma(gathered), ClientUtils.FormatComma(own.MaxCollectCount));
        // The cast keeps the fraction, so 250 of 1000 gives 0.25, and Math.Max avoids a division
        // by zero when the maximum is 0.
        view.m_pb_rogressBar_GameSlider.Value = (double)gathered / Math.Max(1, own.MaxCollectCount);
    }
}
