namespace Tables;

/// <summary>Attack, defence and hit points of a monster troop group by arm type and number.</summary>
[TwoKeys]
public class WorldMonsterTroopsAttrDefine
{
    public int group;
    public int armType;
    public int armNum;
    public int attack;
    public int defence;
    public int hp;
}
