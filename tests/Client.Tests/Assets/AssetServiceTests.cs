/*
 * Checks the contract of the asset service: when objects arrive, how much is made per frame, how
 * long an asset stays loaded, and which file a hot fix replaces. Requests are answered through
 * callbacks while frames are stepped, so most tests ask, step and then look. Ownership decides
 * about release: an asset stays while one of the objects it was loaded for exists, and a periodic
 * scan lets go of the rest. The templates come from AssetTest.
 */
namespace Client.Tests;

public sealed class AssetServiceTests : AssetTest
{
    [Theory]
    [InlineData("Plain")]
    [InlineData("Pooled")]
    [InlineData("Nowhere")]
    public void Objects_arrive_in_order_and_never_in_the_frame_that_asks(string name)
    {
        // Making one object beforehand gets the loading out of the way, so that the frames counted
        // below are those of the delivery alone.
        Service.Destroy(Make(name));
        var arrivals = new List<(int Request, long Frames)>();
        var withdrawn = new AddressAssetInstance();
        void Ask()
        {
            // The handler runs in every frame until it is removed, and the requests are to be made
            // only once.
            GameLoop.Remove(FramePhase.UiEvents, Ask);
            var asked = Time.Frame;
            Service.Instantiate(name, _ => arrivals.Add((1, Time.Frame - asked)));
            Service.Instantiate(name, _ => arrivals.Add((2, Time.Frame - asked)), withdrawn);
            Service.Instantiate(name, _ => throw new InvalidOperationException("a faulty caller"));
            Service.Instantiate(name, _ => arrivals.Add((4, Time.Frame - asked)));
            // The request is withdrawn after it was made, so the flag has to be read on delivery
            // and not when the request is accepted.
            withdrawn.IsDeprecated = true;
        }

        GameLoop.Add(FramePhase.UiEvents, Ask);
        Step(5);

        Assert.Equal([1, 4], arrivals.Select(arrival => arrival.Request));
        Assert.All(arrivals, arrival => Assert.Equal(1, arrival.Frames));
        // The faulty callback is reported, and the fourth request is answered all the same.
        Assert.Single(TakeExceptions());
    }

    [Fact]
    public void A_failed_template_arrives_marked_and_is_tried_again()
    {
        // A failed load still answers, with an object that has the requested name and a mark, so
        // callers need not wait for ever.
        var missing = Make("Later");
        Assert.Equal(("Later", true), (missing.Name, missing.IsMissingAsset));
        Assert.Contains(Logged, line => line.Contains("LoadAssetAsync Later failed, reason: "));

        // The template appears only now. The second request finds it, so the failure must not have
        // been remembered.
        Write("more/ui/Later.xml", "<object/>");
        Assets.Mount(Path.Combine(DataFolder, "more"));
        Assert.Equal("Later(Clone)", Make("Later").Name);
    }

    [Fact]
    public void Blank_names_are_logged_and_never_answered()
    {
        Assert.Null(Service.LoadAssetAsync<Sprite>(" ", _ => Assert.Fail(), null));
        Service.Instantiate("", _ => Assert.Fail());
        Service.Instantiate("Plain", _ => Assert.Fail(), null);
        Step(3);

        Assert.Contains("LoadAssetAsync param assetName is null", Logged);
        Assert.Contains("Instantiate assetName is null", Logged);
        Assert.Contains(Logged, line => line.Contains("AssetName = Plain, Please check assetInstance == null"));
    }

