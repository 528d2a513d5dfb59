/*
 * Puts small cost, reward and function groups on the screen and checks what they show, what they
 * return and which window a tap asks for. Nest builds the group, a call fills it with amounts or a
 * reward, and Tap presses one of its widgets. Requests caused by a tap land in Requested of the
 * base class, where the tests read the window and its data. A proxy that a group reads has to be
 * registered before the call that needs it.
 */
using Protomsg;
using Tables;

namespace Client.Tests;

public class CostGroupTests : GroupTest
{
    [Fact]
    public void A_cost_row_shows_what_is_short_and_a_tap_asks_for_it()
    {
        var player = new PlayerProxy() { Food = 99, Wood = 99, Stone = 99 };
        Facade.RegisterProxy(player);
        Facade.RegisterProxy(new CurrencyProxy());
        Facade.RegisterProxy(new BagProxy());
        var row = Nest<UI_Model_ResCost_SubView>();
        var wood = row.m_UI_Model_ArmyTrainRes_2.m_lbl_resCost_num_LanguageText;
        // Read before the first update, which turns this label red; it is compared again once
        // there is enough wood.
        var normal = wood.Color;

        // Costs of 0 and -1 hide their slots, while 100 and 99 show theirs. Wood at 100 against 99
        // held is one short, so the row returns false.
        Assert.False(row.UpdateResCost(0, 100, 99, -1));
        Assert.Equal([false, true, true, false, false], ShownSlots(row));
        Assert.Equal(Color.Red, wood.Color);

        // The amount does not fit in 32 bits, and holding exactly the cost counts as enough.
        player.Wood = 5_000_000_000;
        Assert.True(row.UpdateResCost(7, 5_000_000_000, 0, 0));
        Assert.Equal(normal, wood.Color);

        Tap(wood);
        Assert.Equal(UI.s_AddRes, Assert.Single(Requested).Window);
        // The request carries the full cost of the tapped resource alone: the 7 food of the same
        // row goes out as 0.
        Assert.Equal([0, 5_000_000_000, 0, 0], (long[])Requested[0].Data!);
    }

    [Fact]
    public void An_alliance_cost_counts_what_its_store_lacks_as_nothing()
    {
        var row = Nest<UI_Model_ResCost_SubView>();
        // The zero amount, the missing one and the word give no slot, so two of the five show.
        var study = new AllianceStudyDefine { needRSS = ["12*500", "13*0", "8*20", "11", "14*many"] };

        var store = new Dictionary<GuildCurrencyType, GuildResourceInfo> { [GuildCurrencyType.KGuildCurrencyTypeFood] = new() { Value = 500 } };

        Assert.False(row.UpdateGuildResCost(study, store));

        Assert.Equal([true, false, false, false, true], ShownSlots(row));
        Assert.Equal(Color.Parse("#383838"), row.m_UI_Model_ArmyTrainRes_1.m_lbl_resCost_num_LanguageText.Color);
        Assert.Equal(Color.Red, row.m_UI_Model_ArmyTrainRes_5.m_lbl_resCost_num_LanguageText.Color);
    }

    [Fact]
    public void A_model_without_its_widgets_refuses()
    {
        Assert.False(new ResCostModel().UpdateResCost(0, 0, 0, 0));
        Assert.Contains(Logged, line => line.Contains("请先设置Transform"));
    }

    [Theory]
    [InlineData(0, -1, "-")]
    [InlineData(1500, -1, "-1.5K")]
    [InlineData(1500, 1, "1.5K")]
    public void A_signed_amount(long amount, int sign, string shown)
    {
        var line = Nest<UI_Model_ResourcesConsume_SubView>();
        line.SetRes(amount, sign);
        Assert.Equal(shown, line.m_lbl_languageText_LanguageText.text);
    }

    [Fact]
    public void A_reused_reward_explains_only_its_latest_content_and_a_currency_none()
    {
        var troop = CoreUtils.dataService.QueryRecords<TroopDefine>()[0];
        var line = Nest<UI_Model_ResourcesConsumeInCQ_SubView>();
        line.SetResourcesConsumeReward(new() { RewardType = (int)EnumRewardType.Item, ItemData = new() { l_nameID = ["1900002"] } });
        line.SetResourcesConsumeReward(new() { RewardType = (int)EnumRewardType.Currency, CurrencyData = new() });
        // The currency reward has to drop the tap action that the item reward set, or this tap
        // would ask for a tip.
        Tap(line.m_btn_btn_GameButton);
        Assert.Empty(Requested);

        line.SetResourcesConsumeReward(new() { RewardType = (int)EnumRewardType.Soldier, SoldierData = new() { ID = troop.id } });
        Tap(line.m_btn_btn_GameButton);

        Assert.Equal(LanguageUtils.getText(troop.name), ((HelpTipData)Assert.Single(Requested).Data!).tipStr);
    }

    [Theory]
    [InlineData(GuildPosition.KGuildPositionLeader, MapMarkerOperationType.Add_Or_Edit_Person)]
    [InlineData(GuildPosition.KGuildPositionViceMaster, MapMarkerOperationType.Add_Or_Edit_Guild)]
    public void The_function_bar_marks_a_place_by_rank_and_in_client_units(GuildPosition rank, MapMarkerOperationType expected)
    {
        var bar = Nest<UI_Common_PopFun_SubView>();
        bar.m_root_RectTransform.AnchoredPosition = new Vector2(-300);
        bar.InitSubView(new Vector2(1, 1));
        Facade.RegisterProxy(new PlayerProxy());
        Facade.RegisterProxy(new MapMarkerProxy());
        var alliance = new AllianceProxy();
        Facade.RegisterProxy(alliance);
        alliance.UpdateGuildMembers(new() { Members = { new GuildMemberData { Position = rank } } });
        bar.InitSubView(new MapObjectInfoEntity { objectPos = new() { x = 12_000, y = 6_500 } });

        Tap(Assert.Single([bar.m_btn_collect_GameButton, bar.m_btn_sign_GameButton], IsShown));

        var marker = (MapMarkerOperationData)Assert.Single(Requested).Data!;
        // Map positions of 12000 and 6500 reach the marker divided by 1000.
        Assert.Equal((expected, 12f, 6.5f, false), (marker.type, marker.x, marker.y, marker.isTerrainSpace));
    }

    /// <summary>
    /// Takes the children of the row in order as slots 1 to 5 and reads their own flag, whatever
    /// their parents' state.
    /// </summary>
    private static IEnumerable<bool> ShownSlots(UI_Model_ResCost_SubView row) =>
        row.gameObject.ChildSpan.ToArray().Select(slot => slot.Active);
}
