/*
 * Checks how the smithy's windows react to changes in the bag and to the argument they are opened
 * with, reading the result from their labels and from the notifications heard.
 */
namespace Client.Tests;

/// <summary>What the smithy's windows do with news that only a server with a smithy would send.</summary>
public sealed class SmithyWindowTests : ItemWindowTest
{
    private const int Sword = 402001000, Fragment = 404003004, MixDrawings = 1052;

    [Fact]
    public void Only_the_last_piece_of_its_kind_shows_what_dismantling_gave()
    {
        Hold(Sword, 2);
        UI.s_Equip.Show(2);
        Driver.Expect("UI_Item_EquipAtt", "Militia Sword");
        var rewards = Listen(CmdConstant.RewardGet);

        // One sword remains, so the dismantling is not yet told. Only the step to zero sends a
        // reward, holding two groups.
        Hold(Sword, 1);
        Assert.Empty(rewards);

        Hold(Sword, 0);
        Assert.Equal(2, Assert.Single(rewards).BodyAs<RewardGetData>().rewardGroupDataList!.Count);
        Driver.Expect("UI_Win_Equip/lbl_empty", "no equipment");
    }

    [Fact]
    public void The_forge_can_be_reached_from_a_window_that_opened_on_dismantling()
    {
        UI.s_Equip.Show(2);
        Driver.Expect("lbl_listType", "All equipment");

        Driver.Tap("ck_make");

        Driver.Expect("lbl_listType", "Can be forged");
    }

    [Fact]
    public void A_jump_brings_its_fragment_into_view_and_selects_it()
    {
        // Holding one of every drawing and whatever is ordered after it makes the list long, so
        // the jump has to scroll to the fragment.
        foreach (var drawing in Shortcuts.Data.All<EquipMaterialDefine>().Where(row => row.order >= (int)MaterialType.Drawing))
            Hold(drawing.itemID, 1);

        UI.s_Material.Show(new FunctionJumpData(Shortcuts.Data.Get<OpenUiDefine>(MixDrawings), Fragment));

        Driver.Expect("lbl_product", "Blueprint: Emberforged Greaves");
        Driver.Expect("sv_mix", "Fragment: Emberforged Greaves");
    }
}
