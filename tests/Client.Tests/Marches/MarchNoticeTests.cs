/*
 * Sends server notices to the client's handlers and checks what becomes of the marches, monsters,
 * mines and caravans they concern. Receive delivers a notice, Clock or Step lets time pass, and
 * the results are read from the entity data or from Shown, which records displayed states and loss
 * texts. Command, Round and AddCaravan build the longer messages. The later tests look at the
 * troop list, caravan indexes and the state cleared on a reconnect.
 */
using Protomsg;
using static Protomsg.EntityPropertyType;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client.Tests;

public class MarchNoticeTests : MarchTest
{
    [Fact]
    public void A_march_walks_its_path_from_the_moment_it_arrives_and_stops_where_it_is_told()
    {
        var army = AddMarch(1);
        Command(army, KMarchCommandStatusMoving, KMarchCommandTargetBattle);
        // The doubled first point is dropped, leaving three. The legs of 30 and 40 at 20 a second
        // take 3.5 seconds, which comes out as 4000 ms.
        Receive(new MsgGS2CLEntityMovePathNotice
        {
            EntityId = Own + 1, Speed = 20_000, Radius = 1500, Paths = { At(100, 100), At(100, 100), At(130, 100), At(130, 140) },
        });

        Assert.Equal((3, 4000, 1.5f), (army.movePath.Count, army.arrivalMillTime - army.startMillTime, army.armyRadius));
        Assert.Equal((Own + 1, ArmyStatus.ATTACK_MARCH), Shown.States[^1]);
        // The last leg runs along the second axis, so the whole radius of 1.5 lies there.
        Assert.Equal(new Vector2(0, 1.5f), TroopHelp.GetLineDestOffset(army));
        Clock.Run(2);
        // Two seconds at 20 a second are 40 units: 30 along the first leg and 10 up the second, to
        // (130, 110).
        Assert.InRange(Vector2.Distance(new Vector2(130, 110), army.GetMovePos()), 0, 0.5);

        // Differs by one unit from where the march had walked to, which shows that the server's
        // position replaces the computed one.
        Receive(new MsgGS2CLEntityStopMoveNotice { EntityId = Own + 1, Pos = At(130, 111) });
        Command(army, KMarchCommandStatusStation, KMarchCommandTargetStation);
        Assert.Equal(new Vector2(130, 111), army.GetMovePos());
        Assert.Equal((Own + 1, ArmyStatus.STATIONING), Shown.States[^1]);
    }

    [Fact]
    public void Only_a_refused_march_takes_a_target_that_is_gone_off_the_map()
    {
        const int Gone = (int)ErrorCode.KEcmapNotFoundEntity;
        AddMonster();
        // A reply carries no target id, so the last march target tells which entity a refusal is
        // about.
        Marches.LastMarchTargetId = Target;

        // The same error code in a scout's reply must leave the target alone, as it does not
        // concern the march.
        Receive(new MsgGS2CLScoutReply { ErrorCode = Gone });
        Assert.NotNull(TroopHelp.GetLandObjData(Target));

        Receive(new MsgGS2CLCreateMarchReply { ErrorCode = Gone });
        Assert.Null(TroopHelp.GetLandObjData(Target));
    }

    [Fact]
    public void Several_attackers_are_marked_and_those_of_the_last_strike_are_not()
    {
        var (first, second, enemy) = (AddMarch(1), AddMarch(2), AddForeignMarch());
        var redrawn = Listen(CmdConstant.UpdateTroopHudFightUIColor);

        // EntityId is the one being struck, and RptAtkId lists its attackers. Two of them are
        // enough for the mark.
        Receive(new MsgGS2CLEntityMultiStrikeNotice { EntityId = Target, AtkTargetId = Own + 2, RptAtkId = { Own + 1, Own + 2 } });
        Assert.Equal((true, true, 2, Own + 2), (first.isFightMove, second.isFightMove, enemy.multiStrike, enemy.AttackId));
        Assert.Equal(Target, Assert.Single(redrawn).Body);

        Receive(new MsgGS2CLEntityMultiStrikeNotice { EntityId = Target, AtkTargetId = Own + 1, RptAtkId = { Own + 1 } });
        // Own + 1 is still attacking but is no longer marked, because a lone attacker makes no
        // multiple strike.
        Assert.Equal((false, false, 1), (first.isFightMove, second.isFightMove, enemy.multiStrike));
    }

