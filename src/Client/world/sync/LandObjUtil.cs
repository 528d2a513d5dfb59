using Google.Protobuf;
using Protomsg;
using static Client.RssType;

namespace Client;

/// <summary>Writes an entity's components into its data, and tells the kinds and names of map objects.</summary>
public static class LandObjUtil
{
    private static readonly RssType[] s_byGatherType = [Farmland, Wood, Stone, Gold, Gem, Cave, Village];

    /// <summary>Applies the components in their order. One that cannot be read or applied is logged and costs only itself.</summary>
    public static void ConvertSyncDataToLandObj(SyncEntityData entity, LandObjNodeBase? node, bool isAdd = false)
    {
        if (node?.GetData() is not { } data)
            return;

        data.objectId = (long)entity.EntityId;
        for (var i = 0; i < entity.Data.Count; i++)
        {
            var component = entity.Data[i];
            try
            {
                EntityComponents.Of(component.Type)?.Apply?.Invoke(data, component.Content, isAdd);
            }
            catch (Exception error) when (error is InvalidProtocolBufferException or NotSupportedException)
            {
                Log.Error($"The component {component.Type} of the map entity {entity.EntityId} is left out: {error.Message}");
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    public static T OnConvertSvrData<T>(ByteString content) where T : IMessage, new()
    {
        var record = new T();
        record.MergeFrom(content);
        return record;
    }

    /// <summary>The object's template; empty where it has none, or its table no row.</summary>
    public static string GetPrefabResName(RssType type, int configId) => MapKind.Of(type).ModelOf(configId) ?? "";

    /// <summary>The name of the scene object, which also tells the pop-ups whom they show. Empty for those that others name.</summary>
    public static string GetPrefabLogicName(RssType type, long objectId) =>
        MapKind.Of(type).Name is { Length: > 0 } name ? $"{name}_{objectId}" : "";

    /// <summary>The entity behind such a name; null for any other text.</summary>
    public static LandObjDataBase? DataByName(string? name) =>
        name?.Split('_') is [_, var digits, ..] && long.TryParse(digits, out var id) ? TroopHelp.GetLandObjData(id) : null;

    /// <param name="gatherType">The column <see cref="ResourceGatherTypeDefine.type"/>.</param>
    public static RssType Convert_RssType(int gatherType) => KindAt(s_byGatherType, gatherType);

    /// <param name="configId">A row of <see cref="AllianceBuildingTypeDefine"/>.</param>
    public static RssType Convert_RssTypeGuild(int configId) => KindAt(AllianceBuildingType.Kinds, configId);

    private static RssType KindAt(RssType[] kinds, int number)
    {
        if (number >= 1 && number <= kinds.Length)
            return kinds[number - 1];

        Log.Error("RssType转换失败");
        return None;
    }
}
