/*
 * Checks how a single figure picks its frames, facing and alpha, and how map icons are coloured.
 * The constructor makes one archer, and the tests set its state or start a fade, run the clock and
 * read the sprite and colour of its renderer. Animation and fades move only with the clock, so
 * what is read without a step is the direct effect of a call.
 */
using static Client.SpriteAniBase.ENMU_SPRITE_STATE;

namespace Client.Tests;

public class FigureTests : ClientTest
{
    private readonly SpriteAniBase _figure;

    public FigureTests()
    {
        Boot();
        _figure = Assets.Instantiate("unit_archer_2").Get<SpriteAniBase>()!;
    }

    private SpriteRenderer Picture => _figure.m_sprite_render;

    /// <summary>
    /// There are five drawn facings, 45 degrees apart, from 0 for up to 4 for down. An angle of 100
    /// is nearest to 90, on the right, and so uses facing 2 mirrored; -45 is 315, on the left, and
    /// uses facing 1 as it is.
    /// </summary>
    [Theory]
    [InlineData(100, 2, true)]
    [InlineData(250, 2, false)]
    [InlineData(350, 0, false)]
    [InlineData(180, 4, false)]
    [InlineData(-45, 1, false)]
    public void Facings_to_the_right_are_those_to_the_left_mirrored(float angle, int facing, bool isMirrored)
    {
        _figure.SetState(MOVE);
        _figure.SetDirection(angle);
        Clock.Run(0.2);

        Assert.Contains($"move_{facing}_", Picture.Sprite!.Name);
        Assert.Equal(isMirrored, Picture.FlipX);
    }

    [Fact]
    public void A_state_that_does_not_loop_stays_on_its_last_frame()
    {
        _figure.SetState(FIGHT, loop: false);
        // Asking again for the state it is already in, now with the default for looping, must
        // neither restart nor loop it.
        _figure.SetState(FIGHT);

        Assert.Equal(["fight_0_7"], FramesShown(2).TakeLast(30).Distinct());
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(500, true)]
    public void Only_on_a_crowded_screen_do_fighters_rest_between_blows(int formations, bool rests)
    {
        LevelDetailScalerManager.instance!.SynSquresNumInScreen(formations);
        _figure.SetState(FIGHT);
        Clock.Run(0.1);

        Assert.Equal(rests, FramesShown(20).Any(frame => frame.StartsWith("idle", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_figure_that_is_switched_off_in_a_fade_does_not_come_back_half_seen(bool fadesIn, float alpha)
    {
        if (fadesIn)
            _figure.FadeIn();
        else
            _figure.Fadeout();
        // This is the middle of the fade. Switching the object off there must finish the fade at
        // its goal, 1 or 0.
        Clock.Run(0.35);

        _figure.Object.SetActive(false);
        _figure.Object.SetActive(true);
        Clock.Run(1);

        Assert.Equal(alpha, Picture.Color.A);
    }

    [Fact]
    public void A_fade_turns_round_without_a_jump()
    {
        Assert.True(_figure.Fadeout());
        Clock.Run(0.35);
        var half = Picture.Color.A;

        _figure.FadeIn();

        Assert.InRange(half, 0.4, 0.6);
        Assert.Equal(half, Picture.Color.A);
        // Half a second is too short for a whole fade but enough for the rest of one that goes on
        // from the half-way alpha.
        Clock.Run(0.5);
        Assert.Equal((1, SpriteAniBase.ENUM_FADE_STATE.NONE), (Picture.Color.A, _figure.FadeState));
    }

    [Fact]
    public void Every_figure_of_the_tables_has_its_frames_and_mask()
    {
        new TroopProxy().Init();

        foreach (var name in TroopData.Instance.GetUnitPrefabName().Values.Select(model => model.name).Distinct())
        {
            var figure = Assets.Instantiate(name).Get<SpriteAniBase>()!;
            Assert.True(figure.GetFrameCount(MOVE) > 0 && figure.Config!.m_mask != null, name);
        }

        // Missing sprites are noted while the figures are made, so this must come after the loop.
        Assert.DoesNotContain(Assets.MissingSprites, sprite => sprite.StartsWith("unit_", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(1, "pass", false)]
    [InlineData(2, "barbarian", true)]
    public void A_map_icon_takes_the_sprite_of_a_colour_and_without_one_is_tinted(int index, string shown, bool isTinted)
    {
        var icon = new SceneObject("icon");
        var renderer = icon.GetOrAdd<SpriteRenderer>();
        var helper = icon.GetOrAdd<ChangeColorHelper>();
        helper.m_change_color_sprite = icon;
        helper.m_color_sprites = [Assets.Require<Sprite>("map_icon[barbarian]"), Assets.Require<Sprite>("map_icon[pass]")];
        renderer.Sprite = helper.m_color_sprites[0];

        // There are sprites for the indices 0 and 1 only. Index 1 changes the sprite and leaves
        // the tint alone; index 2 has none, so the sprite stays and is tinted.
        helper.SetColor(Color.Red, index);

        Assert.Equal((shown, isTinted), (renderer.Sprite.Name, renderer.Properties.GetColor("_Color") == Color.Red));
    }

    /// <summary>
    /// Takes one sample every 0.02 seconds, 50 for each second asked for.
    /// </summary>
    private List<string> FramesShown(int seconds) => [.. Enumerable.Range(0, seconds * 50).Select(_ =>
    {
        Clock.Run(0.02);
        return Picture.Sprite!.Name;
    })];
}
