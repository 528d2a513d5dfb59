/*
 * Gives the rally proxy entities and armies as the server would, and checks the rows, counts, news
 * texts and windows made from them. Rally and Army build the messages. Armies are filed under an
 * entity id: the rally's for an attack, but the target's for help to a defender, which is marked
 * with IsReinforce. Later updates are expected to change what is held without doubling or losing
 * armies.
 */
using Protomsg;
using static Client.ItemWarDetialData;
using static Protomsg.DisbandGuildMarchReason;
using static Protomsg.EntityType;

namespace Client.Tests;

public class RallyTests : AllianceTest
{
    /// <summary>
    /// Shared by all rallies built here, so helpers sent to this id belong to any defence among
    /// them. It is too large for 32 bits.
    /// </summary>
    private const long Target = 7_000_000_000;

    private static RallyTroopsProxy Rallies => Shortcuts.Proxy<RallyTroopsProxy>();

    [Fact]
    public void Armies_join_change_and_leave_without_being_doubled()
    {
        Rallies.UpdateRallyEntity(Rally(1, Ally), isAdd: true);
        Driver.Expect("img_bg/lbl_message", "Ann has started a rally against Bob of Elms!");

        Rallies.AddReinforceArmy(1, Army(11, Ally, 300, arrives: 50));
        Rallies.AddReinforceArmy(1, Army(12, Leader, 100, arrives: 20));
        Rallies.AddReinforceArmy(1, Army(12, Leader, 200, arrives: 20));
        // The total of 450 is 250 for army 11 and 200 for army 12. Adding 12 again replaced its
        // 100, and 12 stays although this update does not name it. Army 13 of player 9 brings
        // neither soldiers nor a row.
        Rallies.UpdateRallyReinforces(new() { EntityId = 1, Capacity = 1000, Reenforces = { Army(11, Ally, 250), Army(13, 9, 1) } });

        Assert.Equal(450, Rallies.GetRallyArmyCount(Ally));
        Assert.Equal([(SummaryRow, false), (OpenSlotRow, false), (ArmyRow, false), (ArmyRow, true)],
            Rallies.getItemWarDetialDataListType1(Ally, false).Select(row => (row.itemType, row.isCaptain)));

        Rallies.RemoveReinforceArmy(1, 12);
        Rallies.AddReinforceArmy(1, Army(14, Player.Rid, 1));

        // With an army of the player's own in the rally, the open slot is gone and the rally
        // counts as involving the player.
        Assert.Equal([SummaryRow, ArmyRow, ArmyRow], Rallies.getItemWarDetialDataListType1(Ally, false).Select(row => row.itemType));
        Assert.Equal((true, null), (Rallies.GetItemWarData(Ally)!.Involveme, Rallies.GetRallyDetailEntityByEntityID(12)));
    }

    [Fact]
    public void Attacks_are_listed_newest_first_and_defenders_gather_at_the_target()
    {
        // Attacks come by start time, 20 before 10, and the defence follows. The defence's time is
        // already up, so two rallies wait, the shorter for 1 second, while the red point counts
        // all three.
        Rallies.SetRallyEntities(
            [Rally(1, 8, isDefense: true, ends: 0), Rally(2, Ally, started: 10, ends: 90), Rally(3, Leader, started: 20, ends: 1)]);
        // The army stands at the target, not in a rally, so only the defence involves the player,
        // though both attacks name the same target.
        var defender = Army(11, Player.Rid, 5);
        defender.IsReinforce = true;
        Rallies.AddReinforceArmy(Target, defender);

        Assert.Equal([(Leader, false), (Ally, false), (8, true)],
            Rallies.GetItemWarDataList().Select(row => (row.rallyRid, row.Involveme)));
        Assert.Equal((2, 1, 3), (Rallies.GetRallyWaitCount(), Rallies.MinRallyWaitTime, Rallies.GetRallyRedPoint()));

        Rallies.RemoveRallyEntity(2, KDisbandGuildMarchReasonMoveBack);
        // One defence and one attack are left, which keeps the city's sign on; leaving the
        // alliance clears both list and sign.
        Assert.True(Rallies.ShowGuildCityHudState());

        Leave();
        Assert.Equal((0, false), (Rallies.GetItemWarDataList().Count, Rallies.ShowGuildCityHudState()));
    }

    [Fact]
    public void The_news_name_the_leader_of_an_attack_and_the_alliance_of_an_enemy()
    {
        (EntityType Target, bool IsDefense, string? Start, string? End)[] cases =
        [
            (KEntityTypeCastle, true, "Oaks has started a rally against Bob!", "The rally of Oaks has been called off."),
            (KEntityTypeGuildFlag, false, "Ann has started a rally against the Flag of Elms!", "The rally of Ann has been called off."),
            (KEntityTypeCollect, false, null, null),
        ];

        // A defence names the attacking alliance, Oaks, and the target without its alliance. An
        // attack names the leader, Ann, and the target's alliance; a flag goes by its kind instead
        // of the name Bob. Collecting gives no news, and the move-back reason gives no end text
        // for any case.
        Assert.All(cases, each =>
        {
            var rally = Rally(1, Ally, each.IsDefense);
            rally.TargetData.Type = each.Target;
            Assert.Equal((each.Start, each.End), (RallyNews.StartText(rally), RallyNews.EndText(KDisbandGuildMarchReasonNormal, rally)));
            Assert.Null(RallyNews.EndText(KDisbandGuildMarchReasonMoveBack, rally));
        });
    }

