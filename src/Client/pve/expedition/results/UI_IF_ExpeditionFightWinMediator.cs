/*
 * Fills the window from ExpeditionFightWinViewData: a hero with a greeting, the first and daily
 * rewards, and the stars, which appear through delayed calls. A tap runs ShowFlyRewardEffect,
 * which sends rewards flying from the cells that ShowRewards filled, and then leaves. The menu's
 * back leaves at once. Both ways end in BackToExpeditionUI, where m_hasLeft lets only the first
 * call through.
 */
using Engine.UI;
using SprotoType;

namespace Client;

/// <summary>A won battle of the expedition: its stars light up one by one, and its rewards fly home at a tap.</summary>
public sealed class UI_IF_ExpeditionFightWinMediator(SceneObject go) : WindowMediator<UI_IF_ExpeditionFightWinView>(go)
{
    private const double FlightSeconds = 1, FirstStar = 0.8, NextStar = 0.2;
    private const float BubbleWidth = 260;

    private ExpeditionFightWinViewData m_viewData = null!;
    private UI_Model_RewardGet_SubView[] m_firstRewardViews = [], m_dailyRewardViews = [];
    private bool m_hasLeft;

    private static RewardGroupProxy Groups => Proxy<RewardGroupProxy>();

    public override bool onMenuBackCallback()
    {
        BackToExpeditionUI();
        return true;
    }

    protected override void InitData()
    {
        m_viewData = OpenData<ExpeditionFightWinViewData>();
        m_firstRewardViews = [view.m_UI_Model_RewardGet1, view.m_UI_Model_RewardGet2, view.m_UI_Model_RewardGet3];
        m_dailyRewardViews = [view.m_UI_Model_RewardGet4, view.m_UI_Model_RewardGet5, view.m_UI_Model_RewardGet6];

        // The main hero of the troop with the lowest index is shown. Without troops the id is 0,
        // and a skeleton is loaded only if the id has a row.
        var captain = Proxy<ExpeditionProxy>().GetAllPlayerTroopData().MinBy(troop => troop.Index)?.MainHeroId ?? 0;
        if (Data.Find<HeroDefine>(captain) is { } hero)
            ClientUtils.LoadSkeleton(view.m_pl_spinGraphic_SkeletonView, hero.heroModel);
        var greetings = Data.Config.expeditionVictoryBubble;
        view.m_UI_Pop_TalkTip.SetLanguageId(greetings[Dice.Range(0, greetings.Count)]);
        view.m_UI_Pop_TalkTip.UpdateBgSize(BubbleWidth);

        ShowRewards();
        RefreshStar();
    }

    protected override void BindUIEvent() => view.m_btn_ck_GameButton.OnClick(ShowFlyRewardEffect);

    private void ShowRewards()
    {
        var isFirst = m_viewData.IsFirstReward;
        view.m_img_firsticon_PolygonImage.SetVisible(isFirst);
        view.m_pl_reward1_GridLayoutGroup.SetVisible(isFirst);
        if (isFirst)
        {
            var rewards = Groups.GetRewardByGroupId(m_viewData.ExpeditionCfg.firstReward) ?? [];
            m_firstRewardViews.Fill(rewards.Count, (cell, index) => cell.RefreshReward(rewards[index]));
        }

        m_dailyRewardViews.Fill(m_viewData.Rewards.Count, (cell, index) => cell.RefreshRewardInfo(m_viewData.Rewards[index]));
        // This text depends on the same test that lets a tap leave without any flight.
        view.m_lbl_haveget_LanguageText.SetVisible(m_viewData.Rewards.Count == 0);
    }

    private void RefreshStar()
    {
        view.m_UI_Item_ExpeditionFightTask.Show(m_viewData.ExpeditionCfg, m_viewData.StarResult);
        PolygonImage[] stars =
            [view.m_img_starHighlight1_PolygonImage, view.m_img_starHighlight2_PolygonImage, view.m_img_starHighlight3_PolygonImage];
        AudioEvent[] sounds = [AudioEvent.ExpeditionGetStar, AudioEvent.ExpeditionGetStar2, AudioEvent.ExpeditionGetStar3];

        // Without the second star the third takes its time and sound.
        var hasSecond = m_viewData.StarResult.ElementAtOrDefault(1) == 1;
        foreach (var (index, star) in stars.Index())
        {
            // A star starts hidden, and only a result of 1 schedules its return. A result list
            // that is too short counts as a star not earned.
            star.SetVisible(false);
            // Results 1, 1, 1 light up after 0.8, 1.0 and 1.2 seconds. With 1, 0, 1 the third star
            // gets turn 1, so it comes after 1.0 seconds.
            var turn = index == 2 && !hasSecond ? 1 : index;
            if (m_viewData.StarResult.ElementAtOrDefault(index) == 1)
                After(FirstStar + (turn * NextStar), () =>
                {
                    star.SetVisible(true);
                    AudioManager.Instance.PlaySound(sounds[turn]);
                });
        }
    }

    private void ShowFlyRewardEffect()
    {
        // Only Rewards is tested, so when it is empty the first rewards do not fly either.
        if (m_viewData.Rewards.Count == 0)
        {
            BackToExpeditionUI();
            return;
        }

        var level = m_viewData.ExpeditionCfg;
        if (m_viewData.IsFirstReward)
            Fly(m_firstRewardViews, Groups.GetRewardDataByGroup(level.firstReward) ?? []);
        // On a first win the level's regular rewards fly only with the third star; on later wins
        // they fly whatever the stars.
        if (!m_viewData.IsFirstReward || m_viewData.StarResult.ElementAtOrDefault(2) == 1)
            Fly(m_dailyRewardViews, Groups.GetRewardDataByGroup([level.reward1, level.reward2, level.reward3]));
        // Zip pairs each cell with the reward it shows, and the first reward that yields spoils is
        // taken. If none does, the default pair holds null and nothing more flies.
        var (cell, spoils) = m_dailyRewardViews.Zip(m_viewData.Rewards).FirstOrDefault(each => SpoilsOf(each.Second) != null);
        if (spoils != null)
            Fly([cell], [SpoilsOf(spoils)!]);

        view.m_btn_ck_GameButton.OnClick(null);
        // The menu's back still works during the flight, so this call may come when the window has
        // already been left.
        After(FlightSeconds, BackToExpeditionUI);
    }

    /// <summary>Medals before resources, of which the dearest counts, and those before items.</summary>
    private static RewardGroupData? SpoilsOf(RewardInfo info)
    {
        var all = Groups.GetRewardDataByRewardInfo(info);
        return all.Find(reward => reward.CurrencyData?.ID == (int)EnumCurrencyType.conquerorMedal)
            ?? all.FindLast(reward => reward.CurrencyData != null) ?? all.FirstOrDefault();
    }

    private static void Fly(UI_Model_RewardGet_SubView[] cells, List<RewardGroupData> rewards)
    {
        // Zip stops at the shorter list, so rewards beyond the last cell do not fly.
        foreach (var (cell, reward) in cells.Zip(rewards))
            UIHelper.FlyRewardEffect(cell.m_root_RectTransform, reward);
    }

    private void BackToExpeditionUI()
    {
        // Without this guard, a back during the flight and the delayed call after it would send
        // ExitExpeditionMap twice.
        if (m_hasLeft)
            return;

        m_hasLeft = true;
        AfterClosing(() => Notify(CmdConstant.ExitExpeditionMap))();
    }
}
