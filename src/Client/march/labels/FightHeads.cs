namespace Client;

/// <summary>The heads of a captain and a deputy over a fight, and how they act when one casts or they are struck.</summary>
/// <param name="captain">The main hero's head.</param>
/// <param name="block">Holds it with its bars.</param>
/// <param name="deputy">Hidden until the deputy first casts.</param>
/// <param name="deputyBlock">Holds that.</param>
/// <param name="mark">Warns of a skill that is coming.</param>
internal sealed class FightHeads(
    UI_Model_CaptainHead_SubView captain, Animator block, UI_Model_CaptainHead_SubView deputy, Animator deputyBlock, Animator mark)
{
    private const string CastEffect = "UI_10026", UseSkill = "UseSkill", Flash = "Flash", Empty = "Empty";
    private const float ShakeSeconds = 5, FlashSeconds = 1.4f;

    /// <summary>Null while one is loading.</summary>
    private readonly Dictionary<UI_Model_CaptainHead_SubView, SceneObject?> m_effects = [];

    public void Show(BattleUIType type)
    {
        switch (type)
        {
            case BattleUIType.BattleUI_HeadChangeScale:
                block.Play(UseSkill, normalizedTime: 0);
                break;
            case BattleUIType.BattleUI_ShowViceHead:
                deputy.SetVisible(true);
                deputyBlock.Play(UseSkill, normalizedTime: 0);
                break;
            case BattleUIType.BattleUI_ShowHeadEffect:
                PlayEffect(captain);
                break;
            case BattleUIType.BattleUI_ShowViceHeadEffect:
                PlayEffect(deputy);
                break;
            case BattleUIType.BattleUI_ShowBeAttack:
                mark.Play(Flash, normalizedTime: 0);
                break;
            case BattleUIType.BattleUI_ShowBeAttackIcon:
                captain.Play(Flash);
                Timer.Start(FlashSeconds, () => captain.Play(Empty), owner: block);
                Tween.Shake(block.Object, ShakeSeconds, new Vector3(0, 3, 0));
                break;
        }
    }

    public void Rest()
    {
        foreach (var effect in m_effects.Values)
            effect.OrNull()?.SetActive(false);
        mark.Play(Empty);
        captain.Play(Empty);
    }

    /// <summary>Each head loads its effect once, and takes it along when it goes.</summary>
    private void PlayEffect(UI_Model_CaptainHead_SubView head)
    {
        if (m_effects.TryAdd(head, null))
            FigureEffects.Attach(CastEffect, head.gameObject, effect => (m_effects[head] = effect).LocalScale = Vector3.One);
        else
            m_effects[head].OrNull()?.Replay();
    }
}
