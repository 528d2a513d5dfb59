/*
 * Puts the bag and the smithy's bubble into states that need special set-up, partly with commands
 * to the local server and partly by writing into the player's role info, and then follows the
 * taps.
 */
using SprotoType;

namespace Client.Tests;

/// <summary>What no player can bring about: the guide's way into the bag, and a smithy with a queue.</summary>
public class BagWindowTests : PlayerTest
{
    [Fact]
    public void The_bag_opens_at_the_row_of_a_wanted_item()
    {
        const int HealingSpeedUp = 5;
        // One of each speed-up fills enough rows that the wanted one is reached only by scrolling,
        // which the content's position proves below.
        Gm([.. Data.All<ItemDefine>().Where(item => item.tab == (int)BagItemType.Speedup).Select(item => $"give {item.item_id} 1")]);

        UI.s_bagInfo.Show(new BagParam { PageType = (int)BagItemType.Speedup, SubType = HealingSpeedUp, IsFindItem = true });

        Driver.Expect("lbl_item_name", "1-Minute Healing Speed-up");
        Driver.Tap("UI_Win_Bag/img_select/^btn_animButton");
        Assert.True(
            ((BagView)UI.s_bagInfo.View!).m_pl_mes.m_sv_list_view_ListView.Get<Engine.UI.ScrollRect>()!.Content!.AnchoredPosition.Y > 0);
    }

    [Fact]
    public void The_smithys_bubble_hands_out_what_is_finished_and_else_leads_to_the_materials()
    {
        Gm("build 31");
        Driver.WaitFor("UI_Pop_IconOnEquip/btn_click1");

        // The role info is set first, because the queue is then attached to it.
        Player.UpdateRoleInfo(new RoleInfo { rid = Player.Rid, name = Player.PlayerName, createTime = ServerNow }, null);
        Player.CurrentRoleInfo.materialQueue = new QueueInfo { completeItems = [new() { itemId = 401000101, itemNum = 1 }] };
        Send(CmdConstant.EquipMaterialProductionInfoChange);
        Driver.Tap("UI_Pop_IconOnEquip/btn_get");
        Driver.WaitFor("TipLayer/UI_Item_Bag");

        // An empty queue has nothing to hand out, so the bubble must now open the materials.
        Player.CurrentRoleInfo.materialQueue = new QueueInfo();
        Gm("give 101030001 1");
        Driver.Tap("UI_Pop_IconOnEquip/btn_click1");
        Driver.WaitFor(UI.s_Material.assetName);
    }
}
