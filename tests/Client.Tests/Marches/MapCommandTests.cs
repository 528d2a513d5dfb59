/*
 * Checks what a tap, a drag or a chosen target on the map turns into: which hit is picked, which
 * march command goes to the server, and when no command goes out. The tests build entities with
 * the helpers of the base class, act on the real selection and order classes, then read the
 * requests recorded by Sent. For drops, Put creates the thing under the finger and returns its
 * MapHit, and Drop releases march 1 on it at a fixed point. The remaining tests cover orders
 * chosen before the target changed, action point costs, group selection, order lines and garrison
 * capacity.
 */
using Protomsg;
using static Protomsg.EntityType;
using static Protomsg.MarchCommandTarget;

namespace Client.Tests;

public class MapCommandTests : MarchTest
{
    private const int FogTile = 6;

    /// <summary>
    /// Drop lets go at (120, 120), so this tile has to be open before an order to that place can be
    /// expected. The fogged case closes the same tile again.
    /// </summary>
    public MapCommandTests() => FogOfWar.OpenFog(FogTile, FogTile);

    /// <summary>
    /// Takes a row whose scienceReq is 0, so that no research requirement enters into whether the
    /// mine can be worked.
    /// </summary>
    private static int FieldRow => Shortcuts.Data.All<ResourceGatherTypeDefine>().First(row => row.scienceReq == 0).id;

    [Fact]
    public void A_collider_tells_whose_model_it_is_until_the_model_is_given_back()
    {
        var (mine, model) = (AddTarget(KEntityTypeCollect, FieldRow), new SceneObject("model"));
        // The collider sits on a child of the model, so the lookup has to climb from the part that
        // was hit to the object an entity has claimed.
        var hit = new RayHit(new SceneObject("body", model).Add<BoxCollider>(), Vector3.Zero, 0);
        mine.gameobject = model;
        Assert.Equal(Target, Hit().Id);

        // The pool gives it to another before the first lets go.
        var march = AddMarch(1);
        march.gameobject = model;
        // The mine lets go after the march has claimed the same model. Clearing the old owner must
        // leave the newer claim in place, or the hit would lose the march.
        mine.gameobject = null;
        Assert.Equal(march.objectId, Hit().Id);

        model.Park(null);
        march.gameobject = null;
        model.Unpark();
        // A model without an owner gives id 0 but still does not count as ground, so callers
        // cannot take id 0 alone to mean open ground.
        Assert.Equal((0, false), (Hit().Id, Hit().IsGround));

        // A local function, so the owner is looked up afresh at each assertion and not fixed when
        // the ray hit was made.
        MapHit Hit() => MapHit.Of(hit);
    }

    [Fact]
    public void A_tap_takes_the_oldest_own_march_and_a_drag_the_enemy()
    {
        AddMarch(1);
        AddMarch(2);
        AddForeignMarch(Stranger);
        AddTarget(KEntityTypeCollect, FieldRow);
        // The order is deliberately unhelpful: an id with no entity comes first and march 1 last,
        // behind march 2. Picking by position in the ray would therefore give the wrong index.
        MapHit[] hits = [new MapHit(1), Mine, MarchHit(Own + 2), MarchHit(Stranger), MarchHit(Own + 1)];

        Assert.Equal(4, MapPicking.GetRaySelectIndex(hits, isDragMoveOn: false));
        Assert.Equal(3, MapPicking.GetRaySelectIndex(hits, isDragMoveOn: true));
        // With the stranger cut off, a drag prefers the mine at index 1 to the own march at index
        // 2.
        Assert.Equal(1, MapPicking.GetRaySelectIndex(hits[..3], isDragMoveOn: true));
        // Neither id belongs to an entity here, and the result falls back to the first hit.
        Assert.Equal(0, MapPicking.GetRaySelectIndex([hits[0], MarchHit(404)], isDragMoveOn: false));
    }

