/*
 * Checks how a march that leaves the city is composed and sent: from the target through MarchDraft
 * and MarchFigures to MarchDispatch and the create request. Compose builds that chain for a target
 * id, so the target has to exist before it is called. The tests then change the target, the action
 * points or the player's heroes, and look at Approve, at the draft or at the requests that Send
 * leaves behind.
 */
using Protomsg;
using static Protomsg.EntityPropertyType;
using static Protomsg.MarchCommandTarget;

namespace Client.Tests;

public class MarchDispatchTests : MarchTest
{
    /// <summary>
    /// Larger than 32 bits can hold, so an id cut short on its way into the command would show. No
    /// march entity with this id is added; only the mine's data names it.
    /// </summary>
    private const long Gatherer = 6_000_000_000;

    [Theory]
    [InlineData("ground", KMarchCommandTargetPosition, 0)]
    [InlineData("mine", KMarchCommandTargetCollect, Target)]
    [InlineData("held mine", KMarchCommandTargetBattle, Gatherer)]
    [InlineData("barbarians", KMarchCommandTargetBattle, Target)]
    [InlineData("fort", KMarchCommandTargetPosition, 0)]
    [InlineData("stranger", KMarchCommandTargetBattle, Target)]
    public void The_target_decides_the_command(string target, MarchCommandTarget type, long targetId)
    {
        var data = target switch
        {
            "mine" => AddTarget(EntityType.KEntityTypeCollect, 10001, Work(0)),
            "held mine" => AddTarget(EntityType.KEntityTypeCollect, 10001, Owner(Stranger), Work(Gatherer)),
            "barbarians" => AddMonster(),
            "fort" => AddTarget(EntityType.KEntityTypeBarbarianFort, 2001),
            "stranger" => AddForeignMarch(),
            _ => null,
        };
        // Open ground has no entity and is passed as target id 0.
        var dispatch = Compose(data?.objectId ?? 0);

        Assert.True(dispatch.Approve());
        dispatch.Send();

        var request = Assert.Single(Sent<MsgCL2GSCreateMarchRequest>());
        // A held mine turns into battle with the gathering march, not with the mine. The fort
        // becomes a position with id 0.
        Assert.Equal((type, targetId), (request.Command.TargetType, (long)request.Command.TargetId));
        Assert.Equal([Soldiers(Infantry, 480)], request.Army.CurrentTroops);
    }

    [Theory]
    [InlineData(0, KMarchCommandTargetCollect)]
    [InlineData(Gatherer, null)]
    public void A_new_march_does_not_turn_on_who_has_taken_the_mine_meanwhile(long before, MarchCommandTarget? order)
    {
        SyncData[] parts = before == 0 ? [Work(0)] : [Owner(Stranger), Work(before)];
        // Composed before the notice below arrives, so the dispatch has to hold on to what the
        // mine was at this moment.
        var dispatch = Compose(AddTarget(EntityType.KEntityTypeCollect, 10001, parts).objectId);
        SyncData[] taken = [Owner(Stranger), Work(Gatherer + 1)];
        Receive(new MsgGS2CLUpdateSyncEntitieNotice
        {
            SyncData = { Entity(Target, EntityType.KEntityTypeCollect, 10001, At(130, 140), taken) },
        });
        // Confirms that the current state now calls for an attack. A collect order sent afterwards
        // can therefore only come from the earlier choice.
        Assert.Equal(TroopAttackType.Attack, Marches.GetTroopAttackType(Target));

        dispatch.Send();

        // A mine that was free still gets its collect order. One that was held by another march
        // gets none, so the newcomer is not attacked in its place.
        Assert.Equal(order == null ? [] : [order.Value], Sent<MsgCL2GSCreateMarchRequest>().Select(sent => sent.Command.TargetType));
    }

    [Fact]
    public void Too_few_action_points_keep_the_window_open()
    {
        var dispatch = Compose(AddMonster().objectId);

        // The limit is inclusive, 39 being refused and 40 enough. The same dispatch is asked
        // twice, so Approve has to read the current points each time.
        Player.ActionPower = 39;
        Assert.False(dispatch.Approve());
        Player.ActionPower = 40;
        Assert.True(dispatch.Approve());
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1000, 1)]
    public void Nothing_is_sent_to_a_target_that_has_gone(int distance, int orders)
    {
        var dispatch = Compose(AddMonster().objectId);
        // The target goes after composing and before sending, so Send itself has to notice.
        // Distance 0 stops the order, 1000 does not.
        RemoveTarget(distance);

        dispatch.Send();

        Assert.Equal(orders, Sent<MsgCL2GSCreateMarchRequest>().Length);
    }

    [Fact]
    public void A_rally_that_takes_few_more_limits_the_march()
    {
        // The soldiers proposed by default would be 480, as the command test shows, so a total of
        // 50 can only come from the rally's limit.
        var draft = new MarchDraft(new OpenPanelData(Target, OpenPanelType.JoinRally) { rallyTroopNum = 50 });

        Assert.Equal(50, draft.Soldiers.Total);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void A_deputy_is_proposed_only_while_each_march_keeps_a_captain(int heroes, bool isProposed)
    {
        // Two marches need two captains. With two heroes none is left over and no deputy is
        // proposed; a third hero is spare and may be one.
        const int LevelWithTwoMarches = 4;
        var hall = new BuildingInfo
        {
            Id = 1, Type = (uint)EnumCityBuildingType.TownCenter, Level = LevelWithTwoMarches, Position = new(),
            Status = BuildingStatus.KBuildingStatusNormal,
        };
        Receive(new MsgGS2CLCityInfoReply { Map = new CityInfo { Buildings = { hall } } });
        Receive(new MsgGS2CLAllHeroNotice
        {
            Infos = { Enumerable.Range(Hero, heroes).Select(id => new HeroInfo { HeroId = (uint)id, HeroLv = 1, Star = 3 }) },
        });

        Assert.Equal(isProposed, new MarchDraft(new OpenPanelData(0, OpenPanelType.Common)).Deputy != null);
    }

    /// <summary>
    /// March id 0 stands for a mine in which nobody is working.
    /// </summary>
    private static SyncData Work(long march) =>
        Part(KEntityPropertyTypeCollect, new CollectData { RemainResourceCount = 12000, MarchEntityId = (ulong)march });

    private static MarchDispatch Compose(long target)
    {
        // Figures and dispatch share one draft, so both reckon with the same soldiers and target.
        var draft = new MarchDraft(new OpenPanelData(target, OpenPanelType.Common));
        return new MarchDispatch(draft, new MarchFigures(draft));
    }
}
