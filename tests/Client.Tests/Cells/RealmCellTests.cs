/*
 * Checks cells for player heads, armies, guild flags, attribute lists and spent action points.
 * Each test fills one cell with a series of values, or sends changes of an attribute, and compares
 * the sprites, texts and tips that result. Several of the series depend on their order, because a
 * later value must either replace or keep what an earlier one left.
 */
using Engine.UI;
using Protomsg;

namespace Client.Tests;

public class RealmCellTests : CellTest
{
    [Fact]
    public void A_head_text_names_rows_or_a_sprite()
    {
        // The steps run in order on one head. The text holds portrait and frame, parted by a bar.
        // An empty text changes nothing, and a sprite name replaces the portrait but keeps the
        // frame. A frame that is no number falls back to the plain one, and a missing portrait to
        // the empty head.
        var head = Make<UI_Model_PlayerHead_SubView>("UI_Model_PlayerHead");
        (string Text, string Portrait, string Frame)[] steps =
        [
            ("2|104", "head_samira", "frame_gold"), ("", "head_samira", "frame_gold"),
                ("player_head[head_ilwen]", "head_ilwen", "frame_gold"),
            ("1|x", "head_edric", "img_player_frame"), ("|104", "img_player_head_empty", "frame_gold"),
        ];
        foreach (var (text, portrait, frame) in steps)
        {
            head.LoadPlayerIcon2(text);
            Assert.Equal($"player_head[{portrait}]", head.m_UI_Model_PlayerHead_PolygonImage.assetName);
            Assert.Equal($"player_head[{frame}]", head.m_img_circle_PolygonImage.assetName);
        }

        head.LoadHeadCountry(201, "7");
        Assert.Equal("player_head[head_samira]", head.m_UI_Model_PlayerHead_PolygonImage.assetName);
        head.LoadHeadCountry(1, "");
        Assert.Equal("player_head[head_edric]", head.m_UI_Model_PlayerHead_PolygonImage.assetName);
    }

    [Fact]
    public void The_head_of_the_wounded_loses_its_tip_when_it_shows_soldiers()
    {
        var grid = Make<UI_Item_ArmyShowLayOut_SubView>("UI_Item_ArmyShowLayOut");
        var first = grid.m_UI_Item_SoldierHead.m_btn_head_GameButton;

        grid.SetInfo(new() { soldierInfo = [new(10101, 1_234_567, 1), new(10201, 20, 1)], woundNum = 500 });
        Assert.Equal("1,234,567\n20\n500", Driver.TextOf("UI_Item_ArmyShowLayOut"));

        // Without soldiers the wounded move up into the first head, which then opens their tip.
        grid.SetInfo(new() { woundNum = 3 });
        Step();
        Assert.Equal(Text(192034), TipOf(first));

        // The same head shows soldiers again, so a tap on it must no longer open the tip of the
        // wounded.
        grid.SetInfo(new() { soldierInfo = [new(10201, 20, 1)] });
        Driver.Tap("btn_head");
        Driver.Pause(0.3);
        Assert.Equal(("20", false), (Driver.TextOf("UI_Item_ArmyShowLayOut"), UI.s_helpTip.IsOpen));
    }

    [Fact]
    public void A_flag_draws_the_signs_that_exist()
    {
        var flag = Make<UI_Model_GuildFlag_SubView>("UI_Model_GuildFlag");

        // Four signs are packed into one number, the highest byte first: 0x08, 0x0D, 0x1C and 0x04
        // are 8, 13, 28 and 4.
        flag.setData(0x08_0D_1C_04u);
        // Here the third byte is 0x21, which is 33. The signs are taken over, but the images keep
        // what the first call drew.
        flag.setData(0x00_00_21_00u);
        // Three entries instead of four: the signs stay as they were.
        flag.setData(new List<int> { 1, 2, 3 });

        Assert.Equal([0, 0, 33, 0], flag.GetSigns());
        Assert.Equal(("alliance_flag[cloth_5]", AllianceSigns.ColorOf(13)),
            (flag.m_img_flag_PolygonImage.assetName, flag.m_img_flag_PolygonImage.Color));
        Assert.Equal("alliance_flag[charge_10]", flag.m_img_flagBigIcon_PolygonImage.assetName);
    }

    [Fact]
    public void An_attribute_list_is_as_high_as_its_lines()
    {
        var list = Make<UI_Model_AttrList_SubView>("UI_Model_AttrList");
        // The three lines cover the forms of the text: a percentage with an addition, one whose
        // addition is empty and therefore left out, and plain numbers.
        list.AddAttr(300005, "5", "2", p: true);
        list.AddAttr(300005, "5", "", p: true);
        list.AddAttr(300005, "100", "50");

        list.RefreshUI();
        Driver.Pause(0.3);

        var rows = list.m_sv_list_view_ListView.itemList.Select(item => item.go!.ViewAs<UI_Model_AttrItemView>());
        Assert.Equal(140, list.m_root_RectTransform.Height);
        Assert.Equal([(Text(300103, 5, 2), true), ("5%", true), (Text(300104, 100, 50), false)],
            rows.Select(row => (row.m_lbl_crrVaule_LanguageText.text, IsOn(row.m_pl_line_PolygonImage))));
    }

    [Fact]
    public void Spent_action_points_float_away_one_after_another()
    {
        var points = Player.ActionPower;
        // The first change spends 5 and the second another 10, as it goes from 5 below the start
        // to 15 below. The last one gives points back and must show nothing.
        Change(Attribute(PlayerAttributeType.KPlayerAttrAp, points - 5));
        Change(Attribute(PlayerAttributeType.KPlayerAttrAp, points - 15));
        Change(Attribute(PlayerAttributeType.KPlayerAttrAp, points));

        var shown = new List<string?>();
        for (var second = 0; second < 3; second++)
        {
            // Looks in the middle of each second, when a number is well in view, and not at the
            // moment when one follows another.
            Driver.Pause(0.5);
            shown.Add(LoosePath.Find("UI_Item_Physical/lbl_languageText")?.Get<Text>()!.text);
            Driver.Pause(0.5);
        }

        Assert.Equal(["5", "10", null], shown);
    }
}
