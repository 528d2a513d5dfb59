/*
 * Shows a city's card with one button for the player's own city, two for an ally's and three for
 * any other. ShowLord draws all that depends on the alliance, on opening and again on the three
 * alliance messages. Reinforcing an ally takes two steps: the click sends a query and leaves the
 * window open, and the message with the answer opens the alliance window. The pop-up closes by
 * itself when the city is removed or its lord moves.
 */
using Protomsg;

namespace Client;

/// <summary>The pop-up of a city: who rules it, and what can be done with one's own, an ally's or a stranger's.</summary>
public sealed class UI_Pop_WorldObjectPlayerMediator(SceneObject go) : WindowMediator<UI_Pop_WorldObjectPlayerView>(go)
{
    private const int PowerText = 180314, KillsText = 145012, AllianceText = 570002, TaggedText = 300030, NoneText = 570029;
    private const int NoMarchText = 184030, NoTradingPostText = 184031;
    private const int GuideStage = 25, FirstGuideStep = 2501;
    private const float FlightTime = 500, ZoomTime = 300;

    /// <summary>The card of one's own city has a line more.</summary>
    private const float OwnHeight = 350;

    /// <summary>
    /// The opener's own data object, set once in InitData. ShowLord reads it again without a new
    /// lookup, so a redraw shows what this object holds by then.
    /// </summary>
    private CastleLandObjData m_city = null!;

    private UI_Item_WorldObjectPopBtns_SubView Buttons => view.m_UI_Item_WorldObjectPopBtns;

    public override void WinClose() => Notify(CmdConstant.OnCloseSelectMainTroop);

    protected override void Listen()
    {
        On(CmdConstant.AllianceBuildArmyUpdate, OnReenforceQueryInfoCallback);
        On(CmdConstant.FuncGuildEnd, OnGuideStepEnd);
        On(CmdConstant.LandObjRemove, gone => CloseIf(gone.Exists(data => data.objectId == m_city.objectId)));
        // This message carries the player's id, not the object's.
        On(CmdConstant.MoveOtherCity, lord => CloseIf(lord == m_city.playerRid));
        On([CmdConstant.MapUpdateOtherCityGuild, CmdConstant.AllianceJoinUpdate, CmdConstant.AllianceEixt], ShowLord);
    }

    protected override void InitData() => m_city = OpenData<CastleLandObjData>();

    protected override void BindUIData()
    {
        ShowLord();
        // The height is set before Introduce places the plate.
        if (m_city.isPlayerHave)
            view.m_pl_pos.SetHeight(OwnHeight);
        view.m_pl_pos.Introduce(m_city, Close);
        if (!m_city.isPlayerHave)
            Notify(CmdConstant.FuncGuideTrigger, GuideStage);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Item_WorldObjInfoTPlayer.m_btn_head_GameButton.OnClick(AfterClosing(OnHeadClick));
        Buttons.m_UI_Model_1gbtn1.OnClick(AfterClosing(On1_1BtnClick));
        // These two are not wrapped in AfterClosing: sending resources may be refused, which
        // leaves the card open, and reinforcing must still be listening when the answer comes.
        Buttons.m_UI_Model_2gbtn1.OnClick(On2_1BtnClick);
        Buttons.m_UI_Model_2gbtn2.OnClick(On2_2BtnClick);
        Buttons.m_UI_Model_3gbtn1.OnClick(AfterClosing(On3_1BtnClick));
        Buttons.m_UI_Model_3gbtn2.OnClick(AfterClosing(On3_2BtnClick));
        Buttons.m_UI_Model_3gbtn3.OnClick(AfterClosing(On3_3BtnClick));
    }

