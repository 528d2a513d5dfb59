/*
 * Drives formations made from real templates through zooms, orders, losses and destruction, and
 * checks which figures then stand in the scene and where. The constructor boots the client, loads
 * the tables and sets the far zoom; a test gets its formation from Make, which waits for the
 * template, places it at s_home facing +Y and runs the clock. Figures are gathered from the whole
 * scene by AllFigures, not from one formation, so leftovers of an earlier one would be counted
 * too. Make and Zoom both advance the clock, so work that is spread over frames is done before the
 * assertions.
 */
using static Client.ENMU_FORMATION_STATE;

namespace Client.Tests;

/// <summary>Formations by themselves, from the real templates and tables, far from the map's origin.</summary>
public class DrawnFormationTests : ClientTest
{
    /// <summary>
    /// Own soldiers are counted in the scene under these same ids, but wild ones under the number
    /// of their arm: WildFoot as 1, WildRiders as 2, WildSlingers as 3.
    /// </summary>
    private const int Captain = 1001, Deputy = 1002, Raider = 9001, Swordsmen = 10101, Veterans = 10105, Riders = 10201;
    private const int WildFoot = 20101, WildRiders = 20201, WildSlingers = 20301;
    /// <summary>
    /// Camera distances that each fall into another level of detail: the same 1000 swordsmen stand
    /// as 16, 11, 5 and 0 figures.
    /// </summary>
    private const float Near = 500, Middle = 980, Far = 2200, Strategic = 5000;

    /// <summary>
    /// At 7000 neighbouring float values lie about 0.0005 apart, so world positions are compared to
    /// within 0.01, and the tolerance of 1e-5 is kept for local ones.
    /// </summary>
    private static readonly Vector2 s_home = new(7000, 7000);
    private static readonly Color s_blue = new(0, 0, 1, 1);

    public DrawnFormationTests()
    {
        Boot();
        FormationTables.InitCfgData();
        SquareHelper.Instance.InitUnitPrefabDict();
        TroopConfig.InitSquareData_S();
        WorldMainCamera.Instance!.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        Zoom(Far);
    }

    /// <summary>
    /// Searches the scene anew at each use; a list taken before a change does not learn of figures
    /// made after it.
    /// </summary>
    private static List<SpriteNode> AllFigures => [.. Scene.Roots.ToArray().SelectMany(root => root.GetAllInChildren<SpriteNode>())];

    [Theory]
    [InlineData(Near, new[] { 5, 6, 5 })]
    [InlineData(Middle, new[] { 5, 6 })]
    [InlineData(Far, new[] { 5 })]
    [InlineData(Strategic, new int[0])]
    public void A_row_of_five_has_more_lines_from_nearer_by(float zoom, int[] lines)
    {
        // The march is made at the constructor's far zoom and only then zoomed, so its lines come
        // from a change of level and not from its creation.
        var march = March((Swordsmen, 1000));
        Zoom(zoom);

        // The swordsmen stand in the last row, and its lines must add up to the figures in the
        // scene: 5 + 6 + 5 = 16 at Near.
        Assert.Equal(lines, march.Rows.Last().GetDummyByInnerRow().Values.Select(line => line.Count));
        Assert.Equal(lines.Sum(), Count(Swordsmen));
    }

    [Fact]
    public void Heroes_lead_riders_follow_and_the_best_kind_is_always_seen()
    {
        var march = Make<Troop>("Formation", Describe(Captain, Deputy, (Swordsmen, 9000), (Veterans, 1), (Riders, 700)));

        // The single veteran still gets a figure beside the nine that stand for 9000 swordsmen.
        Assert.Equal([1, 1, 1, 4, 9, 1], new[] { Captain, Deputy, TroopNode.Escort, Riders, Swordsmen, Veterans }.Select(Count));
        Assert.True(Depths(Captain).Min() > Depths(Riders).Max() && Depths(Riders).Min() > Depths(Swordsmen).Max());
        Assert.Equal(AllFigures.Count, AllFigures.DistinctBy(figure => figure.Object.Position).Count());

        // Depth is measured in the march's own frame, where a greater Z is nearer the front, so
        // the order holds whichever way the march faces.
        IEnumerable<float> Depths(int kind) => Figures(kind).Select(figure => march.Object.InverseTransformPoint(figure.Object.Position).Z);
    }

