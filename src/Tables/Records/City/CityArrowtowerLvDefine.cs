/*
 * Holds the tower's values for each level as plain data, with troop_id tied to a TroopDefine row.
 */
namespace Tables;

/// <summary>Watch-tower values per tower level.</summary>
[Numbered]
public class CityArrowtowerLvDefine
{
    public int level;
    public int attack;
    public int troops;
    [Refers<TroopDefine>]
    public int troop_id;
    [Sprite]
    public string towerHead = "";
    public int Domineering;
}
