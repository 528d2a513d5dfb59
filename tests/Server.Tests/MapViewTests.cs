/*
 * Tests what a client is told of the map: entities that come into view, change, move and leave it.
 * Look sets the view of a connection, server turns or other players then alter the world, and the
 * notices of the viewer are compared. A ping comes before notices that another's action has caused
 * are read. Notices are taken in order, so a step that leaves one unread disturbs the checks after
 * it.
 */
using Protocol;

namespace Server.Tests;

public sealed class MapViewTests : WorldTest
{
    [Fact]
    public void A_viewer_hears_of_what_comes_changes_and_goes_and_of_nothing_far_away()
    {
        var viewer = Enter(1);
        var home = viewer.Notice<MsgGS2CLMapDataNotice>().Castle;
        Look(viewer, home.Position);
        Assert.Equal([home.EntityId], viewer.Notice<MsgGS2CLAddSyncEntitieNotice>().SyncData.Select(entity => entity.EntityId));

        var neighbour = Enter(2);
        viewer.Ping();
        var city = Assert.Single(viewer.Notice<MsgGS2CLAddSyncEntitieNotice>().SyncData);
        // The order counts as well as the set, because components are read by index further down.
        Assert.Equal([1u, 2, 6, 14, 15, 20, 27, 34], city.Data.Select(component => component.Type));

        Gm(neighbour, "alliance TAG");
        viewer.Ping();
        var changed = Assert.Single(viewer.Notice<MsgGS2CLUpdateSyncEntitieNotice>().SyncData);
        Assert.Equal("TAG", changed.Data[1].Content.Read<EntityOwnerData>()!.GuildShortName);

        // The extreme coordinates must not overflow into a place near the cities: both have to be
        // reported as gone.
        Look(viewer, new vector2d { X = long.MaxValue, Y = long.MinValue });
        Assert.Equal([home.EntityId, city.EntityId], viewer.Notice<MsgGS2CLRemoveSyncEntitieNotice>().EntityIds.Order());
        // The neighbour changes out of view, so the viewer must be left without any notice.
        Gm(neighbour, "townhall 3");
        viewer.Ping();
        Assert.Empty(viewer.Notices);

        // At level 1 a view from the corner of the map takes in both cities again.
        Look(viewer, new vector2d(), level: 1);
        Assert.Equal(2, viewer.Notice<MsgGS2CLAddSyncEntitieNotice>().SyncData.Count);
    }

    [Fact]
    public void What_moves_is_where_its_path_says_also_after_a_restart_and_stands_at_its_end()
    {
        // The entity starts at 0, 0, so its way is 5000 to the first point and 5000 to the second.
        // At 1000 a second that takes ten seconds.
        var march = Server.Run(turn =>
        {
            var entity = turn.Save(new Entity { Type = EntityType.KEntityTypeTrap });
            turn.Send(entity, [new MapPoint(3000, 4000), new MapPoint(3000, 9000)], speed: 1000,
                MarchCommandTarget.KMarchCommandTargetNone);
            return entity;
        });

        Restart(downSeconds: 7);
        var viewer = Enter();
        Look(viewer, new vector2d());
        var seen = Assert.Single(viewer.Notice<MsgGS2CLAddSyncEntitieNotice>().SyncData);
        // After 7 seconds it is 2000 past the first point, at 4000 + 2000 = 6000. The path sent
        // begins there and no longer names points already passed.
        Assert.Equal([6000, 9000], seen.Data[1].Content.Read<MoveData>()!.PathFind.CurKingdomPath.Select(point => point.Y));

        // The remaining 3000 take three seconds, after which the entity has a place and no move
        // component.
        Clock.Advance(3);
        var arrived = Assert.Single(viewer.Await<MsgGS2CLUpdateSyncEntitieNotice>().SyncData);
        Assert.Equal(((ulong)march.Id, 9000), (arrived.EntityId, arrived.Data[0].Content.Read<MapData>()!.Position.Y));
        Assert.DoesNotContain(arrived.Data, component => component.Type == (uint)EntityPropertyType.KEntityPropertyTypeMove);
    }

    [Fact]
    public void A_new_path_reaches_only_those_who_have_drawn_the_entity()
    {
        var (viewer, stranger) = (Enter(2), Enter(3));
        var march = Server.Run(turn => turn.Save(new Entity { Type = EntityType.KEntityTypeTrap }));
        Look(viewer, new vector2d());
        // Far from the entity, so the stranger has not drawn it when the march is sent off.
        Look(stranger, new vector2d { X = 500_000 });

        Server.Run(turn =>
        {
            turn.Send(march, [new MapPoint(500_000, 0)], speed: 1000, MarchCommandTarget.KMarchCommandTargetNone);
            return march;
        });

        viewer.Ping();
        var path = viewer.Notice<MsgGS2CLEntityMovePathNotice>();
        Assert.Equal(((ulong)march.Id, 1000ul), (path.EntityId, path.Speed));
        // One point was given, yet the path has two: it begins at the entity's own place.
        Assert.Equal([0, 500_000], path.Paths.Select(point => point.X));

        stranger.Ping();
        // The march is heading for where the stranger looks, so he gets the whole entity, and no
        // separate path notice for something he had not drawn.
        Assert.IsType<MsgGS2CLAddSyncEntitieNotice>(Assert.Single(stranger.Notices));
    }

    /// <summary>
    /// Checks that the reply repeats the position, then pings so that the notices the new view
    /// causes can be read by the caller.
    /// </summary>
    private static void Look(Caller viewer, vector2d position, uint level = 0)
    {
        Assert.Equal(position,
            viewer.Ask<MsgGS2CLViewMapReply>(new MsgCL2GSViewMapRequest { Position = position, ViewLod = level }).Position);
        viewer.Ping();
    }
}
