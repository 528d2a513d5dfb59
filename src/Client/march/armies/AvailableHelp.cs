namespace Client;

/// <summary>Who can lead a new march, in the world or in the expedition.</summary>
public static class AvailableHelp
{
    public static List<HeroProxy.Hero>? GetAvailableHero(long expeditionTroopIndex) => GameModeManager.Instance.CurGameMode switch
    {
        GameModeType.World => Proxy<TroopProxy>().GetAvailableHeros(),
        GameModeType.Expedition => FindProxy<ExpeditionProxy>()?.GetAvailableHeros(expeditionTroopIndex),
        _ => null,
    };
}
