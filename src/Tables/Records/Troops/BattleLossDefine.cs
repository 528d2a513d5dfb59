namespace Tables;

/// <summary>Serious-injury and death proportions per entity type, in the field and as city reinforcement.</summary>
public class BattleLossDefine
{
    [Member("EntityType")]
    public int ID;
    [Member("EntityType")]
    public int entity_type;
    public int seriousInjuryProportion;
    public int deathProportion;
    public int cityReinforceSeriousInjuryProportion;
    public int cityReinforceDeathProportion;
}
