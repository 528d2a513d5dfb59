using Engine.UI;

namespace Client;

/// <summary>What many chests have given, revealed cell by cell while the grid moves up. A tap shows the rest at once.</summary>
public sealed class TavernRewardMediator(SceneObject go) : WindowMediator<TavernRewardView>(go)
{
    public const string NameMediator = nameof(TavernRewardMediator);

    private const float MovingSpeed = 1000;

    private readonly List<UI_Item_TavernMulReward_SubView> m_cells = [];
    private List<TavernRewardItemData> m_rewardList = [];
    private Timer? m_showRewardTimer;
    private int m_shown;
    private float? m_upTarget;

    private float Raised
    {
        get => view.m_reward_GridLayoutGroup.Object.Rect()!.AnchoredPosition.Y;
        set => view.m_reward_GridLayoutGroup.Object.Rect()!.AnchoredPosition = new Vector2(0, value);
    }

    public override void WinClose() => Notify(CmdConstant.MulOpenBack);

    /// <summary>The key shows the rest like a tap, and only then leads on.</summary>
    public override bool onMenuBackCallback()
    {
        if (m_shown == m_rewardList.Count)
            return false;

        ShowTheRest();
        return true;
    }

    public override void Update()
    {
        if (Input.PointerReleased && m_shown < m_rewardList.Count)
            ShowTheRest();
        if (m_upTarget is not { } target)
            return;

        Raised = Math.Min(target, Raised + (MovingSpeed * Time.Delta));
        if (Raised < target)
            return;

        m_upTarget = null;
        view.m_UI_sure.SetVisible(true);
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_rewardList = TavernRewards.InGridOrder(OpenData<RecruitRewardsInfo>());
        view.m_UI_sure.OnClick(Close);
        view.m_UI_Item_TavernMulReward.Repeat(m_rewardList.Count, (cell, _) => m_cells.Add(cell));
        m_showRewardTimer = Every(Data.Config.AllopenTime / 1000f, ShowRewardView);

        // The first of several, which is the best, shines a second time with the timer's first step.
        if (m_rewardList.Count < 2)
            ShowRewardView();
        else
            m_cells[0].Show(m_rewardList[0], isAnimated: true);
    }

    private void ShowRewardView()
    {
        if (m_shown == m_rewardList.Count)
        {
            m_showRewardTimer?.Cancel();
            view.m_UI_sure.SetVisible(true);
            return;
        }

        m_cells[m_shown].Show(m_rewardList[m_shown], isAnimated: true);
        m_shown++;

        // Two rows are in view. The grid moves up just before the lower one is full, if more is to come.
        var grid = view.m_reward_GridLayoutGroup;
        var next = m_shown + 1;
        if (next >= 2 * grid.ConstraintCount && next < m_rewardList.Count && next % grid.ConstraintCount == 0)
            m_upTarget = ((next / grid.ConstraintCount) - 1) * grid.CellSize.Y;
    }

    private void ShowTheRest()
    {
        for (; m_shown < m_rewardList.Count; m_shown++)
            m_cells[m_shown].Show(m_rewardList[m_shown], isAnimated: false);
        m_upTarget = 0;
    }
}
