/*
 * Lays out one tile per reward, then lets a timer call RevealNext, which opens the next tile and
 * sets the target that Update scrolls to. m_shown decides what a tap does: while tiles are left it
 * reveals them, and after that it flies the rewards off and closes. Rewards given to ShowNext wait
 * in m_next until the player leaves; WinClose then opens the window for the first of them and
 * hands it the others.
 */
using Engine.UI;

namespace Client;

/// <summary>Reveals received rewards one by one. A tap shows the rest at once; the next flies them to their counters.</summary>
public sealed class UI_Win_RewardGetMediator(SceneObject go) : WindowMediator<UI_Win_RewardGetView>(go)
{
    private const double IntervalTime = 0.3;
    private const int Columns = 4, RowsInView = 2;
    private const float RowHeight = 200;

    /// <summary>Faster than rows are revealed, so that the newest is always in view.</summary>
    private const float GlideSpeed = 400;

    private const string TitleEffect = "UI_10062";

    private readonly List<UI_Item_GetReward_SubView> m_tiles = [];
    private readonly Queue<RewardGetData> m_next = [];

    /// <summary>The player has closed it, not the game.</summary>
    private bool m_isLeft;

    private RewardGetData m_rewardData = null!;
    private List<RewardGroupData> m_rewards = null!;
    private Timer? m_reveal;
    /// <summary>
    /// The number of tiles revealed, and so the index of the next one.
    /// </summary>
    private int m_shown;
    /// <summary>
    /// Null while no glide is under way, which leaves the scrolling to the player.
    /// </summary>
    private float? m_glideTo;

    private float Scrolled
    {
        get => view.m_reward.AnchoredPosition.Y;
        set => view.m_reward.AnchoredPosition = view.m_reward.AnchoredPosition with { Y = value };
    }

    public override void WinFocus()
    {
        if (m_rewardData.playTitleEffect)
            ClientUtils.UIAddEffect(TitleEffect, view.m_lbl_title_LanguageText.Object);
    }

    public override void WinClose()
    {
        m_rewardData.CloseCallback?.Invoke();
        // The queue belongs to this mediator, so what remains after the first is passed to the one
        // that has just opened, in the same order, or it would be lost.
        if (m_isLeft && m_next.TryDequeue(out var next))
            UI.s_rewardGet.Show(next, () => m_next.ToList().ForEach(FindMediator<UI_Win_RewardGetMediator>()!.ShowNext));
    }

    /// <summary>The next rewards come up while these fade.</summary>
    public override void CloseAniStart()
    {
        base.CloseAniStart();
        // Set before the close is forced, since WinClose goes on to the next rewards only if this
        // is true.
        m_isLeft = true;
        if (m_next.Count > 0)
            CoreUtils.uiManager.CloseUI(UI.s_rewardGet, IsForceClose: true);
    }

    /// <summary>Shows these rewards when the player has seen those that are on screen.</summary>
    public void ShowNext(RewardGetData rewards) => m_next.Enqueue(rewards);

    public override void Update()
    {
        if (m_glideTo is not { } target)
            return;

        // The minimum keeps the last step from overshooting the target. A drag ends the glide, so
        // that it does not pull against the player's finger.
        Scrolled = Math.Min(Scrolled + (GlideSpeed * Time.Delta), target);
        if (Scrolled >= target || view.m_ScrollView.IsDragging)
            m_glideTo = null;
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_rewardData = OpenData(new RewardGetData());
        m_rewards = m_rewardData.rewardGroupDataList ?? [];
    }

    protected override void BindUIData()
    {
        view.m_reward.Height = Math.Max(RowsInView, RowsOf(m_rewards.Count)) * RowHeight;
        view.m_UI_Item_GetReward.Repeat(m_rewards.Count, (tile, i) =>
        {
            Fill(tile.m_UI_Model_RewardGet, m_rewards[i]);
            m_tiles.Add(tile);
        });
        m_reveal = Every(IntervalTime, RevealNext);
        // Comes after m_reveal is set: with one reward or none, this call already reaches the end
        // and has to cancel the timer.
        RevealNext();
    }

    protected override void BindUIEvent() => view.m_btn_close_1_GameButton.OnClick(OnTap);

    /// <summary>
    /// Rounds up: 4 tiles take (4 + 3) / 4 = 1 row, 5 take 2, and none take 0.
    /// </summary>
    private static int RowsOf(int tiles) => (tiles + Columns - 1) / Columns;

    private void Fill(UI_Model_RewardGet_SubView cell, RewardGroupData reward)
    {
        if (reward.ItemData?.itemDefine is { } item)
            cell.RefreshReward(item, reward.number, m_rewardData.nameType);
        else
            cell.RefreshByGroup(reward, RewardSource.Counted, isShowName: true);
    }

    private void RevealNext()
    {
        if (m_shown < m_tiles.Count)
        {
            var tile = m_tiles[m_shown++].m_pl_rect_Animation;
            tile.SetVisible(true);
            tile.Play("Open");
            AudioManager.Instance.PlayEvent(RS.WinGetReward_RewardShow_SonvelEvent, tile.Object);
        }

        // Counts one tile ahead, so that a row starts gliding into view before its first tile
        // opens. Of 12 tiles, the eighth gives RowsOf(9) - 2 = 1 row above the view, a target of
        // 200.
        var rowsAbove = RowsOf(Math.Min(m_shown + 1, m_tiles.Count)) - RowsInView;
        if (rowsAbove > 0)
            m_glideTo = rowsAbove * RowHeight;
        if (m_shown == m_tiles.Count)
            m_reveal?.Cancel();
    }

    private void OnTap()
    {
        if (m_shown == m_tiles.Count)
        {
            FlyAndClose();
            return;
        }

        // Each pass raises m_shown, so the loop ends, and the last one cancels the timer. The list
        // then jumps to the final target, or stays where it is if there was nothing to glide to.
        while (m_shown < m_tiles.Count)
            RevealNext();
        (Scrolled, m_glideTo) = (m_glideTo ?? Scrolled, null);
    }

    private void FlyAndClose()
    {
        // The tap is unhooked first, so that another one during the closing cannot fly the rewards
        // again.
        view.m_btn_close_1_GameButton.OnClick(null);
        foreach (var (tile, reward) in m_tiles.Zip(m_rewards))
            UIHelper.FlyRewardEffect(tile.m_root_RectTransform, reward);
        Close();
    }
}
