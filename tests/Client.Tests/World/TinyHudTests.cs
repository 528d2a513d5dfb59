/*
 * Checks which labels and icons stand over map entities at a given camera distance, how they show
 * the owner and when they go. A test adds entities near the city through server notices, sets the
 * zoom, steps until the views have settled and reads the scene through ViewsOf and Seen, which
 * find a view by the entity id at the end of its name. Huds is asked where the element itself
 * matters and not its looks.
 */
using Engine.UI;
using Protomsg;
using static Protomsg.EntityType;

namespace Client.Tests;

public sealed class TinyHudTests : MapObjectTest
{
    /// <summary>
    /// Names without the closing id, as Seen returns them.
    /// </summary>
    private const string Level = "UI_Tip_WorldObjectRssLevel", Head = "UI_Tip_WorldObjectLodArmy", State = "UI_Tip_ComBuildState",
        Flag = "UI_Pop_GuildFortressTop";
    private const ulong Stranger = 77, OwnAlliance = 5;

    /// <summary>
    /// The expected views are one string, label before icon, and an empty one means that nothing
    /// can be seen. The mine shows the progress: its label at 980, both at 3300, the icon alone at
    /// 4500.
    /// </summary>
    [Theory]
    [InlineData(KEntityTypeCollect, Field, Models, Level)]
    [InlineData(KEntityTypeCollect, Field, Icons, $"{Level} food_lod3")]
    [InlineData(KEntityTypeCollect, Field, IconsAlone, "food_lod3")]
    [InlineData(KEntityTypeCave, 90_001, Models, "UI_Tip_WorldCaveMark")]
    [InlineData(KEntityTypeVillage, 80_001, Icons, "village_lod3")]
    [InlineData(KEntityTypeVillage, 80_001, Afar, "")]
    [InlineData(KEntityTypePass, 20_001, Models, "UI_Pop_GuildBuildName")]
    [InlineData(KEntityTypeTemple, 10_007, Afar, "UI_Pop_GuildBuildLevel holy_land_lod3_2")]
    [InlineData(KEntityTypeGuildFort, 1, Icons, $"{Flag} alliance_building_lod3")]
    [InlineData(KEntityTypeGuildFlag, 3, Icons, "alliance_flag_lod3")]
    [InlineData(KEntityTypeGuildCollect, 9, Icons, "alliance_super_mine_wood_lod3")]
    [InlineData(KEntityTypeGuildResource, 4, Afar, "")]
    [InlineData(KEntityTypeSummon, 1001, Icons, "UI_Tip_GuardianLevel barbarian_narmer_lod3")]
    [InlineData(KEntityTypeTransport, 0, Icons, $"{Head} troops_lod3")]
    [InlineData(KEntityTypeScout, 0, Icons, "troops_lod3")]
    public void Each_kind_shows_its_views_at_their_levels(EntityType type, int row, float zoom, string views)
    {
        // The entity is added at the model distance and the zoom comes afterwards, so the views
        // have to change with the camera.
        Add(Beside(type, Id, row, 6, 0));

        Zoom(zoom);
        Step(30);

        Assert.Equal(views, string.Join(' ', Seen(Id)));
    }

    [Fact]
    public void An_icon_from_the_pool_keeps_nothing_of_its_last_owner()
    {
        // With this both marches below belong to the player's alliance, and their looks differ by
        // the owner alone.
        Player.GuildId = (long)OwnAlliance;
        Zoom(Icons);
        Add(March(Id, (ulong)Player.Rid, OwnAlliance));
        Step(30);
        var icon = Huds.GetTinyHudViewObj(Id)!;
        // Saved as a number, because the same icon is rescaled for its next owner.
        var ownScale = icon.LocalScale.X;
        Assert.Equal(("march_green", 1), (SpriteOf(icon), icon.ChildCount));
        Assert.Equal([Head, "troops_lod3"], Seen(Id));

        Receive(new MsgGS2CLRemovePlayerEntityNotice { EntityIds = { (ulong)Id } });
        Step(30);
        Add(March(Id + 1, Stranger, OwnAlliance));
        Step(30);

        // The same object must serve the next march, or the comparison below would say nothing
        // about the pool.
        Assert.Same(icon, Huds.GetTinyHudViewObj(Id + 1));
        // An ally's icon is blue, smaller and without the child that the player's own had.
        Assert.Equal(("march_blue", 0, true), (SpriteOf(icon), icon.ChildCount, icon.LocalScale.X < ownScale));
        Assert.Equal(["troops_lod3"], Seen(Id + 1));
    }

    [Fact]
    public void A_march_that_returns_under_a_new_id_replaces_its_own_element_and_nobody_elses()
    {
        // March gives all three the march index 1, so the index alone cannot tell them apart: the
        // third has the player's owner id and replaces the second, while the stranger's stays.
        Add(March(Id, Stranger), March(Id + 1, (ulong)Player.Rid));

        Add(March(Id + 2, (ulong)Player.Rid));

        Assert.Equal([true, false, true], new[] { Id, Id + 1, Id + 2 }.Select(Huds.ContainArmy));
    }

    [Fact]
    public void From_afar_an_allys_city_keeps_its_icon_until_the_ally_leaves()
    {
        // CityObjectIndex ties the member to the city's entity id, so the icon can outlast the
        // entity's removal and go with the member.
        var ally = new GuildMemberData { PlayerId = Stranger, CityObjectIndex = (ulong)Id };
        Proxy<AllianceProxy>().UpdateGuildMembers(new MsgGS2CLGuildQueryReply { Members = { ally } });
        Zoom(Afar);
        Add(Beside(KEntityTypeCastle, Id, 0, 6, 0, new EntityOwnerData { PlayerId = Stranger }));
        Receive(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { (ulong)Id } });
        Assert.True(Huds.ContainArmy(Id));