    [Theory]
    [InlineData("free mine", KMarchCommandTargetCollect, Target)]
    [InlineData("stranger's mine", KMarchCommandTargetBattle, Stranger)]
    [InlineData("own mine", KMarchCommandTargetPosition, 0)]
    [InlineData("stranger's march", KMarchCommandTargetBattle, Target)]
    [InlineData("own march", KMarchCommandTargetPosition, 0)]
    [InlineData("fort", KMarchCommandTargetPosition, Target)]
    [InlineData("ground", KMarchCommandTargetPosition, 0)]
    public void What_a_march_is_dropped_on_decides_its_order(string target, MarchCommandTarget order, long targetId)
    {
        AddMarch(1);
        // Takes the shield off the player's castle, as the battle rows expect their request to
        // leave at once.
        Shortcuts.Proxy<CityBuildingProxy>().GetCastleDataByRid(Player.Rid)!.isInShield = false;
        Drop(Put(target));

        var request = Assert.Single(Sent<MsgCL2GSMarchCommandRequest>());
        // For a stranger's mine the command names the gathering march and not the mine, hence
        // Stranger and not Target. Own things and open ground become a plain position with id 0,
        // while a fort is a position that keeps its id.
        Assert.Equal((1u, order, targetId), (request.MarchIndex, request.Command.TargetType, (long)request.Command.TargetId));
    }

    [Theory]
    [InlineData("itself")]
    [InlineData("what has gone")]
    [InlineData("routed march")]
    [InlineData("free mine, when laden")]
    [InlineData("ground, when routed")]
    [InlineData("ground, when fogged")]
    public void Some_drops_give_no_order(string target)
    {
        var army = AddMarch(1);
        // The words after the comma change the dragged army or the fog, and only the words before
        // it reach Put. "routed march" has no such suffix, so there it is the target that is
        // routed, not the army.
        if (target.EndsWith("laden", StringComparison.Ordinal))
            army.LstResourceDatas.Add(new TroopResourceData { collectId = FieldRow, collectCount = 1_000_000 });
        if (target.EndsWith("when routed", StringComparison.Ordinal))
            army.armyStatus = (long)ArmyStatus.FAILED_MARCH;
        if (target.EndsWith("fogged", StringComparison.Ordinal))
            FogOfWar.CloseFog(FogTile, FogTile);

        Drop(Put(target.Split(',')[0]));

        Assert.Empty(Sent<MsgCL2GSMarchCommandRequest>());
    }

