/*
 * Checks how map entities get their models: the order and pace of loading, fog, fading, reuse, and
 * the labels and rings attached to them. Tests add or remove entities, step frames, and look at
 * ModelOf or at the models under the resource root. Loading is spread over frames, so results are
 * awaited with Step or StepUntil rather than expected at once. Entities are placed relative to the
 * player's city by dx and dy.
 */
using Protomsg;

namespace Client.Tests;

public sealed class MapLoaderTests : MapObjectTest
{
    private static SceneObject[] Standing =>
        [.. Scene.Find("SceneObject/rss_root")!.ChildSpan.ToArray().Where(child => child.Exists() && child.Name.StartsWith("RssItem"))];

    [Fact]
    public void Two_loads_begin_in_a_frame_and_what_cannot_be_seen_holds_up_nothing()
    {
        // Forty mines far outside the view come first; if they used up the places for loading, the
        // three near ones would have to wait.
        Add([.. Enumerable.Range(10, 40).Select(i => Mine(Id + i, dx: 900)), Mine(Id), Mine(Id + 1, dx: -6), Mine(Id + 2, dy: 5)]);

        Step();
        // Two of the visible mines have begun after one frame, and the third waits its turn.
        Assert.Equal([true, true, false], new[] { Id, Id + 1, Id + 2 }.Select(id => DataOf<LandObjDataBase>(id).LoadStatus > 0));

        Step(30);
        Assert.Equal([$"RssItem_{Id}", $"RssItem_{Id + 1}", $"RssItem_{Id + 2}"], Standing.Select(model => model.Name).Order());
        Assert.Equal(DataOf<LandObjDataBase>().Pos.Value, ModelOf(Id)!.Position);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(12)]
    public void Every_fortress_of_an_alliance_has_a_model(int row)
    {
        Add(Beside(EntityType.KEntityTypeGuildFort, Id, row, 6, 0));

        StepUntil(() => ModelOf(Id) != null, "the fortress");
        Assert.Equal($"GuildBuild_{Id}", ModelOf(Id)!.Name);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_holy_place_is_heard_as_soon_as_it_appears_but_not_over_the_music_of_war(bool isWar)
    {
        var sounds = SoundRecorder.Start();
        if (isWar)
            Receive(new MsgGS2CLMapAddAlarmNotice { Datas = new MapAlarmDatas { TargetEntityId = 1, Datas = { new MapAlarmData() } } });
        Add(Beside(EntityType.KEntityTypeTemple, Id, 10_001, 6, 0));

        StepUntil(() => ModelOf(Id) != null, "the temple");
        Step(2);
        Assert.Equal(!isWar, sounds.Contains("music_bigbuilding"));
    }

    [Fact]
    public void What_lies_under_fog_comes_when_the_fog_opens()
    {
        var (x, y) = Player.CastlePos;
        // City coordinates are in thousandths of a world unit, hence the division. The view moves
        // aside to where the mine will stand, still under fog.
        WorldMainCamera.Instance!.ViewTerrainPos((x / 1000) + 66, y / 1000, WorldMainCamera.INVALID_FLOAT_VALUE);
        Step(60);
        Add(Mine(Id, dx: 70));
        Step(30);
        // Thirty frames are enough for a visible mine to load, so the missing model and icon are
        // due to the fog.
        Assert.Null(ModelOf(Id));
        Assert.Null(Huds.GetTinyHudViewObj(Id));

        Shortcuts.Send(new MsgCL2GSPMCommandRequest { Command = "clearfog" });

        StepUntil(() => ModelOf(Id) != null && Huds.GetTinyHudViewObj(Id) != null, "the mine and its icon");
    }

    [Fact]
    public void What_has_gone_while_the_link_was_lost_leaves_the_land_once_the_view_is_named_anew()
    {
        Add(Mine(Id, dx: 30), Mine(Id + 1, dx: -30));
        // The ground is kept level under both mines and the city; these places are used to see
        // when an entity has really left.
        Vector2[] places =
            [DataOf<LandObjDataBase>().objectPos, DataOf<LandObjDataBase>(Id + 1).objectPos, Proxy<CityBuildingProxy>().RolePos];
        Step();
        Assert.All(places, place => Assert.True(TerrainManager.Instance!.IsInCityRange(place)));

        // The goal of a march comes before the view.
        Shortcuts.Notify(CmdConstant.NetWorkReconnecting);
        Step();
        // This entity arrives before the view reply, so it must not make the client drop what it
        // has not heard of again.
        Add(Mine(Id + 2, dx: 60));
        Step();
        Assert.All(places, place => Assert.True(TerrainManager.Instance!.IsInCityRange(place)));

        // After the reply, entities count as the new view. Mine Id is not named again and goes; Id
        // + 1 is, and stays, as does the city.
        Receive(new MsgGS2CLViewMapReply());
        Add(Mine(Id + 1, dx: -30));
        Step();
        Assert.Equal([false, true, true], places.Select(TerrainManager.Instance!.IsInCityRange));
    }

    /// <summary>
    /// Going away after 0, 1 or 40 frames meets a load that has not begun, has just begun, or is
    /// finished.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(40)]
    public void An_entity_that_goes_and_returns_at_any_moment_of_its_load_has_one_model(int frames)
    {
        Add(Mine(Id));
        Step(frames);

        Remove(Id);
        Add(Mine(Id, dx: -6));
        // Ninety frames also let an old model finish fading, so a leftover copy would show up as a
        // second one.
        Step(90);

        Assert.Same(ModelOf(Id), Assert.Single(Standing));
        // A model caught in its fade must be fully opaque again.
        Assert.Equal(1, ModelOf(Id)!.GetInChildren<SpriteRenderer>()!.Color.A);
    }

    [Fact]
    public void A_removed_model_fades_and_serves_another_entity_afresh()
    {
        Add(Mine(Id));
        Step(60);
        var model = ModelOf(Id)!;

        Remove(Id);
        Step(15);
        // A quarter of the way through the sixty frames the model is half faded, neither untouched
        // nor gone.
        Assert.InRange(model.GetInChildren<SpriteRenderer>()!.Color.A, 0.1f, 0.9f);
        Step(45);
        Assert.Empty(Standing);

        Add(Mine(Id + 1, dx: -6));
        Step(60);
        // The same scene object is handed to another entity, so alpha and visible parts have to be
        // restored from the faded state.
        Assert.Same(model, ModelOf(Id + 1));
        Assert.Equal((1f, true), (model.GetInChildren<SpriteRenderer>()!.Color.A, model.Find("body")!.ActiveInHierarchy));
    }

    [Fact]
    public void A_tap_on_a_model_names_its_entity_and_from_afar_the_model_gives_way()
    {
        Add(Mine(Id));
        Step(30);
        var point = Camera.Main!.WorldToScreenPoint(ModelOf(Id)!.Position);

        // The ray hits a child of the model, so the entity is recognised by the name of the
        // parent.
        Assert.Contains(CoreUtils.inputManager.RayCashHit3D((int)point.X, (int)point.Y, out _), hit => hit.Parent?.Name == $"RssItem_{Id}");
        Zoom(Icons);
        // From afar the sprite is taken off while the model object itself remains, ready for the
        // way back.
        Assert.Null(ModelOf(Id)!.GetInChildren<SpriteRenderer>());
        Zoom(Models);
        Assert.NotNull(ModelOf(Id)!.GetInChildren<SpriteRenderer>());
    }

    [Fact]
    public void A_resource_point_shows_its_yield_while_an_alliance_holds_it()
    {
        const int Timber = 5;
        SyncData Holder(ulong guild) => new()
        {
            Type = (uint)EntityPropertyType.KEntityPropertyTypeGuildResourceDot,
            Content = Google.Protobuf.MessageExtensions.ToByteString(
                new GuildResourceDotData { GuildId = guild, Active = MapBuildingActive.KMapBuildingActive }),
        };
        Add(Beside(EntityType.KEntityTypeGuildResource, Id, Timber, 6, 0, Holder(3)));
        Step(30);
        var view = Assert.Single(HUDManager.Instance!.Shown.Select(hud => hud.gameView).OfType<UI_Pop_GuildResTextView>());
        Assert.Equal("2,000", view.m_lbl_num_LanguageText.text);

        // A guild of 0 means that nobody holds the point, and the yield label must go.
        Update(EntityType.KEntityTypeGuildResource, Holder(0));

        Assert.False(HUDManager.Instance.HasHud(Id));
    }

    [Fact]
    public void A_selection_ring_is_loaded_once_and_ends_up_on_the_last_object()
    {
        var (first, second) = (new SceneObject("first"), new SceneObject("second"));
        var ring = new MapObjectSelectEffect("operation_2008");

        ring.AttachTransform(first, 1);
        // The second call comes before the effect has loaded; one copy has to appear, on the later
        // target and with the later scale.
        ring.AttachTransform(second, 3);
        Step(5);
        var effect = Assert.Single(second.ChildSpan.ToArray());
        Assert.Equal((0, new Vector3(3)), (first.ChildCount, effect.LocalScale));

        ring.UnAttach();
        // Detaching hides the effect but keeps it; Destroy removes it.
        Assert.False(effect.Active);
        ring.Destroy();
        ring.AttachTransform(first, 1);
        // Destroying while a load may still be running must not leave an effect on the target when
        // that load ends.
        ring.Destroy();
        Step(5);
        Assert.Equal((true, 0), (effect.IsMissing(), first.ChildCount));
    }
}
