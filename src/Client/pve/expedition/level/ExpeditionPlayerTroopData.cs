using SprotoType;

namespace Client;

/// <summary>A troop that the player has composed for the level, where it stands in the world and which way it faces.</summary>
public sealed class ExpeditionPlayerTroopData
{
    public long Index;
    public int MainHeroId;
    public int DeputyHeroId;
    public Dictionary<long, SoldierInfo> Soldiers = [];
    public Vector2 BornPosisiton;
    public Vector2 Forward;
}