    /// <summary>The server refuses gatherers where others have come first.</summary>
    [Theory]
    [InlineData("free mine", KMarchCommandTargetCollect)]
    [InlineData("stranger's mine", null)]
    public void A_march_fights_nobody_who_has_come_into_a_mine_since_it_was_chosen_for_it(string mine, MarchCommandTarget? order)
    {
        var march = AddMarch(1);
        Put(mine);
        // The order is chosen while the mine is still in its first state; the notice below changes
        // the mine before Give is called. Swapping the two steps would test an ordinary order.
        var choice = new ChosenOrder(new OpenPanelData(Target, OpenPanelType.Common));
        // The newcomer is Stranger + 1, while Put uses Stranger as gatherer, so in the second row
        // too the occupant differs from the one that was chosen.
        SyncData[] taken =
            [Owner(Stranger), Part(EntityPropertyType.KEntityPropertyTypeCollect, new CollectData { MarchEntityId = Stranger + 1 })];
        Receive(new MsgGS2CLUpdateSyncEntitieNotice { SyncData = { Entity(Target, KEntityTypeCollect, FieldRow, At(130, 140), taken) } });

        // Give returns true even in the row where nothing is sent, so its result does not tell
        // whether a request went out.
        Assert.True(choice.Give([march]));

        Assert.Equal(order == null ? [] : [order.Value], Sent<MsgCL2GSMarchCommandRequest>().Select(sent => sent.Command.TargetType));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1000, 1)]
    public void A_target_that_has_only_left_the_view_is_not_gone(int distance, int orders)
    {
        var march = AddMarch(1);
        var choice = new ChosenOrder(new OpenPanelData(AddMonster().objectId, OpenPanelType.Common));
        // The distance decides whether the removal counts as the target's end: at 0 the order is
        // dropped, at 1000 it is still sent. Give returns true in both cases.
        RemoveTarget(distance);

        Assert.True(choice.Give([march]));

        Assert.Equal(orders, Sent<MsgCL2GSMarchCommandRequest>().Length);
    }

    [Fact]
    public void A_group_pays_for_each_march_but_not_twice_for_one_monster()
    {
        var price = AddMonster().monsterDefine!.ap;
        var (fresh, victor, returning) = (AddMarch(1), AddMarch(2), AddMarch(3));
        (victor.killMonsterReduceVit, returning.lastAtkMonsterObjectId) = (2, Target);
        var saved = 2 * Shortcuts.Data.Config.vitalityReduceUnit;

        Assert.Equal(
            new ActionPointCost((2 * price) - saved, 2, saved, IsReduced: true),
            ActionPointCost.Of([fresh, victor, returning], new OpenPanelData(Target, OpenPanelType.Common)));
        // Target id 0 has no monster behind it, and the answer is null rather than a cost of zero.
        Assert.Null(ActionPointCost.Of([fresh], new OpenPanelData(0, OpenPanelType.Common)));
    }

    [Fact]
    public void A_group_whose_question_was_never_answered_does_not_follow_the_next_march()
    {
        var source = new CommandSource();
        var selection = new MarchSelection(source, new OrderLines(source));
        var alone = AddMarch(3);
        selection.AddToGroup(AddMarch(1).objectId);
        selection.AddToGroup(AddMarch(2).objectId);
        // Dropping leaves the group of two standing, since its question is still open. It is the
        // selection of a single march that has to clear it.
        selection.Drop();
        Assert.Equal(2, Marches.MultiSelectTroopList.Count);

        selection.SelectTroopByArmId(alone, isDrag: false);

        Assert.Empty(Marches.MultiSelectTroopList);
    }

    /// <summary>
    /// Both radii come to 1 here. From 100 to 110 the line shrinks to 101 and 109; from 100 to
    /// 101.5 the end would fall at 100.5, behind the start, and is held at 101.
    /// </summary>
    [Theory]
    [InlineData(110, 101, 109)]
    [InlineData(101.5f, 101, 101)]
    public void A_line_runs_from_rim_to_rim_and_never_backwards(float to, float start, float end)
    {
        Vector2[] path = [new(100, 0), new(to, 0)];

        // The path array is rewritten in place, which is why the assertion reads the same array.
        TroopHelp.ConvertMovePathToLinePath(AddMarch(1).objectId, path, AddForeignMarch().objectId);

        Assert.Equal([new Vector2(start, 0), new Vector2(end, 0)], path);
    }

    [Fact]
    public void A_pass_takes_in_as_many_as_its_own_row_says()
    {
        // The row with the largest capacity is used, so a limit taken from a row with a smaller
        // one would fail.
        var row = Shortcuts.Data.All<PassDefine>().MaxBy(row => row.army_capacity)!;

        Assert.Equal(row.army_capacity, GarrisonHost.Of(AddTarget(KEntityTypePass, row.id)).Capacity);
    }

    /// <summary>
    /// Only names the id and adds no entity. Put relies on this for "what has gone", where the hit
    /// points at nothing.
    /// </summary>
    private static MapHit Mine => new(Target);

    private static MapHit MarchHit(long id) => new(id);

    /// <summary>
    /// Acts for march Own + 1, so the test has to call AddMarch(1) first. The command source is
    /// shared by the selection, its order lines and the drop, which therefore agree on the dragged
    /// march.
    /// </summary>
    private static void Drop(MapHit hit)
    {
        var source = new CommandSource { Kind = CommandSource.Kinds.March, MarchId = Own + 1 };
        new MarchDrop(source, new MarchSelection(source, new OrderLines(source))).OnTouchEndSelect(hit, new Vector3(120, 0, 120));
    }

    private static MapHit Put(string target)
    {
        switch (target)
        {
            case "free mine":
                AddTarget(KEntityTypeCollect, FieldRow);
                return Mine;
            case "stranger's mine" or "own mine":
                // The mine's owner and its gatherer are both taken from this march, so whose mine
                // it is follows from whose march is working there.
                var gatherer = target == "own mine" ? AddMarch(2) : AddForeignMarch(Stranger);
                var work = Part(EntityPropertyType.KEntityPropertyTypeCollect,
                    new CollectData { MarchEntityId = (ulong)gatherer.objectId });
                AddTarget(KEntityTypeCollect, FieldRow, Owner(gatherer.playerRid), work);
                return Mine;
            case "fort":
                AddTarget(KEntityTypeBarbarianFort, Shortcuts.Data.All<WorldBarbarianDefine>().First(row => row.type == 2).id);
                return new MapHit(Target);
            case "routed march":
                AddForeignMarch().armyStatus = (long)ArmyStatus.FAILED_MARCH;
                return MarchHit(Target);
            default:
                // Only the arm that matches is evaluated, so a march is added just for the case
                // that names it. Text without an arm of its own, such as "ground", ends as a
                // ground hit.
                return target switch
                {
                    "stranger's march" => MarchHit(AddForeignMarch().objectId),
                    "own march" => MarchHit(AddMarch(2).objectId),
                    "itself" => MarchHit(Own + 1),
                    "what has gone" => Mine,
                    _ => MapHit.Ground,
                };
        }
    }
}
