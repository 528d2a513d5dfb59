/*
 * Gives each currency cell a RollingCount, kept by type in m_counts, through which later changes
 * reach the cell. A whole update sets all counts at once, while a change of one currency rolls its
 * number. The amounts are read from CurrencyProxy when they are shown, not taken from the notices.
 * The gem cell appears according to the guide, and the bar's width follows the number of active
 * cells.
 */
namespace Client;

/// <summary>The bar of the five currencies. Each bar keeps its own counts, which roll when they change.</summary>
public partial class UI_Item_PlayerResources_SubView
{
    /// <summary>
    /// A currency without a cell is not found here, and the notices about it then do nothing.
    /// </summary>
    private readonly Dictionary<EnumCurrencyType, RollingCount> m_counts = [];

    protected override void BindEvent()
    {
        if (FindProxy<CurrencyProxy>() == null)
            return;

        AddCell(EnumCurrencyType.food, m_UI_Model_food, quickUsePage: 0);
        AddCell(EnumCurrencyType.wood, m_UI_Model_wood, quickUsePage: 1);
        AddCell(EnumCurrencyType.stone, m_UI_Model_stone, quickUsePage: 2);
        AddCell(EnumCurrencyType.gold, m_UI_Model_gold, quickUsePage: 3);
        AddCell(EnumCurrencyType.denar, m_UI_Model_gem, quickUsePage: null);
        // Needs the cells added above: ShowAll walks through m_counts, and ShowGemCell ends in
        // FitCells, which counts the active ones.
        ShowAll();
        ShowGemCell();

        Listen(SubViewManager.Instance);
        Notify(CmdConstant.ResourcesHUDChange, this);
    }

    /// <summary>
    /// A null quickUsePage makes a cell that cannot be tapped and hides its plus sign.
    /// </summary>
    private void AddCell(EnumCurrencyType type, UI_Model_Resources_SubView cell, int? quickUsePage)
    {
        m_counts[type] = new RollingCount(cell);
        var button = cell.m_UI_Model_Resources_GameButton;
        button.OnClick(() => UI.s_quickUseRss.Show(quickUsePage));
        button.Enabled = quickUsePage != null;
        cell.m_img_add_PolygonImage.SetVisible(button.Enabled);
    }

    private void Listen(SubViewManager news)
    {
        news.AddListener(CmdConstant.UpdateCurrency, gameObject, isWhole =>
        {
            if (isWhole)
                ShowAll();
        });
        news.AddListener(CmdConstant.UpdateFloatCurrency, gameObject, OnChanged);
        // Rolls without asking whether something is still flying, and stays white even if the
        // amount fell.
        news.AddListener(CmdConstant.FlyUpdatePlayerCurrency, gameObject, landed => Roll(landed, marksLoss: false));
        news.AddListener(CmdConstant.PlayCurrencyPopAni, gameObject, pop => m_counts.GetValueOrDefault(pop.type)?.Pop(pop.play));
        news.AddListener(CmdConstant.UpdateMainRoleLevel, gameObject, FitCells);
        news.AddListener(CmdConstant.OnGuideMainInterfaceModule, gameObject, ShowGemCell);
        news.AddListener(CmdConstant.GuideFinished, gameObject, ShowGemCell);
        news.AddListener(CmdConstant.ForceCloseGuide, gameObject, ShowGemCell);
    }

    private void OnChanged(EnumCurrencyType changed)
    {
        // A gain waits, so that a flight starting in the meantime is noticed by RollUnlessFlying.
        // A loss, or a currency without a cell, goes on at once.
        if (m_counts.GetValueOrDefault(changed)?.IsBelow(Proxy<CurrencyProxy>().AmountOf(changed)) == true)
            Timer.Start(GlobalEffectMediator.TakeOffSeconds, () => RollUnlessFlying(changed), owner: gameObject);
        else
            RollUnlessFlying(changed);
    }

    private void RollUnlessFlying(EnumCurrencyType type)
    {
        // During a flight the count keeps its old number, from which a later roll then starts.
        if (!CurrencyFlights.IsFlying(type))
            Roll(type, marksLoss: true);
    }

    private void Roll(EnumCurrencyType type, bool marksLoss) =>
        m_counts.GetValueOrDefault(type)?.RollTo(Proxy<CurrencyProxy>().AmountOf(type), marksLoss);

    /// <summary>A newcomer hears of gems at a stage of the guide.</summary>
    private void ShowGemCell()
    {
        var stage = Data.Config.denarShowStep;
        // Stage 0 in the configuration shows the gems from the start.
        m_UI_Model_gem.SetVisible(stage == 0 || Proxy<GuideProxy>().IsCompletedByStage(stage));
        FitCells();
    }

    /// <summary>
    /// Must run after a cell is shown or hidden: four active cells 100 wide make a bar of 400.
    /// </summary>
    private void FitCells() => m_root_RectTransform.Width =
        m_UI_Item_PlayerResources_GridLayoutGroup.CellSize.X * m_counts.Values.Count(count => count.IsShown);

    private void ShowAll()
    {
        foreach (var (type, count) in m_counts)
            count.JumpTo(Proxy<CurrencyProxy>().AmountOf(type));
    }

    private sealed class RollingCount(UI_Model_Resources_SubView cell)
    {
        private const int Steps = 10;
        private const float StepSeconds = 0.06f;

        /// <summary>The steps cover less than half of the change; the rest comes at once.</summary>
        private const int Divisor = 20;

        /// <summary>
        /// The amount last aimed at, which IsBelow compares with, even while the label is still
        /// rolling towards it.
        /// </summary>
        private long m_last;
        private Tween? m_roll;

        public bool IsShown => cell.gameObject.Active;

        public bool IsBelow(long count) => m_last < count;

        public void JumpTo(long count)
        {
            // The remaining steps of a running roll would otherwise overwrite this number.
            m_roll?.Kill();
            m_last = count;
            Show(count, Color.White);
        }

        public void RollTo(long count, bool marksLoss)
        {
            var from = m_last;
            // Red lasts only for the steps; the final call shows the amount in white.
            var color = marksLoss && count < from ? Color.Red : Color.White;
            m_last = count;
            m_roll?.Kill();
            var roll = Tween.Sequence(cell.gameObject);
            // From 1000 to 2000 the steps show 1000, 1050 and so on up to 1450, then the last call
            // jumps to 2000.
            foreach (var step in Enumerable.Range(0, Steps))
                roll.Wait(StepSeconds).Call(() => Show(from + (count - from) * step / Divisor, color));
            m_roll = roll.Call(() => Show(count, Color.White)).SetEase(Ease.OutCirc);
        }

        public void Pop(bool play) => cell.m_img_icon_Animator.Play(play ? "Start" : "Empty", normalizedTime: 0);

        private void Show(long count, Color color)
        {
            cell.m_lbl_val_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(count);
            cell.m_lbl_val_LanguageText.Color = color;
        }
    }
}
