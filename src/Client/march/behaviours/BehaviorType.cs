namespace Client;

/// <summary>The kinds of map objects that show their status in a way of their own.</summary>
public enum BehaviorType
{
    None,
    PlayTroop,
    Monster,
    Scout,
    BuildingFight,
    PlayRallyBehavior,
    TransportBehavior,
    GuardianBehavior,
}
