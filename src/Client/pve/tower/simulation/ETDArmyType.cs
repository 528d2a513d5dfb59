/*
 * Names the armyType numbers that TDUtils casts from the table, so their order matters: Bullet is
 * 4.
 */
namespace Client;

public enum ETDArmyType
{
    None,
    Hero,
    Soldier,
    ArrowTower,
    Bullet,
}
