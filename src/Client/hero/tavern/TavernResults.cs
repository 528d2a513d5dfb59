namespace Client;

/// <summary>The results of one opening: each hero is presented, the four slots light up, and duplicates turn into crests.</summary>
/// <param name="view">The tavern.</param>
/// <param name="shown">Runs when all is shown and the buttons are back.</param>
internal sealed class TavernResults(TavernSummonView view, Action shown)
{
    private const double ConversionSeconds = 1.5;

    private readonly UI_Item_TavernSingleReward_SubView[] m_slots =
    [
        view.m_UI_Item_TavernSingleReward1, view.m_UI_Item_TavernSingleReward2, view.m_UI_Item_TavernSingleReward3,
        view.m_UI_Item_TavernSingleReward4,
    ];

    private RewardData[] m_rewards = [];
    private Material? m_heroToFragMat;
    private int m_started, m_finished;
    private bool m_isShowReward, m_skipFrame, m_isStopped;

    public bool IsShown => view.m_pl_resultShow_PolygonImage.Object.Active;

    /// <summary>False if the rewards do not fill the slots.</summary>
    public bool Show(TavernBox box, RewardData[] rewards)
    {
        if (rewards.Length < m_slots.Length)
        {
            Log.Info("奖励物品小于4 找服务端");
            return false;
        }

        Hide();
        m_rewards = rewards[..m_slots.Length];
        view.m_pl_resultShow_PolygonImage.SetVisible(true);
        ShowButtons(false);
        view.m_UI_OpenAll.SetVisible(box.CanOpenAll);
        box.ShowPrices(view.m_UI_Open, view.m_UI_OpenAll);
        foreach (var button in (ButtonSubView[])[view.m_UI_Open, view.m_UI_OpenAll])
            button.m_btn_languageButton_GameButton.SetSound(box.IsSilver ? RS.TavernSilverSonvelEvent : RS.TavernGoldSonvelEvent);

        OnHeroShowCallback(new Queue<RewardData>(m_rewards.Where(IsHero)));
        return true;
    }

    public void Hide()
    {
        view.m_pl_resultShow_PolygonImage.SetVisible(false);
        foreach (var slot in m_slots)
        {
            slot.RemoveEffect();
            slot.SetVisible(false);
        }
    }

    /// <summary>The window is closing: no further hero is presented.</summary>
    public void Stop() => m_isStopped = true;

    /// <summary>The tap that has closed the last hero's window does not count.</summary>
    public void Update(bool isTapped)
    {
        if (isTapped && m_isShowReward && !m_skipFrame)
        {
            m_isShowReward = false;
            while (m_started < m_rewards.Length)
                ShowRewardItem();
        }

        m_skipFrame = false;
    }

    private static bool IsHero(RewardData reward) => reward.RewardType == EnumRewardType.Hero;

    private void OnHeroShowCallback(Queue<RewardData> heroes)
    {
        if (m_isStopped)
            return;

        if (!heroes.TryDequeue(out var hero))
        {
            (m_isShowReward, m_skipFrame, m_started, m_finished) = (true, true, 0, 0);
            ShowRewardItem();
            return;
        }

        // Opened while the last one is still being removed, the next window would be taken off the stack with it.
        UI.s_captainSummon.Show(new CaptainSummonParam
        {
            Source = CaptainSummonParam.Tavern, HeroId = hero.Id, IsNew = hero.isNew, IsHideBG = true,
            Callback = () => After(0, () => OnHeroShowCallback(heroes)),
        });
    }

    private void ShowRewardItem()
    {
        var index = m_started++;
        m_slots[index].RefreshItem(m_rewards[index], () =>
        {
            if (++m_finished == m_rewards.Length)
                OnHeroToFragment();
            else if (m_isShowReward)
                ShowRewardItem();
        });
    }

    private void OnHeroToFragment()
    {
        m_isShowReward = false;
        var duplicates = m_slots.Zip(m_rewards).Where(slot => IsHero(slot.Second) && !slot.Second.isNew).ToList();
        foreach (var (slot, reward) in duplicates)
        {
            if (Data.Find<HeroDefine>(reward.Id) is not { } hero)
                continue;

            slot.SetHeroToFragMat(m_heroToFragMat ??= new Material(slot.m_pl_spine_SkeletonGraphic.Material!));
            slot.HeroToFrag(new RewardData { RewardType = EnumRewardType.Item, Id = hero.hero_debris, Number = hero.hero_debris_num });
            AudioManager.Instance.PlaySound(AudioEvent.UILotterySonvelEvent_TrunFrag1 + TavernRewards.GradeOf(hero.hero_quality));
        }

        // The guide darkens all when the buttons come.
        After(duplicates.Count > 0 || GuideLimits.StagesTavern ? ConversionSeconds : 0, () =>
        {
            ShowButtons(true);
            shown();
        });
    }

    private void ShowButtons(bool isShown)
    {
        view.m_pl_resul_btns.SetVisible(isShown);
        view.m_btn_singleRewardMask_GameButton.SetVisible(!isShown);
    }

    private void After(double seconds, Action action)
    {
        if (!m_isStopped)
            Timer.Start(seconds, action, owner: view.gameObject);
    }
}
