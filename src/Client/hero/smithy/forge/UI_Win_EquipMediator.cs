/*
 * Runs the forge window by laying a forging and a decomposing page over one view and passing tabs,
 * sorting and bag changes to whichever of them m_page points to. InitData has to build both pages
 * before BindUIData reads the jump and calls ChangePage, which sets m_page and then opens a tab on
 * it. Checks for the quick forge bypass m_page and go straight to the forging page.
 */
using Engine.UI;

namespace Client;

public enum EquipPage
{
    Forge,
    Decompose,
}

/// <summary>The forge: its two pages, the tabs of the kinds of equipment, the sort menu and the description.</summary>
public sealed class UI_Win_EquipMediator(SceneObject go) : WindowMediator<UI_Win_EquipView>(go)
{
    /// <summary>
    /// The jump numbers are compared with the kind worked out in BindUIData. SortCount is how many
    /// consecutive text ids, from the page's FirstSortText on, caption the sort menu.
    /// </summary>
    private const int ForgeJump = 1, DecomposeJump = 2, SortCount = 4;
    private const string CheckReply = "417";
    private const double RefreshDelay = 0.5;

    private static readonly Color s_chosen = Color.FromBytes(133, 79, 54), s_unchosen = Color.FromBytes(102, 102, 102);

    private ForgingPage m_forging = null!;
    private DecomposingPage m_decomposing = null!;
    /// <summary>
    /// One of the two pages above; null until the first ChangePage.
    /// </summary>
    private ForgeWindowPage m_page = null!;
    private Timer? m_refreshTimer;

    private UI_Item_EquipType_SubView[] Tabs =>
    [
        view.m_UI_Item_EquipType0, view.m_UI_Item_EquipType1, view.m_UI_Item_EquipType2, view.m_UI_Item_EquipType3,
        view.m_UI_Item_EquipType4, view.m_UI_Item_EquipType5, view.m_UI_Item_EquipType6, view.m_UI_Item_EquipType7,
        view.m_UI_Item_EquipType8,
    ];

    /// <summary>A press beside the description or the sort menu sounds like their button, and leaves them open.</summary>
    public override void Update()
    {
        if (!Input.PointerPressed)
            return;

        if (IsPressedBeside(view.m_pl_dec))
            view.m_btn_back_GameButton.TriggerClick();
        if (IsPressedBeside(view.m_UI_Common_Toggle.m_root_RectTransform))
            view.m_btn_arr_GameButton.TriggerClick();
    }

    public override void WinClose() => ShowResourceBar(true);

    protected override void Listen()
    {
        OnRaw(CheckReply, reply => m_forging.OnChecked(reply.BodyAs<object>()));
        // The quick forge window only announces the wish. The forging page sends the check, and
        // its reply comes back to that same page.
        On(CmdConstant.EquipQuickForge, () => m_forging.SendCheck());
        On(CmdConstant.ItemInfoChange, OnItemChanged);
        On(CmdConstant.UpdateCurrency, ShowGold);
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        (m_forging, m_decomposing) = (new ForgingPage(view), new DecomposingPage(view));
    }

    protected override void BindUIData()
    {
        ShowResourceBar(false);
        ShowGold();
        var jump = view.data as FunctionJumpData;
        // A jump's UIType goes first, then a plain int, then forging. An unknown kind is logged if
        // a jump brought it, and opens the forging page.
        var kind = jump?.OpenUiConfig.UIType ?? view.data as int? ?? ForgeJump;
        if (jump != null && kind is not (ForgeJump or DecomposeJump))
            Log.Error($"异常 openUiId:{kind}");

        // Only a forging jump can name a piece. Without one, or without a row for its id, the page
        // opens on its first tab.
        var wanted = kind == ForgeJump && jump?.data1 is int id ? Data.Find<EquipDefine>(id) : null;
        ChangePage(kind == DecomposeJump ? EquipPage.Decompose : EquipPage.Forge, wanted);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_ck_make_GameToggle.OnChosen(() => ChangePage(EquipPage.Forge));
        view.m_ck_resolve_GameToggle.OnChosen(() => ChangePage(EquipPage.Decompose));
        view.m_btn_dec_GameButton.OnClick(() => ShowDescription(true));
        view.m_btn_back_GameButton.OnClick(() => ShowDescription(false));
        view.m_btn_arr_GameButton.OnClick(() => view.m_UI_Common_Toggle.SetVisible(!view.m_UI_Common_Toggle.gameObject.Active));
        foreach (var (index, tab) in Tabs.Index())
            tab.m_UI_Item_EquipType_GameToggle.OnChosen(() => m_page.ChangeTab(TypeOfTab(index)));
    }

