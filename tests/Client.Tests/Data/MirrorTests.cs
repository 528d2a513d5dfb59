/*
 * Checks how an update is copied into a stored RoleInfoEntity, either by the fields that are
 * present or by a list of tags, and which changed names are returned.
 */
using SprotoType;

namespace Client.Tests;

public sealed class MirrorTests
{
    [Fact]
    public void By_presence_values_are_replaced_and_maps_merged_and_reported_even_unasked()
    {
        QueueInfo kept = new(), replaced = new(), added = new();
        var role = new RoleInfoEntity { name = "Old", buildQueue = new() { [2] = new(), [3] = kept } };
        ET.ATTR.Clear();

        var changed = RoleInfoEntity.updateEntity(role, new RoleInfo { level = 4, buildQueue = new() { [1] = added, [2] = replaced } });

        Assert.Equal(["buildQueue"], changed);
        Assert.Equal(("Old", 4), (role.name, role.level));
        // Key 2 keeps its place with a new value, key 3 is untouched, and key 1 is added at the
        // end.
        Assert.Equal([replaced, kept, added], role.buildQueue.Values);
        Assert.Equal(["rid"], RoleInfoEntity.updateEntity(role, new RoleInfo { rid = 1, food = 5 }, ret: true));
    }

    [Fact]
    public void By_tags_a_listed_field_is_taken_even_if_absent_and_unknown_tags_are_passed_over()
    {
        var role = new RoleInfoEntity { level = 9 };

        var changed = RoleInfoEntity.updateEntity(role, new RoleInfo { rid = 3 }, [5, 8, 200, 12, -1, 99], ret: true);

        Assert.Equal(["level"], changed);
        // The listed level is absent from the update and falls from 9 to 0; rid was sent but not
        // listed, so it stays 0.
        Assert.Equal((0, 0), (role.level, role.rid));
    }
}
