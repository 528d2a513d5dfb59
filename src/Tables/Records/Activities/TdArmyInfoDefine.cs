/*
 * Describes one tower-defence unit per row with its model, combat values and attack mode. Stages
 * list units in a pool, and a unit may name another row of this same table as its bullet.
 */
namespace Tables;

/// <summary>Tower-defence units.</summary>
public class TdArmyInfoDefine
{
    public int id;
    public int name;
    [Member("ETDArmyType")]
    public int armyType;
    public string icon = "";
    [Template]
    public string armsModel = "";
    public int seekRange;
    public int priorityType;
    public int cost;
    public List<int> formation = null!;
    public int cd;
    public int atk;
    public int hp;
    public int atkSpeed;
    public int atkDamageType;
    public int atkRange;
    public int moveSpeed;
    public int aoeRange;
    [Member("EAttackMode")]
    public int atkMode;
    [Refers<TdArmyInfoDefine>]
    public int bulletId;
}