    [Fact]
    public void Rounds_thin_out_both_sides_and_their_plain_losses_are_shown_together()
    {
        var (army, monster) = (AddMarch(1), AddMonster());

        // The two rounds with skill 1 add up to -5 and -60. The losses of skill 10011 are left out
        // of these texts, although its remaining troops still count.
        Receive(Round(skill: 1, ownLoss: -5, enemyLoss: -50));
        Receive(Round(skill: 1, ownLoss: 0, enemyLoss: -10));
        Receive(Round(skill: 10011, ownLoss: -7, enemyLoss: -7));
        Clock.Run(2.5);

        Assert.Equal([(Own + 1, -5), (Target, -60)], Shown.Texts);
        // Strength comes from the remaining troops in the round, 400 + 88, not from subtracting
        // losses; three rounds therefore still leave 488.
        Assert.Equal((488, 488, 300), (army.soldiers[Infantry], army.armyCount, army.anger));
        Assert.Contains("488", army.des);
        Assert.Equal(8, monster.armyCount);
    }

    [Fact]
    public void A_monster_that_a_march_beats_backs_away_to_a_fanfare()
    {
        AddMarch(1);
        var monster = AddMonster();
        // The retreat starts from where the model stands, so it needs a position first. The path
        // then leads 4 units away, from 140 to 136.
        monster.gameobject = new SceneObject("monster") { Position = new Vector3(130, 0, 140) };
        var round = Round(skill: 1, ownLoss: 0, enemyLoss: -75);
        round.SkillResults[0].SkillImpacts[0].TarDead = true;

        Receive(round);

        Assert.Equal([new Vector2(130, 140), new Vector2(130, 136)], monster.movePath);
        Assert.Equal((Target, ArmyStatus.MONSTER_FAILED | ArmyStatus.SPACE_MARCH), Shown.States[^1]);
        // The fanfare is audible only once a step has run after the notice.
        Step();
        Assert.Contains("victory", Audio.Audible);
    }

    [Fact]
    public void A_monster_shows_its_drops_row_by_row()
    {
        AddMonster();

        var drops = Shortcuts.Proxy<MonsterProxy>().GetMonsterDataUIData(Target)!;

        // Without entries the two comparisons below would hold for empty lists and prove nothing.
        Assert.NotEmpty(drops.num);
        // The lists run in parallel: a row has an item definition exactly when its type is Item,
        // and a currency definition exactly when it has no item.
        Assert.Equal(drops.type.Select(type => type == MonsterDataUIData.ItemType.Item), drops.itemDefine.Select(item => item != null));
        Assert.Equal(drops.itemDefine.Select(item => item == null), drops.currencyDefine.Select(currency => currency != null));
    }

    [Fact]
    public void A_gatherer_fills_up_with_time_and_knows_its_way()
    {
        var army = AddMarch(1, soldiers: 100);
        // Read as an hourly rate, 18000 is 5 a second, so the 60 seconds already worked give the
        // 300 expected below.
        var work = new CollectData { MarchEntityId = Own + 1, Speed = 18000, StartTime = Shortcuts.ServerNow - 60 };
        var mine = AddTarget(EntityType.KEntityTypeCollect, 10001, Part(KEntityPropertyTypeCollect, work));
        var figures = new TroopDataObject();
        figures.Init(Own + 1);

        // 50 units less both radii, at 2 a second.
        Assert.Equal(23, figures.GetMarchTime(mine, new Vector2(130_000, 140_000)));

        // The army must know its mine and be in the collecting state before the load is
        // calculated.
        army.collectEntityId = Target;
        Command(army, KMarchCommandStatusCollect, KMarchCommandTargetCollect);
        figures.CalCollectData();
        Assert.Equal(300, figures.GetCollectWeight());
        Assert.InRange(figures.GetTotalWeight(), 800, 900);
    }

