namespace Client;

/// <summary>A hero as a report names one; zeros for none.</summary>
public sealed class SimpleHeroInfo(Protomsg.BRHeroSimple? hero)
{
    public uint HeroId { get; } = hero?.HeroId ?? 0;

    public uint HeroLevel { get; } = hero?.HeroLevel ?? 0;
}

/// <summary>What the skill window is opened with: the hero, and the backdrop of the skills in the hero screen.</summary>
public sealed record HeroSkillUpParam(HeroProxy.Hero hero, SceneObject? bgImg);

/// <summary>The last use of an experience item, kept for the effect that its reply plays.</summary>
public sealed record HeroUpData(int ItemId, int Count);
