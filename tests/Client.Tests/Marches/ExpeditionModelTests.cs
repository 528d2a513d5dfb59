/*
 * Checks how the expedition model turns level and battle definitions into enemies, player troops
 * and places in the world. InitData has to come first, since the queries answer from what it set
 * up, and the map range set in the constructor shifts the places.
 */
using SprotoType;

namespace Client.Tests;

public class ExpeditionModelTests : MarchTest
{
    private const long HistorySoldiersTag = 98;

    /// <summary>
    /// The second monster has an unknown id and no place, and is left out; the third still keeps
    /// index 3, so the index is that of the slot.
    /// </summary>
    private static readonly ExpeditionBattleDefine s_battle = new()
    {
        monster1ID = 1001,
        monster1BornInfo = [10, 20, 90],
        monster2ID = 999_999,
        monster3ID = 1003,
        monster3BornInfo = [30, 40, 0],
        bossID = 1002,
        bossBornInfo = [5, 5, 0],
        playerBornInfo2 = [3, 4, 180],
    };

    /// <summary>
    /// The start of the range is added to local places: a Y of 20 becomes 21620.
    /// </summary>
    public ExpeditionModelTests() => Expedition.SetMapRange(0, 7199, 21600, 28799);

    private static ExpeditionProxy Expedition => Shortcuts.Proxy<ExpeditionProxy>();

    [Theory]
    [InlineData(ExpeditionLevelType.Normal, "1 1001 21620 75, 3 1003 21640 480")]
    [InlineData(ExpeditionLevelType.Boss, "1 1002 21605 240")]
    [InlineData(ExpeditionLevelType.Rally, "")]
    public void The_kind_of_level_chooses_its_enemies(ExpeditionLevelType type, string enemies)
    {
        Expedition.InitData(new ExpeditionDefine { type = (int)type }, s_battle);

        Assert.Equal(enemies, string.Join(", ", Expedition.GetAllMonsterTroopData().Select(
            enemy => $"{enemy.Index} {enemy.MonsterCfg.id} {enemy.BornPosisiton.Y} {enemy.Soldiers.Values.Sum(kind => kind.num)}")));
    }

    [Fact]
    public void What_one_troop_has_is_offered_to_no_other()
    {
        var owned = new SoldierInfo { id = 10101, num = 100 };
        var role = new RoleInfo { rid = Player.Rid, name = "Aldric", createTime = 1, historySoldiers = new() { [10101] = owned } };
        Player.SetCrrRoleID(role.rid);
        Player.UpdateRoleInfo(role, [HistorySoldiersTag]);
        Expedition.InitData(new ExpeditionDefine { type = 1 }, s_battle);

        Expedition.AddPlayerTroop(2, 0, Hero, new() { [10101] = new SoldierInfo { id = 10101, num = 60 } });

        // Troop 2 holds 60 of the 100, so troop 1 is offered 40, while troop 2 is offered its own
        // 60 again and sees 100. The hero follows the same rule.
        Assert.Equal((40, 100), (Expedition.GetAvailableSoldiers(1)[0].Number, Expedition.GetAvailableSoldiers(2)[0].Number));
        Assert.Equal((0, 1), (Expedition.GetAvailableHeros(1).Count, Expedition.GetAvailableHeros(2).Count));
        Assert.Equal(new Vector2(3, 21604), Expedition.GetPlayerTroopData(2)!.BornPosisiton);
        // The angle of 180 in playerBornInfo2 points to -X.
        Assert.Equal(-1, Expedition.GetPlayerTroopData(2)!.Forward.X);
    }

    [Fact]
    public void An_army_without_a_record_is_an_enemy_with_its_own_counts_and_a_place_in_the_world()
    {
        var army = new ExpeditionArmyData(1) { MonsterRadius = 2, Pos = new Vector2(3, 4), troopNums = 75 };

        Assert.Equal((true, 2, 75, new Vector2(3, 21604)), (army.IsEnemy, army.armyRadius, army.troopNums, army.GetMovePos()));
    }
}