    /// <summary>
    /// With a budget of 2, the first frame spends one on the request without a callback and makes
    /// one object, the second frame makes two and the third the last. Zero stops the queue, a
    /// negative budget empties it in one frame, and null stands for the other queue, which handles
    /// one request per frame whatever the setting.
    /// </summary>
    [Theory]
    [InlineData(2, new[] { 1, 3, 4 })]
    [InlineData(0, new[] { 0, 0, 0 })]
    [InlineData(-1, new[] { 4, 4, 4 })]
    [InlineData(null, new[] { 0, 1, 2 })]
    public void Queues_keep_to_their_budget(int? slowBudget, int[] madeByFrame)
    {
        // The template is loaded first, so that waiting for it does not blur the counts per frame.
        Make("Plain");
        GraphicManager.QualitySetData = new() { SlowLoadAndInstanceObjectNumberPerFrame = slowBudget ?? 0 };
        Action<string, Action<SceneObject>?, IAssetInstance> ask =
            slowBudget == null ? Service.InstantiateOnePerFrame : Service.InstantiateSlowly;
        var made = 0;

        // A request without a callback uses up budget; a withdrawn one does not.
        ask("Plain", null, new AddressAssetInstance());
        ask("Plain", _ => Assert.Fail(), new AddressAssetInstance { IsDeprecated = true });
        for (var i = 0; i < 4; i++)
            ask("Plain", _ => made++, new AddressAssetInstance());

        foreach (var expected in madeByFrame)
        {
            Step();
            Assert.Equal(expected, made);
        }
    }

    [Fact]
    public void An_asset_stays_until_its_owners_are_destroyed()
    {
        var (older, newer) = (new SceneObject("older"), new SceneObject("newer"));
        var record = Service.LoadAssetAsync<SceneObject>("Plain", null, older)!;
        var kept = Service.LoadAssetAsync<SceneObject>("Pooled", null, null)!;
        kept.DontDestroyOnLoad();
        Step(2);

        IAsset? atOnce = null;
        Service.LoadAssetAsync<SceneObject>("Plain", loaded => atOnce = loaded, newer);
        // An asset that is already loaded is handed over within the call, unlike an instance,
        // which comes a frame later. Both requests share one record.
        Assert.Same(record, atOnce);
        // The type belongs to the key: the same name asked for as text has its own record.
        Assert.NotSame(record, Service.LoadAssetAsync<TextAsset>("Plain", null, newer));

        newer.Destroy();
        // Parking is not destroying, so a parked owner still holds the asset.
        older.Park(null);
        Pass(10);
        Assert.NotNull(record.asset());

        older.Destroy();
        Pass(4);
        // The asset that was marked to stay has no owner and outlives the scan nonetheless.
        Assert.Equal((true, null, false), (record.IsReleased(), record.asset(), kept.IsReleased()));
        // A released record is not revived; asking again creates a new one.
        Assert.NotSame(record, Service.LoadAssetAsync<SceneObject>("Plain", null, null));
    }

    [Fact]
    public void However_many_owners_have_come_and_gone_an_asset_goes_soon_after_the_last()
    {
        var resident = new SceneObject("resident");
        var record = Service.LoadAssetAsync<SceneObject>("Plain", null, resident)!;
        // Destroyed owners must be cleared in bulk. At one per frame, the 200 visitors would
        // outlast the 70 frames that pass here.
        for (var i = 0; i < 200; i++)
        {
            var visitor = new SceneObject("visitor");
            Service.LoadAssetAsync<SceneObject>("Plain", null, visitor);
            visitor.Destroy();
        }

        Pass(10);
        Assert.False(record.IsReleased());

        resident.Destroy();
        Pass(60);
        Assert.True(record.IsReleased());
    }

    [Fact]
    public void A_scan_releases_ten_assets_at_most()
    {
        // None of these has an owner, so all 15 may go at the first scan. It takes 10, and the
        // next one the other 5.
        var records = Enumerable.Range(0, 15).Select(i => Service.LoadAssetAsync<Sprite>($"none[{i}]", null, null)!).ToList();

        Pass(2);
        Assert.Equal(10, records.Count(record => record.IsReleased()));
        Pass(2);
        Assert.Equal(15, records.Count(record => record.IsReleased()));
    }

