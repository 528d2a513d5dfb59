using SprotoType;

namespace Client;

/// <summary>An enemy of the level, where it stands in the world and which way it faces.</summary>
public sealed class ExpeditionMosnterTroopData
{
    public int Index;
    public required WorldBarbarianDefine MonsterCfg;
    public required WorldMonsterTroopsDefine TroopsCfg;
    public Dictionary<long, SoldierInfo> Soldiers = [];
    public Vector2 BornPosisiton;
    public Vector2 Forward;
}