    [Fact]
    public void It_ends_exactly_on_its_target_and_its_figures_walk_round_a_turn()
    {
        // The way is 6 long and the speed 2, so the march arrives after 3 seconds; the 3.1 below
        // end just past that.
        var (march, target) = (March((Swordsmen, 1000)), s_home + new Vector2(-6, 0));
        var captain = Figures(Captain).Single();
        var before = captain.Object.Position;

        march.SetState(MOVE, s_home, target, 2);
        Clock.Step();
        // The target asks for a quarter turn from +Y to -X. The upper bound fails if the captain
        // is swung round with the formation at once, the lower one if he does not set off in the
        // first frame.
        Assert.InRange(Vector3.Distance(before, captain.Object.Position), 0.01, 0.1);

        Clock.Run(3.1);
        Assert.Equal(target, march.Object.Position.XZ());
        Assert.All(AllFigures, figure =>
        {
            // A local position of zero means that the figure has used up its walk and stands
            // exactly on its place again.
            Assert.Equal((TroopNode.MOVE_STATE.STATIC, Vector3.Zero), (figure.MoveState, figure.Object.LocalPosition));
            Assert.StartsWith("move_2_", figure.sprite.m_sprite_render.Sprite!.Name);
            // The object keeps its tilt towards the camera whatever way the march goes; only the
            // facing in the sprite's name, here 2 for -X, tells the direction.
            Assert.Equal(0, Vectors.Angle(figure.Object.Forward, new Vector3(0, -1, 1)), 0.1);
        });
    }

