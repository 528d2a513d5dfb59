/*
 * Checks visual helpers: grey and clipped materials, flights of rewards, charts, delays, particle
 * order and camera pictures. Tests attach a helper to a small widget tree, advance the clock and
 * read the resulting material, position or active state. Material tests also check that the first
 * material returns or the common default stays unchanged, because a write to a shared material
 * would show on other widgets. Times are chosen just before and just after a delay to fix both of
 * its sides.
 */
using Engine.UI;

namespace Client.Tests;

public class EffectTests : ControlTest
{
    [Fact]
    public void Grey_waits_for_its_material_and_the_first_materials_come_back()
    {
        var (grey, undone) = (Touchable<MakeChildrenGray>(), Touchable<MakeChildrenGray>());
        var image = Widget("icon", grey.Object).Add(new Image { Material = Material.Additive });
        var other = Widget("icon", undone.Object).Add<Image>();
        grey.Gray();
        undone.Gray();
        // Taken back before the grey material has arrived. The steps after the wait give a late
        // arrival the chance to show, and this icon must still have no material.
        undone.Normal();
        StepUntil(() => image.Material!.IsKeywordEnabled("GREY"));
        Step(2);
        Assert.Null(other.Material);

        // A second greying while already grey must not store the grey material as the one to go
        // back to.
        grey.Gray();
        grey.Normal();
        Assert.Same(Material.Additive, image.Material);
    }

    [Fact]
    public void Named_curves_and_numbers_reach_a_copy()
    {
        var original = Widget("window").Add<UIAnimationCurve>();
        original.UICurves!.Add(new UICurve { name = "rise", curve = Curve.Linear(0, 0, 1, 10) });
        original.UIParams!.Add(new UIParam { name = "speed", value = 3 });
        var copy = original.CopyObject();
        // Changed after copying, so the 3 read from the copy shows that it holds its own
        // parameters. An unknown name gives 0.
        original.UIParams[0].value = 4;

        Assert.Equal(5, copy.GetAnimationCurveByName("rise")!.Evaluate(0.5f));
        Assert.Equal((3, 0), (copy.GetParamByName("speed"), copy.GetParamByName("unknown")));
    }

    [Fact]
    public void A_sprite_and_a_skeleton_turn_grey_and_back()
    {
        var widget = Widget("hero");
        var sprite = new SceneObject("sprite", widget).Add(new SpriteRenderer { SharedMaterial = Material.Additive });
        var skeleton = Widget("skeleton", widget).Add<SkeletonGraphic>();
        var grey = widget.Add<MakeChildrenGray>();
        grey.GraySpriteRender();
        grey.GraySkeletonGraphic();
        // Both kinds of renderer end up with the same grey material, and each gets back what it
        // had: the additive one and none.
        StepUntil(() => sprite.SharedMaterial.IsKeywordEnabled("GREY") && skeleton.Material == sprite.SharedMaterial);

        grey.NormalSpriteRender();
        grey.NormalSkeletonGraphic();
        Assert.Equal((Material.Additive, null), (sprite.SharedMaterial, skeleton.Material));
    }

    [Fact]
    public void Flowing_and_clipped_renderers_leave_the_common_material_alone()
    {
        var frame = Widget("frame", width: 200).Add<RectMask2D>();
        var (flowing, clipped) = (Widget("flow").Add<SpriteRenderer>(), Widget("clip", frame.Object).Add<SpriteRenderer>());
        flowing.Object.Add<UVFlow>();
        clipped.Object.Add<ThirdDUIClip>();
        Clock.Run(1);

        Assert.Equal(0.5f, flowing.SharedMaterial.GetTextureOffset("_MainTex").Y, 0.01f);
        Assert.Equal(new Vector2(1 / 24f, 1), flowing.SharedMaterial.GetTextureScale("_MainTex"));
        var clip = clipped.SharedMaterial.GetVector("_ClipRect");
        // The clip rectangle is in world units, where the frame's 200 canvas units measure 2.
        Assert.Equal(2, clip.Z - clip.X, 0.001f);
        Assert.True(clipped.SharedMaterial.IsKeywordEnabled("CLIP_RECT"));
        Assert.True(Material.Default.IsEmpty);
    }

