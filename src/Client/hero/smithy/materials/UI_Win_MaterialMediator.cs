/*
 * Runs the materials window by switching between three pages, each with its own list and right
 * panel. InitData builds the pages and chooses the first from the jump or the open data;
 * BindUIEvent then wires the tabs and enters it through ChangePage. The current page follows from
 * m_curPageType, and bag changes reach that page alone. The mixing and resolving pages share one
 * QuickOperation, so it is cleared at each change of page.
 */
namespace Client;

/// <summary>The pages of the materials window, in the order of its tabs.</summary>
public enum MaterialPageType
{
    Production,
    Mix,
    Resolve,
}

/// <summary>The halves of the mixing page; each is the lowest <see cref="EquipMaterialDefine.order"/> that it lists.</summary>
public enum MaterialType
{
    /// <summary>
    /// MaterialPage.Held divides the bag at Drawing: an order of 150000 is listed with the
    /// materials, one of 200000 with the drawings.
    /// </summary>
    Material = 100000,
    Drawing = 200000,
}

/// <summary>The smithy's workshop, where materials are produced, mixed into better ones and resolved into plainer ones.</summary>
public sealed class UI_Win_MaterialMediator(SceneObject go) : WindowMediator<UI_Win_MaterialView>(go)
{
    public const string NameMediator = nameof(UI_Win_MaterialMediator);

    /// <summary>
    /// The page's number is added to these: Mix is 1, so its title is 182002 and its tips are
    /// 182006.
    /// </summary>
    private const int FirstTitleText = 182001, FirstTipsText = 182005;
    private const int ResolveJump = 3, MixMaterialJump = 21, MixDrawingJump = 22;
    private const string ProduceReply = "412", CancelReply = "413", MixReply = "415", ResolveReply = "416";
    private const double RefreshDelay = 0.1;

    private ProductionPage m_production = null!;
    private MixingPage m_mixing = null!;
    private ResolvingPage m_resolving = null!;
    private QuickOperation m_quick = null!;
    private WindowPages m_pages = null!;
    private MaterialPageType m_curPageType;
    private Timer? m_itemChangeTimer;

    private MaterialPage Page => m_curPageType switch
    {
        MaterialPageType.Mix => m_mixing,
        MaterialPageType.Resolve => m_resolving,
        _ => m_production,
    };

    protected override void Listen()
    {
        // On another page the cast gives null and nothing happens; the queue is drawn afresh when
        // the production page is next entered.
        On(CmdConstant.EquipMaterialProductionInfoChange, () => (Page as ProductionPage)?.RefreshProducingItemInfo());
        On(CmdConstant.ItemInfoChange, OnItemChanged);
        On([ProduceReply, CancelReply, MixReply, ResolveReply], () => m_quick.Forget());
        On(MixReply, () => m_mixing.FlyResult());
        On(ResolveReply, () => m_resolving.FlyResult());
    }

    protected override void InitData()
    {
        view.vb.AwaitPage();
        m_quick = new QuickOperation(view);
        (m_production, m_mixing, m_resolving) = (new(view), new(view, m_quick), new(view, m_quick));
        m_pages = new(m_production.Materials.Object, m_mixing.Materials.Object, m_resolving.Materials.Object);
        var jump = view.data as FunctionJumpData;
        // Without a jump, the page given as open data counts, or else Production. A jump of an
        // unlisted type opens Production too.
        m_curPageType = jump?.OpenUiConfig.UIType switch
        {
            null => OpenData(MaterialPageType.Production),
            ResolveJump => MaterialPageType.Resolve,
            MixMaterialJump or MixDrawingJump => MaterialPageType.Mix,
            _ => MaterialPageType.Production,
        };
        // Has to be set before ChangePage enters the mixing page, which uses it up. Type 22 opens
        // the drawings and 21 the materials; data1 that is no int becomes 0, which names no item.
        if (jump != null && m_curPageType == MaterialPageType.Mix)
            m_mixing.Jump =
                (jump.OpenUiConfig.UIType == MixDrawingJump ? MaterialType.Drawing : MaterialType.Material, jump.data1 as int? ?? 0);
    }

    protected override void BindUIEvent()
    {
        var frame = view.m_UI_Model_Window_Type1;
        frame.setCloseHandle(Close);
        view.m_btn_info_GameButton.OnClick(() => ShowTips(true));
        view.m_btn_back_GameButton.OnClick(() => ShowTips(false));
        foreach (var page in Enum.GetValues<MaterialPageType>())
        {
            frame.AddPageListener((int)page, isOn =>
            {
                // Ignores the page that is already current, so that an event from ActivePage below
                // cannot enter it a second time beside the direct ChangePage.
                if (isOn && page != m_curPageType)
                    ChangePage(page);
            });
            frame.ShowRedDotInPageSide((int)page, 0);
        }

        UpDateRedDot();
        frame.ActivePage((int)m_curPageType);
        ChangePage(m_curPageType);
    }

    private void ChangePage(MaterialPageType type)
    {
        // Set first, because Page and the texts depend on it.
        m_curPageType = type;
        Page.Materials.SetVisible(true);
        m_quick.Forget();
        // Hidden here because the production page never touches the quick buttons, and would leave
        // them showing.
        m_quick.Hide();
        Page.Enter();
        m_pages.Show(Page.Materials.Object, () =>
        {
            view.vb.OnPageShown();
            view.m_UI_Model_Window_Type1.setWindowTitle(Text(FirstTitleText + (int)type));
            ShowTips(false);
            // Page is read when the callback runs, so the page that is current by then stays
            // visible.
            foreach (var page in (MaterialPage[])[m_production, m_mixing, m_resolving])
                page.SetVisible(page == Page);
        });
    }

    private void ShowTips(bool isShown)
    {
        view.m_pl_tips.SetVisible(isShown);
        view.m_pl_right.SetVisible(!isShown);
        view.m_lbl_tips_LanguageText.Set(FirstTipsText + (int)m_curPageType);
    }

    private void UpDateRedDot()
    {
        var drawings = (int)Proxy<BagProxy>().GetCanMixDrawingMaterialNum();
        view.m_UI_Model_Window_Type1.ShowRedDotInPageSide((int)MaterialPageType.Mix, drawings);
        view.m_UI_Common_Redpoint.ShowRedPoint(drawings);
    }

    /// <summary>Changes that come together share one refresh.</summary>
    private void OnItemChanged()
    {
        // Later changes need no timer of their own, since the pending refresh reads the bag only
        // when it fires.
        if (m_itemChangeTimer is { IsDone: false })
            return;

        m_itemChangeTimer = After(RefreshDelay, () =>
        {
            UpDateRedDot();
            Page.Refresh();
        });
    }
}
