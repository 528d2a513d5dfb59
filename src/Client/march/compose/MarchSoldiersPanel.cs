/*
 * Keeps the sliders, the figures and the blue button in step with the draft's SoldierChoice. Show
 * and Refresh fill the rows anew; a moved slider goes through Ask, which corrects the count and
 * redraws the figures but leaves the other rows alone. ShowFigures ends in ShowOdds, which
 * compares the soldiers' power with a barbarian target and may trigger a guide.
 */
using Protomsg;

namespace Client;

/// <summary>The soldiers' half of the march window: their sliders, and the figures that follow from them.</summary>
internal sealed class MarchSoldiersPanel(UI_Win_CreateArmyView view, MarchDraft draft, MarchFigures figures)
{
    private const int FillText = 200024, ClearText = 200051, NoTroopsText = 200052, DeployText = 805047;
    private const int SizeText = 200046, ShareText = 181104, LoadText = 200047, HeroPowerText = 200049, PowerText = 200050;
    private const int PriceText = 200048, TooDearText = 200070, PointsHelp = 200122, WishesHelp = 200123;
    private const int Barbarians = 1, Summoned = 3;
    private const int StagedPrice = 50, HopelessFightGuide = 17;

    /// <summary>The guide's first march, for which the player has to choose the hero himself.</summary>
    private static bool IsStaged => GuideManager.Instance.IsGuideFightBarbarian;

    private SoldierChoice Soldiers => draft.Soldiers;

    private UI_Model_StandardButton_Blue_big_SubView FillButton => view.m_UI_Model_StandardButton_Blue;

    /// <summary>What the next tap on the blue button does.</summary>
    private bool Clears
    {
        get;
        set
        {
            // Label and sound change together with the value, so the button can't announce one
            // thing and do another.
            field = value;
            FillButton.m_lbl_Text_LanguageText.Set(value ? ClearText : FillText);
            FillButton.m_btn_languageButton_GameButton.SetSound(value ? "ui_number_clear" : "ui_number_max");
        }
    }

    public void Bind()
    {
        var (size, points, wishes) = (view.m_btn_Question_GameButton, view.m_btn_mobility_GameButton, view.m_btn_exp_GameButton);
        size.OnClick(() => MarchTips.ShowSize(draft, size.Object));
        points.OnClick(() => MarchTips.Over(HelpTip.CreateTip(Text(PointsHelp), points.Object)));
        wishes.OnClick(() => MarchTips.Under(HelpTip.CreateTip(Text(WishesHelp), wishes.Object)));
        FillButton.OnClick(FillOrClear);
        BindRallyWishes();

        // An expedition has no second line on its send button, and its first line reads as a
        // deployment.
        view.m_UI_Model_DoubleLineButton_Yellow.ShowLineTwo(!MarchDraft.IsExpedition);
        if (MarchDraft.IsExpedition)
            view.m_UI_Model_DoubleLineButton_Yellow.m_lbl_line1_LanguageText.Set(DeployText);
    }

    public void Show(bool offerToClear)
    {
        Clears = offerToClear;
        Refresh();
    }

    /// <summary>
    /// Needed whenever the free soldiers or their order change. A kind without an entry in Counts
    /// shows 0.
    /// </summary>
    public void Refresh()
    {
        ShowFigures();
        view.m_lbl_no_soldier_LanguageText.SetVisible(Soldiers.Free.Count == 0);
        view.m_sv_armyList_ListView.Fill<UI_Item_ArmyCount_SubView, SoldiersData>(
            Soldiers.Free, (row, kind) => row.Show(kind, Soldiers.Counts.GetValueOrDefault(kind.Id), count => Ask(row, kind.Id, count)));
    }

    public void ShowActionPoints()
    {
        // In the guide's staged march the price reads 50 and is never marked as too dear, whatever
        // the figures say.
        var isShort = !IsStaged && Proxy<PlayerProxy>().ActionPower < figures.ActionPoints;
        view.m_lbl_mobility_01_LanguageText.Set(isShort ? TooDearText : PriceText, IsStaged ? StagedPrice : figures.ActionPoints);
    }

    private void BindRallyWishes()
    {
        var (rallies, isRally) = (Proxy<RallyTroopsProxy>(), draft.Order.type == OpenPanelType.CreateRally);
        view.m_troop_exp_ArabLayoutCompment.SetVisible(isRally);
        view.m_power.SetVisible(!isRally);
        // The wishes are kept in the proxy and not in this window, so those of an earlier rally
        // are cleared before the toggles add new ones.
        rallies.ClearExpSoldierType();
        Wish(view.m_img_troop_GameToggle, EnumSoldierType.KSoldierTypeInfantry);
        Wish(view.m_img_trooptwo_GameToggle, EnumSoldierType.KSoldierTypeCavalry);
        Wish(view.m_img_troopthree_GameToggle, EnumSoldierType.KSoldierTypeBowmen);
        Wish(view.m_img_troopfour_GameToggle, EnumSoldierType.KSoldierTypeSiegeEngines);

        void Wish(GameToggle toggle, EnumSoldierType arm) => toggle.ValueChanged.AddListener(isOn =>
        {
            if (isOn)
                rallies.AddExpSoldierType(arm);
            else
                rallies.RemoveExpSoldierType(arm);
        });
    }

