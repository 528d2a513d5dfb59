namespace Client;

/// <summary>Asks the expedition's map for the line from one of the player's troops to an enemy.</summary>
public sealed class SelectEnemyToMarchPreviewParam
{
    public long PlayerTroopObjectId;
    public long EnemyTroopObjectId;
}
