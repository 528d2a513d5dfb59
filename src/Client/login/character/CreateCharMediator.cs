/*
 * Runs the window in which a player picks a civilisation, either to create the role or to change
 * it later. InitData settles the mode and the rows that BindUIData and the rest rely on; once the
 * flag prefabs are loaded, FillFlags fills the list and SetUpFlag dresses each item. A tap goes
 * through OnFlagTapped and Select to SwitchTo, which moves the selection, at once for a first flag
 * and after the old page's exit clip for another. Confirm then hands the row to PlayerProxy, while
 * AskForChange has the cost settled before the confirmation window opens.
 */
using Engine.UI;

namespace Client;

/// <summary>The choice of a civilisation: a new player's first, which creates the role, or a later change.</summary>
public sealed partial class CreateCharMediator(SceneObject go) : WindowMediator<CreateCharView>(go)
{
    public const string NameMediator = nameof(CreateCharMediator);

    private const int OpenedOperation = 1;

    /// <summary>
    /// The length of this clip times the wait in Select, while the state that is played there is
    /// named FlagOut; the two have to stay matched, or the new page comes too early or too late.
    /// </summary>
    private const string OutClip = "UA_CreateCharView_CharOut";
    private const double GuideDelay = 0.5;
    private const float baseAnimDelay = 0.3f;
    private const float MoveSeconds = 0.35f;
    private const float AsideScale = 0.9f;

    private static readonly Color s_passedOver = new(0.72f, 0.72f, 0.72f, 1);

    private OpenType m_kOpenType;
    private List<ChooseInfluenceDefine> m_civilizationTable = [];
    /// <summary>
    /// Stays null until SwitchTo runs, so it lags behind a tapped flag while the page turns. It is
    /// set together with m_preSelectBox, one holding the row and the other its view.
    /// </summary>
    private ChooseInfluenceDefine? m_civilizationSelected;
    private bool m_isConfirmed;

    private readonly HashSet<CreateCharFlagItemView> m_itemViews = [];
    private CreateCharFlagItemView? m_preSelectBox;
    private Timer? m_mflagOutTiemr;
    private Timer? m_selectEffectTimer;

    private bool m_bCivilizationItemEnough;
    private long m_itemShopCost;

    /// <summary>
    /// The numbers count: the animator's "action" gets 0 or 1 from the order here, and InitData
    /// takes a plain 1 for a change.
    /// </summary>
    public enum OpenType
    {
        CreateRole,
        ChangeCivilization,
    }

    private CivilisationPage Page => field ??= new CivilisationPage(view);

    private FlagGuide Guide => field ??= new FlagGuide(view);

    private bool IsCreating => m_kOpenType == OpenType.CreateRole;

    private bool IsTurningPage => m_mflagOutTiemr is { IsDone: false };

    /// <summary>The rows that are shown, the locked ones last, and otherwise in the order of the table.</summary>
    internal static List<ChooseInfluenceDefine> Listed(IEnumerable<ChooseInfluenceDefine> rows) =>
        [.. rows.Where(row => row.ifShow != 0).OrderBy(row => row.ifShow).ThenBy(row => row.ifLock)];

    public override void WinFocus() => Track(EnumEventTracking.CreatingCharacter);

    /// <summary>Behind a new player's choice there is nothing to go back to.</summary>
    public override bool onMenuBackCallback() => IsCreating;

    public override void WinClose()
    {
        Afterglow.Leave();
        if (!IsCreating)
            AudioManager.Instance.PlayEnvironmentBgm();
        AudioManager.Instance.PlaySound(AudioEvent.ExitWujiang);
    }

    protected override void Listen()
    {
        On(CmdConstant.SwitchMainCityFinished, UI.s_CreateCharacter.Close);
        On(CmdConstant.ChangeCivilizationCmd, ShowRefusedChange);
    }

