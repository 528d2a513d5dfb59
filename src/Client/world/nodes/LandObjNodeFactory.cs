/*
 * Translates a node type to an RssType and creates the node class that MapKind names for it, or
 * logs an error and returns null.
 */
namespace Client;

/// <summary>Makes the node that fits a type.</summary>
public static class LandObjNodeFactory
{
    public static LandObjNodeBase? GetNodeByType(ELandObjNodeType type)
    {
        // Types not named here are cast by number, so both enums must agree on them.
        var kind = type switch
        {
            ELandObjNodeType.RssCollect => RssType.Stone,
            ELandObjNodeType.GuildResPoint => RssType.GuildFood,
            _ => (RssType)type,
        };
        if (MapKind.Of(kind).Node is { } node)
            return (LandObjNodeBase?)Activator.CreateInstance(node);

        Log.Error($"Type No Found{type}");
        return null;
    }
}