    private void FillOrClear()
    {
        // With nobody free there is nothing to fill or clear, and the button keeps its label.
        if (Soldiers.Free.Count == 0)
            return;

        if (Clears)
            Soldiers.Counts.Clear();
        else
            Soldiers.FillUp();
        // Offers the opposite next. The rows have to be filled again, as the counts have changed
        // and FillUp may also have reordered the kinds.
        Show(!Clears);
    }

    private void Ask(UI_Item_ArmyCount_SubView row, int id, int count)
    {
        // Room is what this kind may have at most, its present count included. With a limit of
        // 1,000, 600 of this kind and 300 others, a wish for 800 meets a room of 700, and the row
        // is set back to 700.
        var room = Soldiers.Set(id, count);
        // The slider goes quiet as soon as the wish reaches or passes the room.
        row.m_sd_count_GameSlider.AutoPlaySound = count < room;
        // SetCount doesn't report back, so this correction doesn't call Ask again.
        if (count > room)
            row.SetCount(room);
        // By hand, too, the player can reach the point where more is of no use; from then on the
        // button offers to clear.
        Clears = Soldiers.IsAtMaximum;
        ShowFigures(isTyping: row.m_ipt_ArmyInput_GameInput.isFocused);
    }

    private void ShowFigures(bool isTyping = false)
    {
        var share = Text(ShareText, ClientUtils.FormatComma(Soldiers.Total), ClientUtils.FormatComma(Soldiers.Limit));
        view.m_lbl_armyCapa_LanguageText.Set(SizeText, share);
        view.m_lbl_powerTotal_LanguageText.Set(HeroPowerText, ClientUtils.FormatComma(figures.HeroPower));
        view.m_lbl_powerCap_LanguageText.Set(PowerText, ClientUtils.FormatComma(figures.HeroPower + figures.SoldierPower));
        view.m_lbl_armyWeight_LanguageText.Set(LoadText, ClientUtils.FormatComma(figures.Load));
        // A march shows either its load or its price in action points. The load also waits for a
        // captain.
        view.m_lbl_armyWeight_LanguageText.SetVisible(draft.Captain != null && !figures.CostsActionPoints);
        view.m_lbl_mobility_LanguageText.SetVisible(figures.CostsActionPoints);
        ShowActionPoints();
        ShowOdds(isTyping);

        var send = view.m_UI_Model_DoubleLineButton_Yellow;
        // In the staged march the button stays hidden until a captain is chosen, so the player
        // can't send it off without one.
        send.SetVisible(draft.Captain != null || !IsStaged);
        // Without soldiers there is no marching time to show, so a text takes its place.
        send.SetNum(Soldiers.Total < 1 ? Text(NoTroopsText) : ClientUtils.FormatCountDown(figures.Seconds));
    }

    private void ShowOdds(bool isTyping)
    {
        // The soldiers who stay behind when the march has set out are no choice.
        if (view.info is { IsClosing: true })
            return;

        // Stays null for any target but a barbarian or summoned monster; both signs are then
        // hidden and the rest is skipped.
        var row = draft.Target is BarbarianLandObjData && figures.Monster is { type: Barbarians or Summoned } monster ? monster : null;
        var power = figures.SoldierPower;
        // A verdict needs soldiers with some power, and in the staged march a captain too. It also
        // implies that row isn't null, which the next lines rely on.
        var isJudged = row != null && power > 0 && (draft.Captain != null || !IsStaged);
        view.m_lbl_compare_LanguageText.SetVisible(isJudged);
        view.m_Img_caveat_Image.SetVisible(isJudged && !FightHelper.Instance.IsStrongThanTarget(power, row!.powerAdvise));
        if (row == null)
            return;

        view.m_lbl_compare_LanguageText.Set(FightHelper.Instance.GetFightingDifficultTip(power, row.powerAdvise));

        // The first digit of a number is no small march yet.
        if (!isTyping && isJudged && row.type == Barbarians && power * 1000 <= (long)row.powerAdvise * Data.Config.battleRecommend4)
            Notify(CmdConstant.FuncGuideTrigger, HopelessFightGuide);
    }
}
