namespace Client;

/// <summary>A captain as an enemy's description shows him.</summary>
public sealed record BattleTroopsTipHeroData(int HeroId, int HeroLevel, int HeroStar, bool HeroAwake, List<int> HeroSkillLevel);