    protected override void InitData()
    {
        // Listed sorts by ifShow first and by ifLock only within equal values, and keeps the
        // table's order for ties: (2,0), (1,1), (1,0) as ifShow and ifLock become (1,0), (1,1),
        // (2,0). List indices are positions in this result, not row ids.
        m_civilizationTable = Listed(CoreUtils.dataService.QueryRecords<ChooseInfluenceDefine>());
        // A boxed enum does not match a constant 1, so both forms are tested; anything else, null
        // included, means a new role.
        m_kOpenType = view.data is 1 or OpenType.ChangeCivilization ? OpenType.ChangeCivilization : OpenType.CreateRole;
    }

    protected override void BindUIData()
    {
        view.m_pl_heroOffset_SkeletonGraphic.SetVisible(false);
        view.m_pl_welcome.SetVisible(IsCreating);
        view.m_pl_charChoose_Animator.SetVisible(!IsCreating);
        view.m_UI_btn_ok.SetVisible(IsCreating);
        view.m_UI_btn_ok.ShowLineTwo(false);
        view.m_UI_change.SetVisible(!IsCreating);
        view.m_img_changeTip_PolygonImage.SetVisible(!IsCreating);
        view.m_UI_Model_Interface.SetVisible(!IsCreating);
        view.m_img_charCountryFlag_PolygonImage.SetVisible(IsCreating);
        if (IsCreating)
        {
            SendClick(OpenedOperation);
            Page.PreloadHeroes(m_civilizationTable);
        }
        else
        {
            // A change starts with a selected flag, so the list goes to its side place right away;
            // for a new player SwitchTo does it at the first choice.
            MoveFlagsAside(seconds: 0);
        }

        ClientUtils.PreLoadRes(view.gameObject, view.m_sv_list_country_ListView.ItemPrefabDataList, FillFlags);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_btn_ok.OnClick(Confirm);
        view.m_UI_change.OnClick(AskForChange);
        view.m_btn_terms.OnClick(() => HotfixUtil.OpenUrl(StandInUrls.Page(LocalPages.Terms), Text(1906005)));
        view.m_btn_proto.OnClick(() => HotfixUtil.OpenUrl(StandInUrls.Page(LocalPages.Privacy), Text(1950004)));
        view.m_UI_Model_Interface.m_btn_back_GameButton.OnClick(LeaveChange);
        view.m_CreateCharView_Animator.SetInteger("action", (int)m_kOpenType);
        if (!IsCreating)
            return;

        if (view.m_CreateCharView_Animator.Clips?.Clips is [var opening, ..])
            After(opening.Length + GuideDelay, Guide.Show);
        AudioManager.Instance.PlaySound(AudioEvent.UIWelcomDaybgm);
    }

    private static void LeaveChange() => CoreUtils.uiManager.CloseUI(UI.s_PlayerChangeCivilization, true, true);

    /// <summary>Told of the opened window, and of each flag that a new player taps.</summary>
    static partial void SendClick(int operation);

    private static void ShowRefusedChange(bool areTroopsBusy)
    {
        const int TroopsBusyText = 130403;
        if (areTroopsBusy)
            Tip.CreateTip(TroopsBusyText, Tip.TipStyle.Middle).Show();
    }

    private static void SetFlagPlace(CreateCharFlagItemView flag, bool isSelected)
    {
        var place = isSelected ? flag.m_pl_SelectPos : flag.m_pl_unSelectPos;
        flag.m_btn_selectCountry.Object.LocalPosition = place.Object.LocalPosition;
        flag.m_lbl_selectName_LanguageText.SetVisible(isSelected);
        flag.m_lbl_countryButtomName_LanguageText.SetVisible(!isSelected);
    }

    private static void ShowFrame(CreateCharFlagItemView flag, bool isShown) => flag.m_img_selectBox_Animator.SetVisible(isShown);

    private static void Shade(CreateCharFlagItemView flag, bool isPassedOver) =>
        flag.m_img_civilization_PolygonImage.Color = isPassedOver ? s_passedOver : Color.White;

    private static void Refuse(int textId) => Tip.CreateTip(textId, Tip.TipStyle.Middle).Show();