    [Fact]
    public void News_of_a_rally_stands_under_the_alliances_flag()
    {
        Alliance.GetGuild()!.GuildIcon = FlagIcon.Default;
        Rallies.UpdateRallyEntity(Rally(1, Ally), isAdd: true);

        Driver.Expect("img_bg/lbl_message", "Ann has started a rally against Bob of Elms!");
        var cloth = LoosePath.Find("img_bg/UI_Model_GuildFlag/img_flag")!.GetInChildren<PolygonImage>()!;
        // The second unpacked value of the icon is the one that colours the cloth.
        Assert.Equal(AllianceSigns.ColorOf(FlagIcon.Unpack(FlagIcon.Default)[1]), cloth.Color);
        Assert.Null(LoosePath.Find("img_bg/UI_Model_GuildFlag/img_flag_noali"));
    }

    [Fact]
    public void A_defence_offers_a_slot_until_the_player_has_sent_help_to_the_city()
    {
        Put(new CastleLandObjData { objectId = Target });
        var rally = Rally(1, Ally, isDefense: true);
        rally.ReenforceInfo = new() { Capacity = 1000 };
        Rallies.SetRallyEntities([rally]);
        Assert.Equal([OpenSlotRow], Rows());

        // 1000 soldiers use up the capacity of 1000, so the slot is shown as closed.
        Help(11, Leader, 1000);
        Assert.Equal([ClosedSlotRow, ArmyRow], Rows());

        Rallies.RemoveReinforceArmy(Target, 11);
        // There is room for 990 more, but the player's own army takes the slot row away, open or
        // closed.
        Help(12, Player.Rid, 10);
        Assert.Equal([ArmyRow], Rows());

        static IEnumerable<int> Rows() => Rallies.getItemWarDetialDataListType2(Ally, true).Select(row => row.itemType);

        static void Help(ulong id, long owner, uint soldiers)
        {
            var army = Army(id, owner, soldiers);
            army.IsReinforce = true;
            Rallies.AddReinforceArmy(Target, army);
        }
    }

    [Fact]
    public void The_details_follow_losses_and_wishes_and_keep_the_rows_unfolded()
    {
        var rally = Rally(1, Ally);
        rally.ReenforceInfo = new() { Capacity = 1000, Reenforces = { Army(11, Ally, 300) } };
        Rallies.UpdateRallyEntity(rally, isAdd: true);
        UI.s_warDetial.Show(Rallies.GetItemWarData(Ally));
        Driver.WaitFor("UI_Win_WarDetial/UI_Item_WarMember");
        // Unfolds the member's row. The detail line read from here on exists only while it is
        // unfolded, so finding it after each update also shows that the row was not folded again.
        Driver.Tap("UI_Win_WarDetial/UI_Item_WarMember/btn_Join");
        Driver.Expect("UI_Win_WarDetial/UI_Item_WarMenberDetial", "300");

        Rallies.UpdateRallyReinforces(new() { EntityId = 1, Capacity = 1000, Reenforces = { Army(11, Ally, 250) } });
        Driver.Expect("UI_Win_WarDetial/UI_Item_WarMenberDetial", "250");
        Driver.Expect("UI_Win_WarDetial/UI_Item_War/lbl_armyCount", "250/1,000");

        // A copy, so the change reaches the proxy only through the update and not through the
        // object it was given before.
        var news = rally.Clone();
        news.BaseData.ExpectationTypes.Add(EnumSoldierType.KSoldierTypeSiegeEngines);
        Rallies.UpdateRallyEntity(news, isAdd: false);
        Driver.WaitFor("UI_Win_WarDetial/UI_Item_War/img_troopfour");
        Driver.Expect("UI_Win_WarDetial/UI_Item_WarMenberDetial", "250");
    }

    /// <summary>
    /// The start is an absolute time, but the end is counted from now: ends: 0 is a rally whose
    /// time is up, and the default leaves 60 seconds.
    /// </summary>
    private static GuildMarchInfo Rally(ulong id, long leader, bool isDefense = false, long started = 0, long ends = 60) => new()
    {
        EntityId = id,
        PlayerId = (ulong)leader,
        PlayerName = "Ann",
        GuildName = "Oaks",
        IsDefense = isDefense,
        BaseData = new() { Status = GuildMarchStatus.KGuildMarchStatusBuildUp, StartMarchTime = started, EndMarchTime = (long)Now + ends },
        TargetData = new()
            { Type = KEntityTypeCastle, EntityId = Target, ConfigId = AllianceBuildingType.Flag, Name = "Bob", GuildName = "Elms" },
    };

    /// <summary>
    /// A single troop entry, so the army's size is just the number given. IsReinforce is not set;
    /// callers that help a defender set it themselves.
    /// </summary>
    private static ReenforceArmyData Army(ulong id, long owner, uint soldiers, long arrives = 0) => new()
    {
        EntityId = id,
        PlayerId = (ulong)owner,
        EstimateArrivedTime = arrives,
        Army = new() { CurrentTroops = { new Protomsg.TroopData { TroopId = 1, TroopUints = soldiers } } },
    };
}