    [Fact]
    public void The_list_shows_the_latest_march_first_and_caravans_last()
    {
        // Added before the marches, so its place at the end cannot come from the order of arrival.
        AddCaravan(1);
        AddMarch(1, soldiers: 10);
        AddMarch(2, soldiers: 20);
        var list = new TroopMainCreate();

        list.Init();

        var entries = Enumerable.Range(0, list.GetDataCount()).Select(list.GetData);
        Assert.Equal([(Own + 2, 20), (Own + 1, 10), (Own + 101, 0)], entries.Select(entry => (entry!.objectId, entry.soldiersNum)));
    }

    [Fact]
    public void The_index_of_a_caravan_is_free_again_when_it_is_home()
    {
        var caravans = Shortcuts.Proxy<TransportProxy>();
        // Index 3 is left out on purpose: the lowest gap has to be found, not the number after the
        // highest. Once caravan 2 is gone, 2 is the lowest.
        foreach (var index in new[] { 1, 2, 4 })
            AddCaravan(index);
        Assert.Equal(3, caravans.CreateNewIndex());

        Receive(new MsgGS2CLRemovePlayerEntityNotice { EntityIds = { Own + 102 } });

        Assert.Equal((2, 2), (caravans.CreateNewIndex(), Marches.GetAllTroopCount()));
    }

    [Fact]
    public void What_came_home_during_a_lost_link_takes_no_slot()
    {
        AddCaravan(1);
        Marches.DragTroopSendReenforce(Target, AddMarch(1), null, DragReenType.Troop);
        Marches.AddMultiSelectTroopId(Own + 1);

        // One reconnect has to clear the troops, the group selection and the pending
        // reinforcement, each of which was filled above.
        Send(CmdConstant.NetWorkReconnecting);

        Assert.Equal((0, 0, false), (Marches.GetAllTroopCount(), Marches.MultiSelectTroopList.Count, Marches.IsDragTroopReenforce));
    }

    /// <summary>
    /// Ids start from Own + 100 to keep clear of the marches at Own + index. The entity has to be
    /// received first, because AddTransport is given the object made from it.
    /// </summary>
    private static void AddCaravan(int index)
    {
        var caravan = Entity(
            Own + 100 + index, EntityType.KEntityTypeTransport, 0, At(90, 90), Owner(Player.Rid),
            Part(KEntityPropertyTypeTransport, new TransportData { TransportIndex = (uint)index }));
        Receive(new MsgGS2CLAddPlayerEntityNotice { SyncData = { caravan } });
        Shortcuts.Proxy<TransportProxy>().AddTransport(TroopHelp.GetTransportLandObjData(Own + 100 + index)!);
    }

    private static void Command(ArmyLandObjData army, MarchCommandStatus status, MarchCommandTarget target) =>
        Receive(new MsgGS2CLMarchCommandUpdateNotice
        {
            EntityId = (ulong)army.objectId, Command = new() { CommandStatus = status, TargetType = target, TargetId = Target },
        });

    /// <summary>
    /// One strike by march 1 on Target. The remaining troops are fixed whatever the losses, and the
    /// infantry comes in two entries so that they have to be added together.
    /// </summary>
    private static MsgGS2CLBattleRoundDataNotice Round(uint skill, int ownLoss, int enemyLoss) => new()
    {
        SkillResults =
        {
            new SkillResult
            {
                SrcEntityId = Own + 1,
                SkillId = skill,
                CounterattackTroopMod = ownLoss,
                RemainRage = 300,
                SrcRemainTroop = { Soldiers(Infantry, 400), Soldiers(Infantry, 88) },
                SkillImpacts =
                    { new SkillImpact { TarEntityId = Target, TarTroopMod = enemyLoss, TarRemainTroop = { Soldiers(20101, 8) } } },
            },
        },
    };
}