    [Fact]
    public void A_load_that_ends_after_the_shutdown_calls_nobody()
    {
        Service.LoadAssetAsync<Sprite>("none[late]", _ => Assert.Fail());
        // The load is still under way here, so its callback must be dropped along with the
        // service.
        Service.Shut();
        Step(2);

        Assert.Empty(TakeExceptions());
    }

    [Fact]
    public void A_hot_fix_hides_files_of_the_content_only()
    {
        var shipped = Path.Combine(AppFolders.Content, "ui", "styles.xml");
        VersionUtil.HotfixNumber = 3;
        // The fix lies under the same relative path as the shipped file, and that is how the two
        // are matched.
        Files.Write(Path.Combine(VersionUtil.HotfixRuntimePath, "ui", "styles.xml"), "fixed");
        Write("own.txt", "own");
        byte[]? later = null;

        // A path with the file scheme in front is redirected as well.
        Service.LoadFileAsync("file://" + shipped, bytes => later = bytes);
        Step();

        Assert.Equal("fixed"u8, later!);
        Assert.Equal("fixed"u8, Service.LoadFile(shipped, readHotfix: true)!);
        Assert.Equal(File.ReadAllBytes(shipped), Service.LoadFile(shipped, readHotfix: false));
        // This file lies outside the content folder, so there is no fix to look for and it is read
        // as it is.
        Assert.Equal("own"u8, Service.LoadFile(Path.Combine(DataFolder, "own.txt"), readHotfix: true)!);
        Assert.Null(Service.LoadFile(shipped + ".gone", readHotfix: true));
        Assert.Equal(VersionUtil.AppVersion + ".3", VersionUtil.GetVersionStr());
    }

    [Fact]
    public void A_hot_fix_brings_templates_from_the_next_start_on()
    {
        VersionUtil.HotfixNumber = 1;
        Files.Write(Path.Combine(VersionUtil.HotfixAddressablesPath, "settings.json"), "{}");
        Files.Write(Path.Combine(VersionUtil.HotfixAddressablesPath, "world", "Plain.xml"), """<object tag="Fixed"/>""");

        // The fix takes effect only at a start, so the client has to be shut down and booted
        // again.
        Quit();
        Boot();

        Assert.Equal("Fixed", Make("Plain").Tag);
    }

    [Fact]
    public void A_scene_opens_beside_the_others_and_is_unloaded_again()
    {
        IAsset? scene = null;
        Service.LoadSceneAssetAsync("Cave", addictive: true, loaded => scene = loaded);
        StepUntil(() => scene != null);
        Assert.NotNull(Scene.Find("Stalactite"));

        scene!.UnloadScene();
        Assert.Null(Scene.Find("Stalactite"));
        // Only the scene's own objects go; the service's object, which was there before, must
        // survive.
        Assert.NotNull(Scene.Find("AddressAssetService"));
    }

    [Theory]
    [InlineData("1.0.52.3", 1_005_203, "1.0.52.3")]
    [InlineData("1.0.53", 1_005_300, "1.0.53.0")]
    [InlineData("2", 2_000_000, "2.0.0.0")]
    public void Versions_are_numbers(string text, long number, string written) =>
        Assert.Equal((number, written), (VersionUtil.GetVersionNumber(text), VersionUtil.GetVersionStr(number)));

    [Fact]
    public void The_sprite_cache_loads_its_list_once()
    {
        var cache = new SceneObject("MonoSingleton").Add(new LoadSpriteCache { cacheList = new() { lstSpriteNameCache = ["none[a]"] } });
        cache.Load();
        cache.Load();
        // Load only starts the loading, so there is no sprite yet.
        Assert.Null(cache.GetSprite("none[a]"));

        Pass(5);

        // The name has an entry after loading, and the single line in the log shows that the
        // second Load did nothing.
        Assert.True(cache.TryGetSprite("none[a]", out _));
        Assert.Single(Logged, line => line.StartsWith("save sp cache:", StringComparison.Ordinal));
    }

    [Fact]
    public void Every_template_of_the_game_builds() => Assert.Empty(Templates.Check());
}
