namespace Tables;

/// <summary>Attack, defence and hit points of a monster troop group by arm type and number.</summary>
[TwoKeys]
public class WorldMonsterTroopsAttrDefine
{
    [Refers<WorldMonsterTroopsDefine>(nameof(WorldMonsterTroopsDefine.troopsId))]
    public int group;
    [Refers<TroopDefine>]
    public int armType;
    public int armNum;
    public int attack;
    public int defence;
    public int hp;
}