    private void Track(EnumEventTracking kind) => Notify(CmdConstant.EventTracking, new EventTrackingData(kind));

    /// <summary>From here on the login is in charge: it tells of every failure, and the main screen takes this one's place.</summary>
    private void Confirm()
    {
        // While the page is being turned, the flag that was tapped is not the selected one yet.
        if (m_isConfirmed || IsTurningPage || m_civilizationSelected == null)
            return;

        m_isConfirmed = true;
        if (view.m_ck_proto_GameToggle.IsOn)
            SignAgreements();
        view.m_UI_btn_ok.Enable(false);
        view.m_UI_Common_Spin.SetVisible(true);
        Proxy<PlayerProxy>().CreateCountry(m_civilizationSelected);
    }

    /// <summary>What the tick cannot sign is asked for at the end of the loading.</summary>
    private static void SignAgreements()
    {
        var signing = TessivSDK.shareInstance().getAgreementSigning();
        signing.requestStatus((error, status) =>
        {
            if (error.isNone() && !status.isNull() && status.prepareFileToBeSigned() is var file && !file.isNull())
                signing.sign(file, null);
        });
    }

    private void FillFlags(Dictionary<string, SceneObject> templates)
    {
        view.m_sv_list_country_ListView.SetInitData(templates, new ListView.FuncTab { ItemEnter = SetUpFlag });
        view.m_sv_list_country_ListView.FillContent(m_civilizationTable.Count);
        if (IsCreating)
            return;

        // The current civilisation is selected without the tests of tick and lock in OnFlagTapped.
        // This has to follow FillContent, since Select finds the flag through the item data that
        // SetUpFlag stores.
        Select(m_civilizationTable.FindIndex(row => row.id == Proxy<PlayerProxy>().GetCivilization()));
        ShowChangeCost();
    }

    private void SetUpFlag(ListView.ListItem item)
    {
        var (index, row) = (item.index, m_civilizationTable[item.index]);
        var flag = item.go.GetHotFixViewComponent() as CreateCharFlagItemView
            ?? item.go.AddHotFixViewComponent(new CreateCharFlagItemView());
        item.data = flag;
        // Add is false for a view already met, which keeps a second finger off it. Only rows with
        // ifShow 1 that are not locked get one.
        if (m_itemViews.Add(flag) && IsCreating && row is { ifShow: 1, ifLock: not 1 })
            Guide.PointAt(flag);

        // The look is derived from the selected row, so an item entered after a choice still shows
        // it; with no choice yet, no flag is shaded.
        ShowFrame(flag, row == m_civilizationSelected);
        SetFlagPlace(flag, row == m_civilizationSelected);
        Shade(flag, m_civilizationSelected != null && row != m_civilizationSelected);
        flag.m_img_black_PolygonImage.SetVisible(row.ifLock == 1);
        flag.m_lbl_selectName_LanguageText.Set(row.l_civilizationID);
        flag.m_lbl_countryButtomName_LanguageText.text = flag.m_lbl_selectName_LanguageText.text;
        ClientUtils.LoadSprite(flag.m_img_civilization_PolygonImage, row.icon);
        // An item may come back with its old view, and without this it would also run the handler
        // of its earlier index.
        flag.m_img_civilization_GameButton.RemoveAllClickEvents();
        flag.m_img_civilization_GameButton.OnClick(() => OnFlagTapped(index));
    }

    private void OnFlagTapped(int index)
    {
        if (m_isConfirmed)
            return;

        Track(EnumEventTracking.ChooseCivilization);
        // Even a tap that is refused below ends the guide.
        if (IsCreating)
            Guide.Dismiss();
        if (!view.m_ck_proto_GameToggle.IsOn)
            Refuse(100037);
        else if (m_civilizationTable[index].ifLock == 1)
            Refuse(300108);
        else
            Select(index);
    }