        Proxy<AllianceProxy>().RemoveGuildMember(ally);
        Assert.False(Huds.ContainArmy(Id));
    }

    [Theory]
    [InlineData(true, Models, "collect1")]
    [InlineData(true, Icons, null)]
    [InlineData(false, Icons, "collect3")]
    public void A_mine_shows_who_gathers_there(bool isOwn, float zoom, string? icon)
    {
        Zoom(zoom);
        Add(Beside(KEntityTypeCollect, Id, Field, 6, 0, new EntityOwnerData { PlayerId = isOwn ? (ulong)Player.Rid : Stranger }));
        Step(30);

        // SingleOrDefault gives null where no state is shown and throws if there are two, so a
        // doubled state fails as well.
        var shown = ViewsOf(Id).SingleOrDefault(view => view.Name.StartsWith(State))?.FindDescendant("lbl_icon")!.Get<PolygonImage>();
        Assert.Equal(icon == null ? null : $"ui_map[img_map_state_{icon}]", shown?.assetName);
    }

    [Fact]
    public void Nearer_labels_lie_on_top_and_looking_after_them_allocates_nothing()
    {
        Player.NoviceGuideStep = long.MaxValue;
        // Three mines stand one behind the other: that at dy 4 is farthest from the camera, that
        // at -4 nearest.
        Add(Mine(Id, dy: -4), Mine(Id + 1, dy: 4), Mine(Id + 2, dy: 0), Beside(KEntityTypePass, Id + 3, 20_001, -8, 2));
        Step(60);
        // Later siblings are drawn over earlier ones, so from far to near the indexes have to
        // rise; the list then equals its sorted copy.
        var order = new[] { Id + 1, Id + 2, Id }.Select(id => ViewsOf(id).First().SiblingIndex).ToList();
        Assert.Equal(order.Order(), order);

        // The runtime itself may allocate in one of the frames, for code that it compiles anew.
        Assert.Equal(0, Enumerable.Range(0, 3).Min(_ => AllocatedInAFrame()));

        static long AllocatedInAFrame()
        {
            // The counter covers the current thread alone. The update methods are called directly
            // instead of through Step, whose other work would be counted too.
            var before = GC.GetAllocatedBytesForCurrentThread();

            // Some of the work is done only in every sixth frame.
            for (var frame = 0; frame < 6; frame++)
            {
                Global<GlobalViewLevelMediator>().LateUpdate();
                Global<WorldMgrMediator>().Update();
                Global<WorldMgrMediator>().LateUpdate();
            }

            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void From_farthest_away_one_flag_counts_the_cities_of_its_alliance()
    {
        var owner = new EntityOwnerData { PlayerId = Stranger, GuildId = OwnAlliance };
        // Two forts and two cities of one alliance: the forts carry the flag, the cities give the
        // number.
        Add(Beside(KEntityTypeGuildFort, Id, 1, 20, 0, owner), Beside(KEntityTypeGuildFort, Id + 1, 2, -20, 0, owner),
            Beside(KEntityTypeCastle, Id + 2, 0, 10, 20, owner), Beside(KEntityTypeCastle, Id + 3, 0, -10, 20, owner));
        Zoom(Icons);
        Step(30);
        Assert.All([Id, Id + 1], id => Assert.Contains(Flag, Seen(id)));

        Zoom(30_000);
        Step(30);

        // Which of the two forts keeps the flag is left open, so the views of both are searched
        // together.
        var flag = Assert.Single(ViewsOf(Id).Concat(ViewsOf(Id + 1)), view => view.Name.StartsWith(Flag));
        Assert.Equal("2", flag.FindDescendant("lbl_cities")!.Get<LanguageText>()!.text);
    }

    [Fact]
    public void What_lies_on_a_more_important_icon_fades_until_there_is_room_again()
    {
        // The mine at 3 lies close enough to the city for its icon to be covered, while the one at
        // 30 has room.
        Add(Mine(Id, dx: 3), Mine(Id + 1, dx: 30));
        Zoom(IconsAlone);
        Step(30);
        Assert.Equal((0, 1), (Seen(Id).Count(), Seen(Id + 1).Count()));

        // Close up the label of the first mine must return, so the fading may not outlast the
        // crowding.
        Zoom(Models);
        Step(30);
        Assert.Equal([Level], Seen(Id));
    }

    /// <summary>
    /// Owner and alliance are what a test varies; the army and the march index are the same for all
    /// marches made here.
    /// </summary>
    private static SyncEntityData March(long id, ulong owner, ulong guild = 0) => Beside(KEntityTypeMarch, id, 0, 6, 0,
        new EntityOwnerData { PlayerId = owner, GuildId = guild }, Army(1001, (10_101, 100)), new EntityMarchData { MarchIndex = 1 });

    private static string SpriteOf(SceneObject icon) => icon.Get<SpriteRenderer>()!.Sprite!.Name;

    /// <summary>Those that can be seen, the labels first.</summary>
    private static IEnumerable<SceneObject> ViewsOf(long id) => new[] { "UIRoot/Container/HUDLayer", "SceneObject/lod3_root" }
        .SelectMany(root => Scene.Find(root)!.SelfAndDescendants())
        .Where(view => view.Name.EndsWith($"_{id}") && view.ActiveInHierarchy
            && (view.Get<CanvasGroup>()?.Alpha > 0 || view.Get<SpriteRenderer>() is { Enabled: true }));

    /// <summary>
    /// Cuts the name at its last underscore, since the names hold others: food_lod3_4294967303
    /// gives food_lod3.
    /// </summary>
    private static IEnumerable<string> Seen(long id) => ViewsOf(id).Select(view => view.Name[..view.Name.LastIndexOf('_')]);
}
