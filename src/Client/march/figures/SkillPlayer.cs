namespace Client;

/// <summary>Replays the skill of the captain on its object, to try an effect out.</summary>
public sealed class SkillPlayer : Component
{
    public string EffectName = "skill_100101";

    public void ShowCurrentHeroSkill()
    {
        if (Get<SpriteAniHero>() is not { } hero)
        {
            Log.Error("未找到目标spriteAniHero");
            return;
        }

        hero.m_skillAniChargeEffectName = EffectName;
        hero.StartSkillAni();
    }

    protected override void OnStart()
    {
        if (Get<SpriteAniHero>()?.m_skillAniChargeEffectName is { Length: > 0 } own)
            EffectName = own;
    }
}