    private void Select(int index)
    {
        if (IsTurningPage || view.m_sv_list_country_ListView.GetItemByIndex(index)?.data is not CreateCharFlagItemView flag)
            return;

        var page = view.m_pl_charChoose_Animator;
        // With no old page to turn away, or the same flag again, the switch is immediate and just
        // the frame waits, for 0.3 s plus the show clip.
        if (m_preSelectBox == null || m_preSelectBox == flag)
        {
            SwitchTo(m_civilizationTable[index], flag, baseAnimDelay + page.GetClipLength(CivilisationPage.ShowClip));
            return;
        }

        ShowFrame(m_preSelectBox, false);
        SetFlagPlace(m_preSelectBox, false);
        // A frame still due from the last switch would otherwise light up on the flag being left.
        m_selectEffectTimer?.Cancel();
        page.Play("FlagOut");
        // Until this timer is done the old row stays selected, and Select, Confirm and
        // AskForChange refuse to act.
        m_mflagOutTiemr = After(page.GetClipLength(OutClip), () => SwitchTo(m_civilizationTable[index], flag, 0));
    }

    private void SwitchTo(ChooseInfluenceDefine row, CreateCharFlagItemView flag, float frameDelay)
    {
        foreach (var other in m_itemViews.Where(other => other != flag))
        {
            ShowFrame(other, false);
            Shade(other, true);
        }

        Shade(flag, false);
        m_selectEffectTimer?.Cancel();
        m_selectEffectTimer = After(frameDelay, () => ShowFrame(flag, true));
        SetFlagPlace(flag, true);
        // Has to come before m_preSelectBox is set, as its null is what marks the first choice;
        // later choices find the list already moved.
        if (m_preSelectBox == null && IsCreating)
            MoveFlagsAside(MoveSeconds);

        m_preSelectBox = flag;
        m_civilizationSelected = row;
        // In a change the button is offered only for another civilisation than the current one, so
        // the selection made on opening hides it.
        if (IsCreating)
            SendClick(row.id);
        else
            view.m_UI_change.SetVisible(row.id != Proxy<PlayerProxy>().GetCivilization());
        Page.Show(row);
    }

    /// <summary>Under the welcome the flags hang in the middle, where the hero will stand.</summary>
    private void MoveFlagsAside(float seconds)
    {
        var list = view.m_sv_list_country_ListView.Object;
        // keepWorld holds the list where it is seen, so the move to the new parent's zero point
        // starts without a jump.
        list.SetParent(view.m_pl_listPos.Object, keepWorld: true);
        Tween.AnchoredMove(list.Rect()!, Vector2.Zero, seconds).SetEase(Ease.OutCubic);
        Tween.Scale(list, AsideScale, seconds).SetEase(Ease.OutCubic);
    }

    private void ShowChangeCost()
    {
        var tokenId = CoreUtils.Config.civilizationAlterItem;
        if (CoreUtils.dataService.QueryRecord<ItemDefine>(tokenId) is not { } token)
            return;

        // One token in the bag is enough. Without a bag proxy the comparison is with null and thus
        // false, so the price is in gems.
        m_bCivilizationItemEnough = FindProxy<BagProxy>()?.GetItemNum(tokenId) > 0;
        m_itemShopCost = token.price_gem;
        var gem = CoreUtils.dataService.QueryRecord<CurrencyDefine>((int)EnumCurrencyType.denar);
        view.m_UI_change.SetIcon(m_bCivilizationItemEnough ? token.icon : gem?.iconID);
        if (m_bCivilizationItemEnough)
            view.m_UI_change.SetLine2TxtAndRebuildLayout(Text(145048, 1));
        else
            view.m_UI_change.ShowGems(m_itemShopCost);
    }

    private void AskForChange()
    {
        // During a turn m_civilizationSelected is still the old row, which the confirmation would
        // then receive. A held token makes the gem price 0.
        if (!IsTurningPage)
            GemSpending.Ask(() => m_bCivilizationItemEnough ? 0 : m_itemShopCost, OpenConfirmation);
    }

    private void OpenConfirmation() => CoreUtils.uiManager.ShowUI(UI.s_ChangeCivilization, data: m_civilizationSelected);
}