    /// <summary>
    /// The trail is inactive and must be given its order all the same, one above the image's
    /// canvas. The two runs end at 0.4 and 0.6 seconds, on either side of the 0.5 after which the
    /// leader is destroyed.
    /// </summary>
    [Fact]
    public void Small_helpers_follow_lift_write_and_end_their_widgets()
    {
        var (leader, follower) = (Widget("leader"), Widget("follower", Widget("frame")));
        var trail = new SceneObject("trail", leader) { Active = false }.Add<Trail>();
        // A material of its own, because UIMaterial writes its number into the image's material.
        var image = leader.Add(new Image { Material = new Material(Material.Default) });
        leader.Add(new UIFlowPos { m_target = follower.Rect() });
        leader.Add<UITrailOrder>();
        leader.Add(new UIMaterial { N_mask = 0.25f });
        leader.Add(new AutoDestory { time = 0.5f });
        leader.Rect()!.AnchoredPosition = new Vector2(30, 40);
        Clock.Run(0.4);
        Assert.True(Vector2.Distance(new Vector2(30, 40), follower.Rect()!.AnchoredPosition) < 0.01f);
        Assert.Equal((image.Canvas!.SortingOrder + 1, 0.25f), (trail.SortingOrder, image.Material!.GetFloat("_N_mask")));

        Clock.Run(0.2);
        Assert.True(leader.IsMissing());
    }

    /// <summary>
    /// The coin is read after its destruction, when it still holds its last position and the icon
    /// its last alpha.
    /// </summary>
    [Fact]
    public void A_flight_in_the_world_ends_on_its_target_faded_out()
    {
        var (start, target) = (new SceneObject("farm"), new SceneObject("hall") { Position = new Vector3(10, 0, 5) });
        var coin = new SceneObject("coin");
        var image = new SceneObject("icon", coin).Add<PolygonImage>();
        var flight = ItemFlyAniGroup.Register().SetStartPos(start).SetEndPos(target);
        flight.m_is2D = false;
        flight.SetAniGameObjects([coin]);
        StepUntil(() => coin.IsMissing());

        Assert.Equal((target.Position, 0), (coin.Position, image.Color.A));
    }

    [Fact]
    public void The_guides_mask_lets_taps_through_over_its_target_only()
    {
        var (sample, tapped) = (OpenSample(), new List<string>());
        sample.GetAllInChildren<GameButton>().ForEach(button => button.AddClickEvent(() => tapped.Add(button.Object.Name)));
        // Both points are taken before the mask is shown. The mask's centre is measured from the
        // middle of the screen, hence the subtraction below.
        var (target, other) = (Driver.PointOf("btn_colour"), Driver.PointOf("btn_grey"));
        sample.Find("img_mask")!.SetActive(true);
        Step();
        Assert.True(Vector2.Distance(target - Middle, sample.Find("img_mask")!.Get<RectMask>()!.center) < 1);

        Driver.Tap(other);
        Driver.Tap(target);
        Assert.Equal(["btn_colour"], tapped);
    }

