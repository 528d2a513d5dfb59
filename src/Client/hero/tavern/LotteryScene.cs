using Engine.UI;

namespace Client;

/// <summary>The scene in which a chest opens, in the colour of its best hero. It is made once, and stays behind the results.</summary>
internal sealed class LotteryScene(SceneObject holder)
{
    private static readonly AudioEvent[] s_sounds =
    [
        AudioEvent.UILotterySonvelEvent_No_Fly, AudioEvent.UILotterySonvelEvent_Has_Fly, AudioEvent.UILotterySonvelEvent_Has_Fly,
        AudioEvent.UILotterySonvelEvent_Has_Fly_Has_Ball, AudioEvent.UILotterySonvelEvent_Has_Fly_Has_Ball2,
    ];

    private SceneObject? m_summonFlower;
    private Action? m_ended;

    public void Preload() => ClientUtils.PreLoadRes<SceneObject>(holder, [RS.SummonFlowerPrefab], null);

    /// <param name="box">What is opened.</param>
    /// <param name="rewards">What comes out.</param>
    /// <param name="begun">The scene is there, and takes the place of what was before.</param>
    /// <param name="ended">Runs once: at the timeline's signal, or when the player skips it.</param>
    public void Play(EnumBoxRewardType box, RecruitRewardsInfo rewards, Action begun, Action ended)
    {
        if (m_summonFlower == null)
        {
            ClientUtils.UIAddEffect(RS.SummonFlowerPrefab, holder, scene =>
            {
                m_summonFlower = scene;
                scene.Rect()?.Stretch();
                Play(box, rewards, begun, ended);
            });
            return;
        }

        m_ended = ended;
        begun();
        m_summonFlower.SetActive(true);
        var best = Math.Clamp(rewards.HeroInfo.Select(TavernRewards.QualityOf).DefaultIfEmpty(1).Max(), 1, RS.SummonFlower.Length) - 1;
        foreach (var (index, name) in RS.SummonFlower.Index())
            m_summonFlower.Find(name)?.SetActive(index == best);
        if (m_summonFlower.Find(RS.SummonFlower[best]) is not { } stage)
            return;

        stage.Get<LotteryBallColorSet>()!.Show(box, [.. rewards.HeroInfo.Concat(rewards.ItemInfo).Select(TavernRewards.QualityOf)]);
        stage.Get<LotteryTrigger>()!.SetCallback_ShowHero(ShowHeroCallback);
        stage.Get<Timeline>()!.Play();
        AudioManager.Instance.PlaySound(s_sounds[best]);
    }

    public void Skip()
    {
        if (m_ended == null)
            return;

        Afterglow.Leave();
        Hide();
        ShowHeroCallback();
        AudioManager.Instance.PlaySound(AudioEvent.UILotterySonvelEvent_Stop);
    }

    public void Hide() => m_summonFlower?.SetActive(false);

    private void ShowHeroCallback()
    {
        var ended = m_ended;
        m_ended = null;
        ended?.Invoke();
    }
}