    [Fact]
    public void Figures_are_drawn_where_their_objects_are_through_steps_turns_and_zooms()
    {
        WorldMainCamera.Instance!.ViewTerrainPos(s_home.X, s_home.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        var march = March((Swordsmen, 1000));
        // A walk, a turn on the spot and a zoom, each applied to what the one before it left.
        Action[] changes =
        [
            () => march.SetState(MOVE, s_home, s_home + new Vector2(9, 0), 2),
            () => march.InitPoisition(s_home, s_home - Vector2.UnitY),
            () => WorldMainCamera.Instance.SetCameraDxf(2900, WorldMainCamera.INVALID_FLOAT_VALUE),
        ];

        foreach (var change in changes)
        {
            change();
            Clock.Run(1);
            // The corners are read before and after Dismount with no clock step between, so a
            // difference can only come from the way of drawing, not from movement. Both lists run
            // through the figures in the same order, which lets Zip pair them.
            var ridden = Corners();
            AllFigures.ForEach(figure => figure.sprite.m_sprite_render.Dismount());
            // Without this, a scene with no figures would pass the comparison below.
            Assert.NotEmpty(ridden);
            Assert.All(ridden.Zip(Corners()), pair => Assert.Equal(0, Vector3.Distance(pair.First, pair.Second), 0.01));
            march.Rows.ToList().ForEach(row => row.WakeUnits());
            Clock.Step();
        }

        static Vector3[] Corners() => [.. AllFigures.Select(figure => figure.sprite.m_sprite_render.Bounds.Max)];
    }

    [Fact]
    public void A_fight_spreads_it_once_and_its_end_gathers_it()
    {
        var march = March((Swordsmen, 1000), (Riders, 700));
        var rest = Anchors();

        Fight(times: 2);
        var spread = Anchors();
        Fight(times: 3);
        // Shows that the first fight did move the anchors; otherwise the equality below would also
        // hold for a formation that never spreads.
        Assert.NotEqual(rest, spread);
        Assert.Equal(spread, Anchors());
        Assert.All(AllFigures, figure => Assert.Equal(SpriteAniBase.ENMU_SPRITE_STATE.FIGHT, figure.sprite.CurState));

        march.SetState(IDLE, s_home, s_home + Vector2.UnitY, 2);
        // No clock step follows the order, so the anchors must be back within the call to SetState
        // itself.
        Assert.All(rest.Zip(Anchors()), pair => Assert.Equal(0, Vector3.Distance(pair.First, pair.Second), 1e-5));

        // Gives the same order several times in one frame and once more 0.1 seconds into the
        // spreading, then leaves 4 seconds for it to finish. A repeated order must not add a
        // second spread.
        void Fight(int times)
        {
            for (var i = 0; i < times; i++)
                march.SetState(FIGHT, s_home, s_home + new Vector2(3, 3), 2);
            Clock.Run(0.1);
            march.SetState(FIGHT, s_home, s_home + new Vector2(3, 3), 2);
            Clock.Run(4);
        }

        // Reads the place that a figure belongs to and not the figure, which may still be walking
        // towards it.
        Vector3[] Anchors() => [.. AllFigures.Select(figure => figure.Dummy!.Object.LocalPosition)];
    }

    [Theory]
    [InlineData(Far)]
    [InlineData(Strategic)]
    public void Losses_thin_it_out_also_when_they_come_while_nothing_is_drawn(float zoom)
    {
        // At Strategic the march has no figures when the losses arrive, so the new strength has to
        // be kept and used once the zoom draws it: nine figures for 9000 become three for 100.
        Zoom(zoom);
        var march = March((Swordsmen, 9000));

        march.SetFormationInfo(Describe(Captain, 0, (Swordsmen, 100)));
        Zoom(Far);

        Assert.Equal(3, Count(Swordsmen));
    }

    [Fact]
    public void One_that_is_given_back_at_any_moment_leaves_nothing_behind_and_returns_as_new()
    {
        Zoom(Near);
        // Each pass breaks off the making at another moment, from 0 to 11 frames after it began,
        // and destroys the formation while it is also fading.
        for (var frames = 0; frames < 12; frames++)
        {
            var early = Make<Troop>("Formation", Describe(Captain, Deputy, (Swordsmen, 9000), (Riders, 9000)), seconds: frames / 60.0);
            early.SetState(FIGHT, s_home, s_home + Vector2.UnitX, 2);
            early.FadeOut();
            CoreUtils.assetService.Destroy(early.Object);
        }

        // Leaves time for work still under way, which could otherwise add figures after the
        // formation is gone.
        Clock.Run(1);
        Assert.Empty(AllFigures);
        Assert.Null(Scene.FindComponent<TroopNodeDummy>());

        March((Swordsmen, 1000));
        // Sixteen swordsmen, the captain and his escort. State and alpha are checked as well,
        // because a reused figure could still carry the fight or the fade of its last use.
        Assert.Equal(16 + 2, AllFigures.Count);
        Assert.All(AllFigures, figure => Assert.Equal(
            (SpriteAniBase.ENMU_SPRITE_STATE.IDLE, 1), (figure.sprite.CurState, figure.sprite.m_sprite_render.Color.A)));
    }

    [Fact]
    public void Barbarians_show_their_own_arms_fall_for_good_and_are_whole_again_in_their_next_life()
    {
        var band = Make<Troop>("barbarian_2", Wild((WildFoot, 1000), (WildSlingers, 900)));
        var (frontRow, secondRow) = (band.Object.Find("row1")!, band.Object.Find("row2")!);
        var depth = secondRow.LocalPosition.Z;
        Assert.Equal([4, 0, 3], Arms());

        // With the foot gone the second row moves up to the depth of the first, and the slingers
        // that are left stand in two lines of three.
        band.SetFormationInfo(Wild((WildFoot, 0), (WildSlingers, 400)));
        Zoom(Near);
        Assert.Equal([0, 0, 2 * 3], Arms());
        Assert.Equal(frontRow.LocalPosition.Z, secondRow.LocalPosition.Z, 1e-5);

        CoreUtils.assetService.Destroy(band.Object);
        // The pool hands out the same object again, so the rows found above stay valid and must
        // have lost the shift and the losses of the first life.
        Assert.Same(band, Make<Troop>("barbarian_2", Wild((WildFoot, 10), (WildRiders, 10))));
        Assert.Equal([4 * 3, 2 * 3, 0], Arms());
        Assert.Equal(depth, secondRow.LocalPosition.Z);

        static int[] Arms() => [Count(1), Count(2), Count(3)];
    }

    [Fact]
    public void A_guardians_retinue_keeps_its_ground_when_it_turns_and_loses_its_doubles_with_it()
    {
        Zoom(Near);
        var guardian = Make<Guardian>("guardian_1", Wild((WildFoot, 1000), (WildRiders, 1000)));
        // World positions, taken before the guardian turns from +Y to +X; anchors that turned with
        // it would end up elsewhere.
        var places = guardian.GetGFM().Anchors.Select(anchor => anchor.Object.Position).ToList();

        guardian.SetState(FIGHT, s_home, s_home + Vector2.UnitX, 2);
        Assert.All(places.Zip(guardian.GetGFM().Anchors),
            pair => Assert.Equal(0, Vector3.Distance(pair.First, pair.Second.Object.Position), 0.01));

        guardian.SetFormationInfo(Wild((WildFoot, 500), (WildRiders, 1000)));
        // Half of the foot is lost, which takes 4 of the 16 soldiers away.
        Assert.Equal(16 - 4, guardian.GetGFM().Soldiers.Count());

        CoreUtils.assetService.Destroy(guardian.Object);
        Assert.Empty(AllFigures);
    }

    [Fact]
    public void A_captain_halts_in_his_skill_and_then_strikes_once()
    {
        WorldMainCamera.Instance!.ViewTerrainPos(s_home.X, s_home.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        var march = March((Swordsmen, 1000));
        var captain = Figures(Captain).Single().Get<SpriteAniHero>()!;
        // Start and target are the same, so the march is in its moving state without leaving the
        // spot.
        march.SetState(MOVE, s_home, s_home, 2);

        march.TriggerSkill($"{Captain}");
        // After 0.6 seconds the captain is held on frame 3 and the effect is not there yet; after
        // 1.5 in all the cast is over and exactly one effect stands in the scene.
        Clock.Run(0.6);
        Assert.Equal("fight_0_3", captain.m_sprite_render.Sprite!.Name);
        Assert.Null(Scene.Find("skill_edric(Clone)"));

        Clock.Run(0.9);
        Assert.False(captain.IsCasting);
        Assert.Single(Scene.Roots.ToArray(), root => root.Name == "skill_edric(Clone)");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    public void An_uneven_area_hands_out_each_of_its_cells_once(int cells)
    {
        var area = new MatrixPositionProvider { m_square_type = ENMU_FORMATION_TYPE.BARBARIAN };
        area.AddArea(20);
        area.AddNum(cells);
        area.LodChanged(2);

        var places = Enumerable.Range(0, cells).Select(_ => area.GetUnitPosition(Vector3.Zero)).ToList();

        // The limits are those of an area 4 wide and 5 deep, which is the 20 given to AddArea.
        Assert.All(places, place => Assert.True(Math.Abs(place.X) < 2 && Math.Abs(place.Z) < 2.5));
        // Each place finds itself within 0.2, so a single match means that no other unit was given
        // the same cell.
        Assert.All(places, place => Assert.Single(places, other => Vector3.Distance(place, other) < 0.2));
    }

    private static IEnumerable<SpriteNode> Figures(int kind) => AllFigures.Where(figure => figure.NodeType == kind);

    private static int Count(int kind) => Figures(kind).Count();

    /// <summary>
    /// ToDictionary throws if the same kind of soldier is given twice.
    /// </summary>
    private static string Describe(int hero, int deputy, params (int, int)[] soldiers) =>
        SquareHelper.Instance.GetMapCreateTroopDes(hero, deputy, soldiers.ToDictionary(), ENMU_FORMATION_TYPE.COMMON);

    private static string Wild(params (int, int)[] soldiers) =>
        SquareHelper.Instance.GetMapCreateTroopDes(Raider, 0, soldiers.ToDictionary(), ENMU_FORMATION_TYPE.BARBARIAN);

    private Troop March(params (int, int)[] soldiers) => Make<Troop>("Formation", Describe(Captain, 0, soldiers));

    /// <summary>
    /// The template arrives through a callback, so the clock is stepped until it is there. The
    /// formation is placed before it is filled, and a short time in seconds returns it while it is
    /// still being built.
    /// </summary>
    private T Make<T>(string template, string des, double seconds = 1.5) where T : MapFormation
    {
        T? formation = null;
        CoreUtils.assetService.Instantiate(template, made => formation = made.Get<T>());
        StepUntil(() => formation != null);
        formation!.InitPoisition(s_home, s_home + Vector2.UnitY);
        formation.InitFormation(des, s_blue);
        Clock.Run(seconds);
        return formation;
    }

    private void Zoom(float dxf)
    {
        WorldMainCamera.Instance!.SetCameraDxf(dxf, WorldMainCamera.INVALID_FLOAT_VALUE);
        Clock.Run(1);
    }
}
