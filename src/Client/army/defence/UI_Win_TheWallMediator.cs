/*
 * Shows the wall's two garrison posts, their joint power and the wall's condition, and sends the
 * orders to appoint, put out a fire and repair. BindUIData draws everything once; after that the
 * commands in Listen and a one-second timer redraw the parts they touch. A click on a post opens
 * the captain list through Choose, whose callback sends the appointment and slides the list away.
 * The posts are read from PlayerProxy at each use, so the window keeps no copy of them.
 */
using Protomsg;
using static Client.HeroProxy;

namespace Client;

/// <summary>The wall's window: its two captains, its durability, and putting out a fire and repairing.</summary>
public sealed class UI_Win_TheWallMediator(SceneObject go) : WindowMediator<UI_Win_TheWallView>(go)
{
    private const int DurabilityText = 181104, PowerText = 181167, FirmText = 181169, StateText = 181170, WarningText = 181174;
    private const int IntactText = 181171, BurningText = 181172, DamagedText = 181173, ChooseMainText = 200015, ChooseDeputyText = 200016;
    /// <summary>
    /// These x positions are for left-to-right layout; MoveUIPos mirrors them for Arabic.
    /// </summary>
    private const float SlideSeconds = 0.2f, ListOut = -870, ListIn = -552, WindowAside = 138;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    private static Hero? MainHero => Proxy<HeroProxy>().GetHeroByID(Player.MainHeroId);

    private static Hero? DeputyHero => Proxy<HeroProxy>().GetHeroByID(Player.DeputyHeroId);

    /// <summary>
    /// Each call undoes one step: the description first, then the captain list. False means neither
    /// was open.
    /// </summary>
    public override bool onMenuBackCallback()
    {
        if (view.m_pl_pagedesc.Object.Active)
            BtnBackClick();
        else if (view.m_pl_captains.Object.Active)
            MoveUIPos(moveOut: true);
        else
            return false;
        return true;
    }

    protected override void Listen()
    {
        // The power label sums both heroes, so a change in either post has to redraw it too.
        On(CmdConstant.MainHeroIdChange, (Action)RefreshMainHeroView + RefreshPowerView);
        On(CmdConstant.DeputyHeroIdChange, (Action)RefreshDeputyHeroView + RefreshPowerView);
        On([CmdConstant.CityBuildinginfoChange, CmdConstant.CityWallDataChange], RefreshStateView);
        On(CmdConstant.UpdateCurrency, RefreshFireBtnView);
    }

    protected override void BindUIData()
    {
        BuildingPicture.Show(view.m_pl_wallPoint, EnumCityBuildingType.CityWall);
        RefreshMainHeroView();
        RefreshDeputyHeroView();
        RefreshPowerView();
        RefreshStateView();
        RefreshFireBtnView();
        // The wait before a repair is measured against ServerNow and runs down without any
        // command, so the state is redrawn every second.
        Every(1, RefreshStateView);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Model_Window_Type2.setBackHandle(BtnBackClick);
        view.m_btn_info_GameButton.OnClick(BtnInfoClick);
        view.m_btn_fire.OnOrder(InTurn(nameof(BtnFireClick), BtnFireClick));
        view.m_btn_repair.OnOrder(BtnRepairClick);
        view.m_pl_main.m_btn_hero_add_GameButton.OnClick(BtnMainHeroClick);
        view.m_pl_deputy.m_btn_hero_add_GameButton.OnClick(BtnDeputyHeroClick);
    }

    private void SelectMainHero(Hero hero) => Appoint(hero.config.hero_id, 0);

    private void SelectDeputyHero(Hero hero) => Appoint(0, hero.config.hero_id);

    /// <summary>Each order names both heroes, and so must know what came of the one before.</summary>
    private void Appoint(int main, int deputy) => InTurn((main, deputy), () =>
        Request<MsgGS2CLSelectGarrisonHeroReply>(() => Player.SelectGarrisonHero(main, deputy)))();

    private void RefreshMainHeroView() => view.m_pl_main.Show(MainHero);

    private void RefreshDeputyHeroView() => view.m_pl_deputy.Show(DeputyHero);

    private void RefreshPowerView()
    {
        // The cast makes the addition a long one, and an empty post counts as 0. A total of 0
        // hides the label.
        var power = (long)(MainHero?.power ?? 0) + (DeputyHero?.power ?? 0);
        view.m_lbl_power_LanguageText.Set(PowerText, ClientUtils.FormatComma(power));
        view.m_lbl_power_LanguageText.SetVisible(power > 0);
    }

