namespace Client;

// The mirrors of records that the expedition, the smithy and the message board read. The generator gives each its record's fields and
// updateEntity; a feature can add a partial of its own.
[Mirror<SprotoType.RoleInfo>(ByTags = true, StartsFilled = true, Except = "food wood stone gold denar denseFog")]
public partial class RoleInfoEntity
{
    /// <summary>The record has a tag of this name, but never a value.</summary>
    public bool denseFogOpenFlag;
}

[Mirror<SprotoType.GuildInfo>] public partial class GuildInfoEntity;
[Mirror<SprotoType.MapObjectInfo>(ByTags = true)] public partial class MapObjectInfoEntity;
