/*
 * Checks the helpers that load sprites, templates, effects, films and pictures, above all when
 * their callbacks arrive. The constructor boots the client and creates an owner object to which
 * most loads are bound. A test starts a load, steps until the answer has come and often a few
 * frames more, so that a late or second answer would show in _calls.
 */
namespace Client.Tests;

public sealed class LoadingHelperTests : ClientTest
{
    private readonly List<string> _calls = [];
    private readonly SceneObject _owner;

    public LoadingHelperTests()
    {
        Boot();
        _owner = new SceneObject("owner");
    }

    [Fact]
    public void TheNewestSpriteNameWins()
    {
        var image = _owner.Add<PolygonImage>();

        // The three requests follow each other without a frame between them. The second overtakes
        // the first, and the empty name neither answers nor cancels the load before it.
        ClientUtils.LoadSprite(image, "test[first]", callback: () => _calls.Add("first"));
        ClientUtils.LoadSprite(image, "test[second]", callback: () => _calls.Add("second"));
        ClientUtils.LoadSprite(image, "", callback: () => _calls.Add("empty"));
        StepUntil(() => image.Sprite != null);
        // These frames give the callbacks of the first and the empty request time to show up
        // wrongly.
        Step(5);
        // The sprite is already shown, so this callback comes during the call, without a step.
        ClientUtils.LoadSprite(image, "test[second]", callback: () => _calls.Add("again"));

        Assert.Equal(["second", "again"], _calls);
        Assert.Contains("second", image.Sprite!.Name);
    }

    /// <summary>
    /// Splitting an empty text gives one empty name, which still has to end in an answer. In the
    /// second case the missing template is left out and the repeated name appears once.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("ColorTable NoSuchTemplate ColorTable", "ColorTable")]
    public void AGroupAnswersOnceInALaterFrameWithWhatHasLoaded(string names, string loaded)
    {
        ClientUtils.PreLoadRes(
            _owner, names.Split(' '), (Dictionary<string, SceneObject> group) => _calls.Add(string.Join(' ', group.Keys)));
        // Even a group with nothing to load must not answer within the call itself.
        Assert.Empty(_calls);

        StepUntil(() => _calls.Count > 0);
        Step(5);

        Assert.Equal([loaded], _calls);
    }

    [Fact]
    public void NothingArrivesForAnOwnerThatIsGone()
    {
        ClientUtils.PreLoadRes(_owner, ["ColorTable"], (Dictionary<string, IAsset> _) => _calls.Add("group"));
        ClientUtils.UIAddEffect("ColorTable", _owner, _ => _calls.Add("effect"));

        // The owner goes before the loads have arrived, so both results must be dropped.
        _owner.Destroy();
        Step(10);

        Assert.Empty(_calls);
        // The loads that were given up must not leave another ColorHelper in the scene.
        Assert.Single(Scene.FindComponents<ColorHelper>());
    }

    [Fact]
    public void AnEffectLeavesAfterItsTime()
    {
        ClientUtils.UIAddEffect("ColorTable", _owner, autoRemove: true, removeTime: 1);
        StepUntil(() => _owner.Find("ColorTable") != null);

        // The removal time is in seconds: after 0.9 the effect is still there, after 1.1 it is
        // gone.
        Clock.Run(0.9);
        Assert.Equal(1, _owner.ChildCount);
        Clock.Run(0.2);
        Assert.Equal(0, _owner.ChildCount);
    }

    [Fact]
    public void EffectsFollowTheirBonesAndAMissingOneStillCounts()
    {
        Files.Write(PathOf("content/skeletons/figure.json"), """{ "bones": [{ "name": "root" }, { "name": "hand", "y": 200 }] }""");
        Assets.Mount(PathOf("content"));
        var renderer = _owner.Add<SkeletonRenderer>();
        // The effect for "root" does not exist. It must be logged and counted as finished, or the
        // callback would never come.
        var effects = new Dictionary<string, string> { ["hand"] = "ColorTable", ["root"] = "NoSuchEffect" };

        // The second load has to replace the effects of the first, which is why a single child is
        // expected after both.
        for (var load = 1; load <= 2; load++)
        {
            ClientUtils.LoadSkeletonAndEffects(renderer, "figure", effects, () => _calls.Add("done"));
            StepUntil(() => _calls.Count == load);
        }

        Step();
        var effect = Assert.Single(_owner.Find("effects")!.ChildSpan.ToArray());
        // The bone lies at 200 in the skeleton and the effect at 2 in the scene, a scale of one
        // hundredth.
        Assert.Equal((new Vector3(0, 2, 0), "UI3DObject"), (effect.Position, Layers.NameOf(effect.Layer)));
        Assert.Contains("Not found effect asset 'NoSuchEffect', please checking!!!", Logged);
    }

    [Fact]
    public void AFilmThatIsNotThereEndsInTheErrorCallback()
    {
        VideoPlayerHelper.Instance!.Prepare("none.webp", () => _calls.Add("prepared"), () => _calls.Add("error"));

        StepUntil(() => _calls.Count > 0);

        Assert.Equal(["error"], _calls);
    }

    [Fact]
    public void APictureIsSavedShrunkAndRead()
    {
        // The test does not create the folder "new", so saving has to do it.
        var (original, smaller, broken) = (PathOf("new/big.png"), PathOf("small.png"), PathOf("broken.png"));
        var texture = new Texture(8, 4);
        texture.Fill(Color.Red);
        File.WriteAllText(broken, "no picture");

        Assert.True(ImageUtil.SaveImageFile(original, texture));
        Assert.True(ImageUtil.CompressFromPath(original, smaller, 0.5f));

        var read = ImageUtil.ReadFromFile(smaller)!;
        // Half of 8 by 4 is 4 by 2, so (3, 1) is the last pixel, and it must have kept its colour.
        Assert.Equal((new Vector2(4, 2), texture.GetPixel(0, 0)), (read.Size, read.GetPixel(3, 1)));
        // A file that is no picture gives null instead of an exception.
        Assert.Null(ImageUtil.ReadFromFile(broken));
    }

    private string PathOf(string name) => Path.Combine(DataFolder, name);
}