    private void RefreshStateView()
    {
        // Without a wall object the last drawn state stays on screen.
        if (City.MyCityObjData is not { } wall)
            return;

        var isBurning = wall.IsInFire();
        // Fire is tested before damage, so a burning wall that has also lost durability shows as
        // burning, in red. Only an intact wall hides the repair button.
        var (state, fill) = isBurning ? (BurningText, RS.GameSlider_red)
            : wall.isLostHp ? (DamagedText, RS.GameSlider_yellow)
            : (IntactText, RS.GameSlider_green);
        view.m_lbl_wallstate_LanguageText.Set(StateText, Text(state));
        view.m_lbl_walldesc_LanguageText.Set(state == IntactText ? FirmText : WarningText);
        ClientUtils.LoadSprite(view.m_img_Fill_PolygonImage, fill);
        view.m_go_effect.SetVisible(isBurning);
        view.m_pl_flames.SetVisible(isBurning);
        view.m_btn_fire.SetVisible(isBurning);
        view.m_btn_repair.SetVisible(state != IntactText);
        RefreshHp(wall.lostHp);
        RefreshRepairTime(wall.serviceTime - ServerNow);
    }

    private void RefreshHp(long lost)
    {
        // A missing level row gives a limit of 0; the bar then shows 0 / 1 = 0 instead of dividing
        // by zero.
        var limit = Data.Find<CityWallLvDefine>(City.GetMaxLevelofType(EnumCityBuildingType.CityWall))?.wall_durability_limit ?? 0;
        // A loss above the limit counts as fully lost: 1000 - 1200 shows 0, not -200.
        var durability = Math.Max(0, limit - lost);
        view.m_pb_wallhpbar_GameSlider.Value = (double)durability / Math.Max(1, limit);
        view.m_lbl_wallhp_LanguageText.Set(DurabilityText, ClientUtils.FormatComma(durability), ClientUtils.FormatComma(limit));
    }

    /// <summary>
    /// wait is serviceTime minus ServerNow. Above 0 it locks the button and shows the countdown
    /// line; at 0 or below the button works.
    /// </summary>
    private void RefreshRepairTime(long wait)
    {
        view.m_btn_repair.SetInteractable(wait <= 0);
        view.m_btn_repair.ShowLineTwo(wait > 0);
        // A wait that has passed is shown as 0, and one too large for an int is capped at its
        // maximum rather than wrapping round.
        view.m_btn_repair.SetNum(ClientUtils.FormatCountDown(int.CreateSaturating(Math.Max(0, wait))));
    }

    private void RefreshFireBtnView() => view.m_btn_fire.ShowGems(Data.Config.cityWallOutfire);

    private void BtnFireClick()
    {
        // The fire may have gone out since the last redraw, so the click reads the wall again. A
        // null wall fails the comparison and nothing is asked.
        if (City.MyCityObjData?.IsInFire() == true)
            GemSpending.Ask(() => Data.Config.cityWallOutfire, () => Request<MsgGS2CLPutOutFireReply>(City.PutOutFire));
    }

    private void BtnRepairClick() => Request<MsgGS2CLRepairWallReply>(City.RepairWall);

    private void BtnInfoClick() => ShowDescription(true);

    private void BtnBackClick() => ShowDescription(false);

    private void BtnMainHeroClick() => Choose(ChooseMainText, MainHero, other: DeputyHero, SelectMainHero);

    /// <summary>Nobody is a deputy without a captain.</summary>
    private void BtnDeputyHeroClick()
    {
        // With the main post empty, the click opens the list for that post, and the hero picked
        // there goes to SelectMainHero.
        if (MainHero == null)
            BtnMainHeroClick();
        else
            Choose(ChooseDeputyText, DeputyHero, other: MainHero, SelectDeputyHero);
    }

    private void ShowDescription(bool isShown)
    {
        view.m_pl_page0.SetVisible(!isShown);
        view.m_pl_pagedesc.SetVisible(isShown);
        view.m_UI_Model_Window_Type2.m_btn_back_GameButton.SetVisible(isShown);
    }

    /// <summary>
    /// present is the hero now in the post and other the one in the second post, passed as
    /// ignoreHero. The combined CloseCallback appoints first and slides the list out afterwards.
    /// </summary>
    private void Choose(int titleId, Hero? present, Hero? other, Action<Hero> appoint)
    {
        MoveUIPos(moveOut: false);
        view.m_UI_Item_CaptainList.SetData(new CaptainListData
        {
            title = Text(titleId),
            selectHero = present,
            ignoreHero = other,
            type = SortType.Level,
            ignoreOut = true,
            CloseCallback = appoint + (_ => MoveUIPos(moveOut: true)),
        });
    }

    private void MoveUIPos(bool moveOut)
    {
        var (window, list, side) = (view.m_pl_rect.Object, view.m_pl_captains.Object, LanguageUtils.IsArabic() ? -1 : 1);
        // Running slides are stopped first; an earlier slide-out could otherwise still finish and
        // hide a list that has just been opened again.
        Tween.KillAll(window);
        Tween.KillAll(list);
        // The list must be active to be seen sliding either way. It is switched off only when a
        // slide-out ends, so until then onMenuBackCallback still counts it as open.
        list.SetActive(true);
        Tween.LocalMoveX(window, moveOut ? 0 : side * WindowAside, SlideSeconds);
        // Opening puts the window at 138 and the list at -552, or at -138 and 552 in Arabic;
        // closing returns the window to 0 and the list to -870 or 870.
        Tween.LocalMoveX(list, side * (moveOut ? ListOut : ListIn), SlideSeconds).OnComplete(() => list.SetActive(!moveOut));
    }
}