    private void ShowLord()
    {
        var (city, plate, owner) = (m_city, view.m_pl_pos, view.m_UI_Item_WorldObjInfoTPlayer);
        // One's own city shares the alliance id, so it is ruled out first. The test for 0 keeps
        // two players without an alliance from passing as allies. Exactly one button group is
        // visible as a result.
        var isAlly = !city.isPlayerHave && city.guildId != 0 && city.guildId == Proxy<PlayerProxy>().GuildId;
        Buttons.m_pl_1g.SetVisible(city.isPlayerHave);
        Buttons.m_pl_2g.SetVisible(isAlly);
        Buttons.m_pl_3g.SetVisible(!city.isPlayerHave && !isAlly);

        owner.m_UI_Model_PlayerHead.LoadPlayerIcon(city.headId, city.headFrameID);
        owner.setLine1(Text(PowerText), ClientUtils.FormatComma(city.battlePower));
        owner.setLine2(Text(KillsText), ClientUtils.FormatComma(city.killCount));
        owner.setLine3(Text(AllianceText), city.guildId == 0 ? Text(NoneText) : Text(TaggedText, city.guildAbbName, city.guildFullName));
        var alliance = owner.m_UI_Item_line3.m_lbl_content_LanguageText;
        // Needs the full text set by setLine3 above, which it reads back and shortens.
        UIHelper.SetTextWithEllipsis(alliance, alliance.BaseText);
        plate.m_lbl_name_LanguageText.text = city.guildId == 0 ? city.playerName : Text(TaggedText, city.guildAbbName, city.playerName);
    }

    private void CloseIf(bool hasGone)
    {
        if (hasGone)
            Close();
    }

    private static void On1_1BtnClick() => Notify(CmdConstant.EnterCity);

    private void On2_2BtnClick() => Proxy<TroopProxy>().SendMonitorBuildArmy(m_city.objectId, isPrecheck: true);

    private void On3_1BtnClick() => FightHelper.Instance.Scout(m_city.objectPos.X, m_city.objectPos.Y, m_city.objectId);

    private void On3_2BtnClick() => FightHelper.Instance.Concentrate(m_city.objectId);

    private void On3_3BtnClick() => FightHelper.Instance.Attack(m_city.objectId);

    private void OnHeadClick()
    {
        // One's own head opens the player's own page, any other the page for that city's lord.
        if (m_city.isPlayerHave)
            UI.s_PlayerInfo.Show();
        else
            UI.s_OtherPlayerInfo.Show(m_city);
    }

    /// <summary>Sends resources.</summary>
    private void On2_1BtnClick()
    {
        // The march is checked first, so a player who lacks both a march and a trading post is
        // told of the march. A post that is being upgraded counts as missing, and 0 means that
        // nothing stands in the way.
        var post = Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.TradingPost);
        var refusal = !Proxy<TroopProxy>().GetIsCityCreateTroop() ? NoMarchText
            : post == null || post.buildingStatus == BuildingStatus.KBuildingStatusUpgrading ? NoTradingPostText
            : 0;
        if (refusal != 0)
        {
            Tip.CreateTip(refusal, Tip.TipStyle.Middle).Show();
            return;
        }

        Close();
        UI.s_assitRes.Show(m_city.playerRid);
    }

    private void OnReenforceQueryInfoCallback()
    {
        // The update can arrive without an answer for this city; then the pop-up stays and waits
        // on.
        if (Proxy<TroopProxy>().GetReenforceInfo(m_city.objectId) == null)
            return;

        UI.s_AllianceBuild.Show(m_city);
        Close();
    }

    // The camera calls back however its flight ends, so the map is always given back.
    private void OnGuideStepEnd(int step)
    {
        // Other guide steps end without moving the camera. Step 2501 belongs to stage 25, which
        // this window triggers for cities of others.
        if (step != FirstGuideStep)
            return;

        var camera = WorldMainCamera.Instance!;
        camera.Hold(this);
        // Flies to the city, then zooms to the "city_default" distance, then releases. The window
        // closes straight after the start while the flight goes on, and Release must be given the
        // same object as Hold.
        camera.ViewTerrainPos(m_city.objectPos.X, m_city.objectPos.Y, FlightTime, () =>
            camera.SetCameraDxf(camera.getCameraDxf("city_default"), ZoomTime, () => camera.Release(this)));
        Close();
    }
}
