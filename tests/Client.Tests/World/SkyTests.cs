/*
 * Checks what the sky does over time: light, day and night, clouds, their shadows, weather, the
 * copied depth and the reduced picture. The constructor boots the client at medium quality with
 * the camera 980 away over (3600, 3600); the tests change such a condition, let a counted number
 * of frames pass and read the scene. Sixty frames make a second, so the counts stand for
 * durations.
 */
namespace Client.Tests;

public sealed class SkyTests : ClientTest
{
    public SkyTests()
    {
        Boot();
        QualitySetting.InternalSetGraphicLevel(CoreUtils.GraphicLevel.MEDIUM);
        WorldCamera.At(3600, 3600, 980);
    }

    private static DayNightManager Sky => DayNightManager.Instance!;

    private static WeatherMgr Weather => WeatherMgr.Instance!;

    private static List<Cloud> Clouds => Scene.FindComponents<Cloud>(activeOnly: true);

    /// <summary>
    /// One channel is enough for light between black and white, and rounding to a tenth absorbs
    /// small differences of timing.
    /// </summary>
    private static double Brightness => Math.Round(Lighting.Ambient.R, 1);

    [Fact]
    public void The_brightest_flash_counts_and_the_light_returns_after_the_last()
    {
        var dark = new LightSetting(Color.Black, Color.Black, 1);
        Sky.UpdateLighting(dark, dark, 0, 0);
        Sky.UpdateThunderLighting(Color.White, Color.White, 1, 0.2f, 0.2f);
        Sky.AddThunder(1, 1, 1);

        // The steps add up, so the light is read after 12, 30, 60 and 121 frames; the last reading
        // is the black set above.
        Assert.Equal([1, 0.5, 1, 0], new[] { 12, 18, 30, 61 }.Select(frames =>
        {
            Step(frames);
            return Brightness;
        }));
    }

    [Fact]
    public void Of_quick_switches_the_last_wins_and_what_was_hidden_catches_up()
    {
        var lamps = Enumerable.Range(0, 20).Select(_ => new SceneObject("lamp")).ToList();
        lamps.ForEach(lamp => lamp.Add<MeshRenderer>().Object.Add<DayNightPlane>());
        int Lit() => lamps.Count(lamp => lamp.Get<Renderer>()!.Enabled);
        // No frame passes between the switches, so the lamps must end with the last of them,
        // night.
        foreach (var isNight in (bool[])[true, false, true])
            Sky.SetIsNight(isNight);
        Step(65);
        Assert.Equal(20, Lit());

        // Inactive during the whole change to day, this lamp has to catch up when it is shown
        // again.
        lamps[0].SetActive(false);
        Sky.SetIsNight(false);
        Step(65);
        lamps[0].SetActive(true);
        Step(65);

        Assert.Equal(0, Lit());
    }

    [Fact]
    public void Clouds_gather_in_the_far_view_up_to_their_number_and_go_with_it_or_with_their_setting()
    {
        Step(120);
        Assert.Empty(Clouds);

        WorldCamera.At(3600, 3600, 5000);
        Step(600);
        // The limit is read from m_mid because the constructor chose medium quality.
        Assert.InRange(Clouds.Count, 3, CloudManager.Instance!.m_mid.maxCount);
        Assert.All(Clouds, cloud => Assert.InRange(cloud.Object.Position.Y, 1, Camera.Main!.Object.Position.Y));

        WorldCamera.At(3600, 3600, 980);
        // When the camera comes down the clouds have 95 frames to go; the low setting further on
        // must remove them within one.
        Step(95);
        Assert.Empty(Clouds);

        WorldCamera.At(3600, 3600, 9000);
        StepUntil(() => Clouds.Count > 0);
        QualitySetting.InternalSetGraphicLevel(CoreUtils.GraphicLevel.LOW);
        Step();
        Assert.Empty(Clouds);
    }

    [Fact]
    public void Shadows_run_through_their_phases_at_their_level_and_not_by_night()
    {
        var shadows = PostRenderBehaviour.Instance!.m_profile.m_cloudShadowMoving;
        // The phases last 2 and 3 seconds. After 270 frames, or 4.5 seconds, the second has run
        // for 2.5 of its 3, and its curve from 3 down to 0 gives 3 * (1 - 2.5 / 3) = 0.5.
        shadows.m_shadowAlphaDataArr = [new() { m_duration = 2 }, new() { m_duration = 3, m_animationCurve = Curve.Linear(0, 3, 1, 0) }];
        Step();
        WorldCamera.At(3600, 3600, 990);
        Step(270);
        Assert.Equal(0.5f, shadows.Render()!.GetFloat("_CloudAlpha"), 0.05f);

        Sky.SetIsNight(true);
        Step(65);
        Assert.Null(shadows.Render());
        // Day returns first, so that the low camera alone can explain the second null.
        Sky.SetIsNight(false);
        Step(65);
        WorldCamera.At(3600, 3600, 200);
        Assert.Null(shadows.Render());
    }

    [Theory]
    [InlineData(100, 3600, true)]
    [InlineData(3600, 7100, true)]
    [InlineData(3600, 3600, false)]
    public void Snow_along_the_edge_ends_the_rain_even_while_that_loads(float x, float z, bool snows)
    {
        WorldCamera.At(x, z, 980);
        // Rain is asked for at all three places, but near the edge, here x = 100 or z = 7100, snow
        // takes over.
        Weather.StartUpdateRain(enable_thunder: true);
        Weather.StartRain();
        Step(5);

        Assert.Equal((snows, !snows), (Weather.IsSnowing, Weather.IsRaining));
        // A single child shows that the effect of the other weather is not left beside it.
        Assert.StartsWith(snows ? "snow" : "Rain", Assert.Single(Weather.Object.ChildSpan.ToArray()).Name);
    }

    [Fact]
    public void The_depth_is_copied_only_while_the_setting_asks_for_it()
    {
        (bool, bool) After(CoreUtils.GraphicLevel level)
        {
            QualitySetting.InternalSetGraphicLevel(level);
            Step(2);
            return (Camera.Main!.DepthTexture, ShaderGlobals.IsKeywordEnabled("_ENABLEDEPTHTEXTURE"));
        }

        // Tuple elements are evaluated from left to right, so low quality is measured first and
        // high has to switch both flags on.
        Assert.Equal(((false, false), (true, true)), (After(CoreUtils.GraphicLevel.LOW), After(CoreUtils.GraphicLevel.HIGH)));
    }

    [Fact]
    public void The_reduced_picture_follows_only_clear_changes_of_the_frame_rate()
    {
        var reducer = new SceneObject("reducer").Add<DynamicResolution>();
        reducer._sceneCam = Camera.Main!;

        // One reducer sees the rates in turn. At 25 the width of 1440 drops to 0.8 of itself, 26
        // is too near to change it, 5 gives 0.6 and 60 the full width.
        Assert.Equal([1152, 1152, 864, 1440], new[] { 25, 26, 5, 60 }.Select(rate =>
        {
            reducer.FollowFrameRate(rate);
            return Camera.Main!.PixelWidth;
        }));
    }
}