    [Fact]
    public void Rewards_burst_arrive_on_the_target_and_are_destroyed()
    {
        var (heard, target) = (new List<string>(), Widget("purse").Rect()!);
        (target.Pivot, target.AnchoredPosition) = (Vector2.Zero, new Vector2(450, 250));
        SceneObject[] coins = [Widget("coin"), Widget("coin"), Widget("coin")];
        var flight = ItemFlyAniGroup.Register().SetStartPos(new Vector3(-200, 0, 0)).SetEndPos(target)
            .SetStepOneCallBack(() => heard.Add("turn")).SetStartReachCallback(() => heard.Add("reach"))
            .SetAniDoneCallBack(() => heard.Add("done")).SetAniGameObjects(coins);
        // Checked just before the coins are destroyed. The target's pivot is its corner at (450,
        // 250) and its size is 100, so a flight to its centre ends at (500, 300).
        flight.m_beforeDestroyCallback = () => Assert.True(Vector2.Distance(coins[2].Rect()!.AnchoredPosition, new(500, 300)) < 0.1f);
        Clock.Run(0.9);
        Assert.All(coins, coin => Assert.InRange(coin.Rect()!.AnchoredPosition.Y, 30, 100));

        // A coin lost on the way must not keep the flight from finishing: the end is still
        // reported once and the group leaves the manager's list.
        coins[1].Destroy();
        Clock.Run(0.8);
        Assert.Equal(["turn", "turn", "turn", "reach", "done"], heard);
        Assert.All(coins, coin => Assert.True(coin.IsMissing()));
        Assert.Empty(ClientUtils.rssAnimationManager.RssAniGroups);
    }

    [Fact]
    public void A_chart_draws_axes_ticks_and_its_line_and_bears_a_repeated_point()
    {
        var chart = Widget("chart", width: 300, height: 200).Add<PolyLineChart>();
        chart.GraphBase.ShowScale = true;
        // The first two points coincide, so the first of the two line parts has no length;
        // dividing by that length would put NaN into the corners.
        chart.Formulas = [new(Color.Red, 4), new(Color.Red, 4), new() { lengthPercent = 1 }];
        Step();
        var corners = chart.Mesh.Vertices.ToArray().Select(vertex => vertex.Position.AsVector2()).ToArray();
        // Each part of the line has a soft edge on either side.
        Assert.Equal(4 + 6 + (2 * 3), corners.Length / 4);
        Assert.DoesNotContain(corners, corner => float.IsNaN(corner.X));
        // The last twelve corners are the second line part, and its first four are the core
        // between the soft edges. It is 4 thick around the lower border at -100 and spans the full
        // 300.
        Assert.Equal([new(-150, -98), new(150, -98), new(150, -102), new(-150, -102)], corners[^12..^8]);
        Assert.Equal(["XUnit", "YUnit"], chart.Object.GetAllInChildren<Text>().Select(label => label.text));
    }

    /// <summary>
    /// Dashes of 8 with gaps of 5 start every 13 units. On 100 the eighth runs from 91 to 99; on 95
    /// it is cut at 95. A line no longer than one dash draws nothing.
    /// </summary>
    [Theory]
    [InlineData(100, 8, 99)]
    [InlineData(95, 8, 95)]
    [InlineData(8, 0, 0)]
    public void Dashes_end_with_their_line(float length, int dashes, float end)
    {
        var mesh = new GraphicMesh();
        PolyLineChart.GetImaglinaryLine(mesh, Vector2.Zero, new Vector2(length, 0), Color.Black, 8, 5);
        Assert.Equal((dashes, end), (mesh.VertexCount / 4, dashes == 0 ? 0 : mesh.Vertices[^2].Position.X));
    }

    /// <summary>
    /// The fourth tap takes the place of the oldest effect, the one at 0, so the positions 100, 200
    /// and 300 remain.
    /// </summary>
    [Fact]
    public void Taps_share_three_effects_that_end_after_a_second()
    {
        var effects = CoreUtils.uiManager.GetCanvas().Object.GetInChildren<ScreenTapFX>()!.Object;
        for (var i = 0; i < 4; i++)
            Driver.Tap(Middle + new Vector2(100 * i, 0));
        Assert.Equal([100, 200, 300], effects.ChildSpan.ToArray().Select(effect => MathF.Round(effect.Rect()!.AnchoredPosition.X)));
        Clock.Run(1.1);
        Assert.DoesNotContain(effects.ChildSpan.ToArray(), effect => effect.Active);
    }

