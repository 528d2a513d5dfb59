namespace Client;

/// <summary>What a ring lies around. Ground, cities and resource points have rings of one size.</summary>
public enum SelectEffectObjectType
{
    Terrian,
    City,
    SelfTroop,
    Monster,
    Resource,
    OtherPlayerTroop,
    Rune,
    AllianceBuilding,
    CheckPoint,
    BarbarianCitadel,
    OtherCity,
    Cave,
    Village,
}
