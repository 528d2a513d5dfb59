/*
 * Shows what the alliance building being placed costs and turns a press of its button into the
 * order to build it. The placing panel, UI_Pop_GuildBuildResMediator, drives it: once the model is
 * loaded it calls UpdatePopPos on its late updates, and it passes its verdicts on the place to
 * SetCanBuild. UpdateRss judges the store and then runs SetCanBuild again with the remembered
 * verdict. Removing either window asks for the other to be closed.
 */
using Protomsg;

namespace Client;

/// <summary>Stands beside the building that is being placed: what it is, what it costs the alliance, and the button that sends builders.</summary>
public sealed class UI_Pop_GuildBuildMediator(SceneObject go) : WindowMediator<UI_Pop_GuildBuildView>(go)
{
    private const int MissingRightText = 730137, TooPoorText = 732014, LowLevelText = 180501;
    private const int FlagGroup = 2, CentreGroup = 1;
    private const double PricePeriod = 10;

    private AllianceBuildingTypeDefine m_buildTypeCfg = null!;
    /// <summary>
    /// Both must hold for a button that can be pressed. m_isCurrencyRich starts false, so
    /// SetCanBuild enables nothing until UpdateRss has found a price row and enough of each
    /// currency.
    /// </summary>
    private bool m_canBuild = true, m_isCurrencyRich;

    /// <summary>The model's place and the view, when the pop-up was last placed.</summary>
    private (Vector3 Model, Vector2 Centre, float Zoom) m_last;

    private static UI_Pop_GuildBuildResMediator? Placing => FindMediator<UI_Pop_GuildBuildResMediator>();

    private bool HasRight => Proxy<AllianceProxy>().GetSelfRoot(
        m_buildTypeCfg.imgShowIndex == FlagGroup ? GuildRoot.createFlag : GuildRoot.createBuild);

    public void UpdatePopPos()
    {
        if (Placing is not { } placing)
            return;

        var (model, world) = (placing.GetBuildModelPos(), WorldMainCamera.Instance!);
        // The var pattern always matches and just names the tuple. The camera is compared too,
        // since a resting model still shifts on the screen when the view moves or zooms.
        if ((model, world.viewCenter, world.getCurrentCameraDxf()) is var now && now == m_last)
            return;

        m_last = now;
        view.m_pl_pos.PlaceBeside(model);
    }

    public void setVisbleUI(bool isV) => view.m_pl_pos.SetVisible(isV);

    /// <summary>A refused place leaves the button there, but it cannot be pressed.</summary>
    public void SetCanBuild(bool canBuild)
    {
        // Kept apart from the price, so that UpdateRss can repeat it. Too little currency is named
        // before a missing right, and either one replaces the button with its text.
        m_canBuild = canBuild;
        view.m_btn_build.Enable(canBuild && m_isCurrencyRich);
        var refusal = !m_isCurrencyRich ? TooPoorText : !HasRight ? MissingRightText : 0;
        view.m_btn_build.SetVisible(refusal == 0);
        view.m_lbl_limit_LanguageText.SetVisible(refusal != 0);
        if (refusal != 0)
            view.m_lbl_limit_LanguageText.Set(refusal);
    }

    /// <summary>Ends the placing, whichever way the window goes.</summary>
    public override void OnRemove()
    {
        base.OnRemove();
        // Runs from a timer instead of inside this removal, because the panel's own OnRemove asks
        // for this pop-up to be closed in turn.
        Timer.Start(0, ExitCreateMode);
    }

    protected override void Listen()
    {
        On(CmdConstant.AllianceStoreUpdate, UpdateRss);
        On(CmdConstant.AllianceCreateBuildingReply, Close);
    }

    protected override void InitData() => m_buildTypeCfg = OpenData<AllianceBuildingTypeDefine>();

    protected override void BindUIData()
    {
        var plate = view.m_pl_pos;
        plate.m_lbl_name_LanguageText.Set(m_buildTypeCfg.l_nameId);
        plate.Describe(m_buildTypeCfg.l_desc2, view.m_img_icon_PolygonImage);
        view.m_lbl_desc_LanguageText.Set(m_buildTypeCfg.l_desc);
        ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, m_buildTypeCfg.iconImg);
        view.m_pl_banner.SetVisible(m_buildTypeCfg.id == AllianceBuildingType.Flag);
        AllianceSigns.SetUIFlag(Proxy<AllianceProxy>().GuildFlagSigns, view.m_pl_banner.Object);
        // The panel judges the place before it opens this pop-up, so that verdict is fetched here,
        // ahead of UpdateRss, which hands it to the button.
        m_canBuild = Placing?.IsCanBuild() ?? false;
        UpdateRss();
        Every(PricePeriod, UpdateRss);
        UpdatePopPos();
    }

    protected override void BindUIEvent() => view.m_btn_build.OnClick(OnBtnCreateBuild);

    private static void ExitCreateMode() => CoreUtils.uiManager?.CloseUI(UI.s_AllianceCreateBuildRes);

    private void UpdateRss()
    {
        if (UI_Pop_GuildBuildResMediator.PriceRow(m_buildTypeCfg) is not { } row)
            return;

        var (research, store) = (Proxy<AllianceResarchProxy>(), Proxy<AllianceProxy>().Store);
        // Starts true because each Show only ands its answer in: a single short currency leaves it
        // false for the whole pass.
        m_isCurrencyRich = true;
        Show(view.m_pl_res1, GuildCurrencyType.KGuildCurrencyTypeGuildPoint, row.fund);
        Show(view.m_pl_res2, GuildCurrencyType.KGuildCurrencyTypeFood, row.food);
        Show(view.m_pl_res3, GuildCurrencyType.KGuildCurrencyTypeWood, row.wood);
        Show(view.m_pl_res4, GuildCurrencyType.KGuildCurrencyTypeStone, row.stone);
        Show(view.m_pl_res5, GuildCurrencyType.KGuildCurrencyTypeGold, row.coin);
        SetCanBuild(m_canBuild);

        void Show(UI_Model_GuildRes_SubView widget, GuildCurrencyType currency, int price)
        {
            var cost = research.GetAttrMulti(PlayerExtendAttribute.KExtendGuildAttrDecRateBuildCostResoucre, price);
            var isEnough = store.GetStoreResCount(currency) >= cost;
            m_isCurrencyRich &= isEnough;
            widget.setNum(cost, isEnough);
        }
    }

    private void OnBtnCreateBuild()
    {
        if (Proxy<PlayerProxy>().GuildId == 0)
        {
            Tip.CreateTip(MissingRightText, Tip.TipStyle.Top).Show();
            Close();
            return;
        }

        if (!HasRight)
        {
            Tip.CreateTip(MissingRightText, Tip.TipStyle.Top).Show();
            return;
        }

        // SetCanBuild does not look at the level, so a player below it can press the button and is
        // told here.
        if (m_buildTypeCfg.imgShowIndex == CentreGroup && Proxy<PlayerProxy>().Level < Data.Config.allianceResourcePointReqLevel)
        {
            Tip.CreateTip(LowLevelText, Data.Config.allianceResourcePointReqLevel).Show();
            return;
        }

        view.m_btn_build.Enable(false);
        // Both are taken before Close, which leads to the panel's OnRemove, where the ghost is
        // destroyed. TakeModel leaves the model on the map for the march.
        var (place, model) = (Placing!.GetBuildModelPos(), Placing.TakeModel());
        Close();
        FightHelper.Instance.ReinforeGuild(0, m_buildTypeCfg.id, place.X, place.Z, 0, m_buildTypeCfg.army_capacity, model);
    }
}