    private static void ShowResourceBar(bool isShown)
    {
        if (UI.s_playerResUI.IsOpen)
            UI.s_playerResUI.uiObj?.SetActive(isShown);
    }

    /// <summary>
    /// False for a hidden panel, and also for a press that hits no UI at all.
    /// </summary>
    private static bool IsPressedBeside(RectTransform panel)
    {
        if (!panel.Object.Active)
            return false;

        var hits = new List<UIHit>();
        UIRaycast.All(Input.PointerPosition, hits);
        return hits.Count > 0 && !hits.Exists(hit => hit.Object!.IsWithin(panel.Object));
    }

    /// <summary>
    /// The tabs between the first and the last follow EquipType in order from Weapon: index 1 is
    /// Weapon and index 3 is Weapon + 2. The order of Tabs must keep to that of the enum.
    /// </summary>
    private EquipType TypeOfTab(int index) =>
        index == 0 ? m_page.FirstTab : index == Tabs.Length - 1 ? EquipType.Compose : EquipType.Weapon + index - 1;

    private void ChangePage(EquipPage page, EquipDefine? wanted = null)
    {
        var isForge = page == EquipPage.Forge;
        // Set before the rest, because the texts, the sort menu and TypeOfTab below read m_page.
        m_page = isForge ? m_forging : m_decomposing;
        (isForge ? view.m_ck_make_GameToggle : view.m_ck_resolve_GameToggle).SetIsOnWithoutNotify(true);
        view.m_lbl_make_LanguageText.Color = isForge ? s_chosen : s_unchosen;
        view.m_lbl_resolve_LanguageText.Color = isForge ? s_unchosen : s_chosen;
        view.m_UI_Item_EquipType8.SetVisible(isForge);
        view.m_lbl_materialTitle_LanguageText.Set(m_page.MaterialsText);
        view.m_UI_Common_Toggle.SetToggleInfo(m_page.Sort, [.. Enumerable.Range(m_page.FirstSortText, SortCount).Select(Text)], OnSort);
        CloseSortMenu();
        ShowDescription(false);

        // Without a wanted piece the comparison with null fails for each tab, so the default,
        // index 0, is chosen. A group that no tab has ends there too.
        var chosen = Enumerable.Range(0, Tabs.Length).FirstOrDefault(index => (int)TypeOfTab(index) == wanted?.group);
        // Done silently, because the toggle's own event would call ChangeTab without the wanted
        // piece.
        Tabs[chosen].m_UI_Item_EquipType_GameToggle.SetIsOnWithoutNotify(true);
        m_page.ChangeTab(TypeOfTab(chosen), wanted?.itemID ?? 0);
    }

    private void OnSort(bool isOn, int sort)
    {
        if (!isOn)
            return;

        m_page.ChangeSort(sort);
        CloseSortMenu();
    }

    private void CloseSortMenu()
    {
        view.m_UI_Common_Toggle.SetVisible(false);
        // The same text as the chosen menu entry: sort 2 shows FirstSortText + 2, the third
        // caption.
        view.m_lbl_arrType_LanguageText.Set(m_page.FirstSortText + m_page.Sort);
    }

    private void ShowDescription(bool isShown)
    {
        view.m_pl_dec.SetVisible(isShown);
        view.m_pl_att.SetVisible(!isShown);
        view.m_lbl_describe_LanguageText.Set(m_page.DescriptionText);
    }

    private void ShowGold() => view.m_UI_Gold.SetRes(EnumCurrencyType.gold, Proxy<CurrencyProxy>().Gold);

    /// <summary>The bag tells of each item by itself, so changes that come together share one refresh.</summary>
    private void OnItemChanged()
    {
        // The page hears of each change at once, but the redraw waits half a second from the first
        // one. The timer reads m_page when it fires, so it refreshes the page showing by then.
        m_page.OnItemChanged();
        if (m_refreshTimer is not { IsDone: false })
            m_refreshTimer = After(RefreshDelay, () => m_page.Refresh());
    }
}
