/*
 * Hands a player a fixed stock of smithing goods by command, walking the item table and granting
 * an amount by each item's group and level.
 */
namespace Server;

/// <summary>The smithy's orders reach no server, so its goods come by command alone.</summary>
internal static class Armoury
{
    private const int EquipmentTab = 4, Material = 1, Piece = 2, Drawing = 3, Fragment = 4;

    [Gm("armoury", "gives a smith's stock: the plainer materials, drawings and pieces of equipment, and fragments of the best drawings")]
    public static void GiveByCommand(Turn turn, Player player, GmWords words)
    {
        foreach (var item in turn.Tables.All<ItemDefine>().Where(item => item.tab == EquipmentTab))
        {
            // Fragments vary with the item's id: id 13 leaves 5 when divided by 8, which gives 6 +
            // 5 * 4 = 26.
            turn.Grant(player, Goods.Item(item.item_id, (item.typeGroup, item.level) switch
            {
                (Material, 1) => 120,
                (Material, 2) => 30,
                (Material, 3) => 8,
                (Material, 4) => 2,
                (Piece or Drawing, <= 4) => 1,
                (Fragment, 5) => 6 + (item.item_id % 8 * 4),
                _ => 0,
            }));
        }
    }
}
