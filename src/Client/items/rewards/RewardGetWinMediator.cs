using Protomsg;

namespace Client;

/// <summary>Rewards for the list window, and whether they fly to their counters when it closes.</summary>
public sealed class RewardGetWinParam
{
    public List<RewardGroupData> List = [];
    public bool IsNeedFly;
}

/// <summary>
/// Lists received rewards. Opened with a <see cref="ResourceSet"/>, a list of rewards or a <see cref="RewardGetWinParam"/>.
/// </summary>
public sealed class RewardGetWinMediator(SceneObject go) : WindowMediator<RewardGetWinView>(go)
{
    private readonly HashSet<UI_Model_LC_RewardGet_SubView> m_rows = [];
    private bool m_isNeedFly, m_isClosing;

    /// <summary>Shows these rewards, together with those that the player is looking at: orders that follow each other are answered so.</summary>
    public static void Announce(ResourceSet rewards)
    {
        var window = FindMediator<RewardGetWinMediator>();
        if (window == null && UI.s_rewardGetWin.IsOpen)
        {
            // It still loads, and would take no further rewards.
            Timer.Start(0, () => Announce(rewards), realTime: true);
        }
        else if (window is { m_isClosing: false, view.data: ResourceSet shown })
        {
            window.view.data = new ResourceSet { Res = { shown.Res, rewards.Res } };
            window.BindUIData();
        }
        else
        {
            UI.s_rewardGetWin.Show(rewards);
        }
    }

    public override void CloseAniStart()
    {
        base.CloseAniStart();
        m_isClosing = true;
    }

    public override void WinFocus() => UI.s_bagGiftOpen.Close();

    protected override void BindUIData()
    {
        m_isNeedFly = view.data is RewardGetWinParam { IsNeedFly: true };
        var rewards = view.data switch
        {
            ResourceSet set => Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(set),
            RewardGetWinParam param => param.List,
            _ => view.data as List<RewardGroupData> ?? [],
        };
        var single = view.m_UI_Model_LC_RewardGet;
        var rows = rewards.Chunk(single.itemCol).ToList();
        single.SetVisible(rows.Count <= 1);
        view.m_sv_list_view_ListView.SetVisible(rows.Count > 1);
        if (rows.Count <= 1)
            Fill(single, [.. rewards]);
        else
            view.m_sv_list_view_ListView.Fill<UI_Model_LC_RewardGet_SubView, RewardGroupData[]>(rows, Fill);
    }

    protected override void BindUIEvent()
    {
        view.m_pl_btn.OnClick(FlyAndClose);
        view.m_UI_Model_Window_TypeMid.setCloseHandle(FlyAndClose);
    }

    private void Fill(UI_Model_LC_RewardGet_SubView row, RewardGroupData[] rewards)
    {
        row.Refresh(rewards);
        m_rows.Add(row);
    }

    private void FlyAndClose()
    {
        foreach (var row in m_rows.Where(row => m_isNeedFly && row.gameObject.ActiveInHierarchy))
            row.FlyReward();
        m_isNeedFly = false;
        Close();
    }
}