    [Fact]
    public void Delays_count_from_the_latest_showing()
    {
        var owner = Widget("effect");
        var (held, shownLate) = (Widget("held", owner).Add<Animator>().Object, Widget("late"));
        owner.Add(new EffectDelayPlay { DelayTime = 1 });
        owner.Add(new DelayAcitve { delayTimer = 1, delayObj = shownLate });
        owner.Add(new AutoInactive { time = 1.5f });
        Clock.Run(0.8);
        // Hiding and showing restarts the delays. The next check comes 1.6 seconds after the start
        // but 0.8 after the showing, so nothing is due; 1.1 passes the delay of 1 and 1.6 the
        // limit of 1.5.
        owner.SetActive(false);
        owner.SetActive(true);
        Clock.Run(0.8);
        Assert.Equal((false, false), (held.Active, shownLate.Active));
        Clock.Run(0.3);
        Assert.Equal((true, true), (held.Active, shownLate.Active));
        Clock.Run(0.5);
        // The late object lies outside its owner, so it is switched off itself when the owner
        // goes.
        Assert.Equal((false, false), (owner.Active, shownLate.Active));
    }

    [Fact]
    public void A_cameras_picture_waits_for_the_widgets_final_size_and_goes_with_it()
    {
        var (picture, camera) = (Widget("picture").Add<RawImage>(), new SceneObject("camera").Add<Camera>());
        picture.Object.Add(new UIRenderTexture { m_Camera = camera });
        // Resizes the widget from 100 by 100 after the picture helper was added; a texture made at
        // once would have the old size.
        picture.Object.Add<UIResAdapta>();
        Step();
        Assert.Same(camera.TargetTexture, picture.Texture);
        Assert.Equal(new Vector2(1440, 810), camera.PixelSize);
        picture.Object.DestroyNow();
        Assert.Null(camera.TargetTexture);
    }

    /// <summary>
    /// By 1.2 seconds the first play would have been due, but the second has replaced it and waits
    /// its own full second. The clip's curve then sets the speed to 3.
    /// </summary>
    [Fact]
    public void A_delayed_play_gives_way_to_a_later_one_and_a_curve_sets_its_speed()
    {
        var animator = Widget("widget").Add<Animator>();
        animator.Clips = ClipSet.Parse("clip Rest\nclip First length=9\nclip Second length=9\n  behaviour UIAnimatorExtend m_curve=\"3\"");
        var player = animator.Object.Add(new AnimatorExtend { delayTime = 1 });
        player.Play("First");
        Clock.Run(0.6);
        player.Play("Second");
        Clock.Run(0.6);
        Assert.Equal("Rest", animator.CurrentState!.Name);
        Clock.Run(0.6);
        Assert.Equal(("Second", 3), (animator.CurrentState!.Name, animator.Speed));
    }

    [Fact]
    public void Animators_are_staggered_and_particles_lifted_above_their_canvas()
    {
        var panel = Widget("panel").Add(new Canvas { SortingOrder = 40 }).Object;
        var rows = Enumerable.Range(0, 3).Select(_ => Assets.Instantiate("UI_ControlsSampleRow", panel).Get<Animator>()!).ToArray();
        var sparks = Widget("sparks", Widget("inner", panel).Add(new Canvas { OverrideSorting = false }).Object).Add<ParticleEmitter>();
        panel.Add(new AnimatorDelayer { AnimName = "Show", NeedAutoSetDelay = true });
        sparks.Object.Add<UIParticleOrder>();
        Step();
        // The stagger comes from slower playing: speeds of 1, 2/3 and 1/2 stretch 0.2 seconds to
        // 0.2, 0.3 and 0.4.
        Assert.Equal([0.2f, 0.3f, 0.4f], rows.Select(row => MathF.Round(0.2f / row.Speed, 3)));
        // The inner canvas does not override sorting, so the panel's 40 counts.
        Assert.Equal(41, sparks.SortingOrder);
    }
}
