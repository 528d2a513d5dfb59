/*
 * Keeps an index into the ids that heroes returns, and shows that hero in one of two skeletons
 * that take turns in front. Turn and ShowFirst set the index and call Show, which restarts the
 * timer that calls Turn, so the cycle runs until Stop. The ids are fetched anew at each use, so
 * they may change while it runs.
 */
using Engine.UI;

namespace Client;

/// <summary>Shows the heroes of the store's emblems in turn, each for a while.</summary>
/// <param name="view">The store.</param>
/// <param name="heroes">Their ids, in the order of the offers.</param>
internal sealed class HeroShowcase(UI_Win_ExpeditionStoreView view, Func<int[]> heroes)
{
    private bool m_isBeforeInFront = true;
    private int m_curHeroSkeletonIndex;
    private Timer? m_timerAutoShowNextHeroSkeleton;

    public void Turn(int step)
    {
        var count = heroes().Length;
        // Adding count keeps the remainder from going negative: with 3 heroes, index 0 and step -1
        // give (0 - 1 + 3) % 3 = 2.
        m_curHeroSkeletonIndex = (m_curHeroSkeletonIndex + step + count) % count;
        Show(step < 0 ? HeroSkeletonShowType.Left : HeroSkeletonShowType.Right);
    }

    public void ShowFirst()
    {
        m_curHeroSkeletonIndex = 0;
        Show(HeroSkeletonShowType.Normal);
    }

    public void Stop() => m_timerAutoShowNextHeroSkeleton?.Cancel();

    private void Show(HeroSkeletonShowType type)
    {
        Stop();
        // Started before the lookup below, so an id without a row leaves the old hero on show but
        // does not end the cycle.
        m_timerAutoShowNextHeroSkeleton = Timer.Start(Data.Config.heroHeadTime / 1000.0, () => Turn(1), owner: view.gameObject);
        if (Data.Find<HeroDefine>(heroes()[m_curHeroSkeletonIndex]) is not { } hero)
            return;

        view.m_lbl_name_LanguageText.Set(hero.l_nameID);
        view.m_bl_et_PolygonImage.SetVisible(m_curHeroSkeletonIndex == 0);
        view.m_btn_info_GameButton.SetVisible(m_curHeroSkeletonIndex == 0);
        if (type != HeroSkeletonShowType.Normal)
        {
            ClientUtils.PlayUIAnimation(Front().Get<Animator>(), $"ToHide_Arrow{type}");
            // From here on Front returns the other skeleton, so the new hero is loaded there while
            // the old one plays its hiding animation.
            m_isBeforeInFront = !m_isBeforeInFront;
        }

        var next = Front();
        ClientUtils.LoadSkeleton(next, hero.heroModel, () => next.SetVisible(true));
        if (type != HeroSkeletonShowType.Normal)
            ClientUtils.PlayUIAnimation(next.Get<Animator>(), $"ToShow_Arrow{type}");
    }

    private SkeletonGraphic Front() =>
        m_isBeforeInFront ? view.m_pl_horeSkeletonBefore_SkeletonView : view.m_pl_horeSkeletonAfter_SkeletonView;
}
