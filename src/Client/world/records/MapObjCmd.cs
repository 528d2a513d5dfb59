// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Feeds the store of map records. What a film of the guide sends is applied at once, a push in the next frame.</summary>
public sealed class MapObjCmd : GameCmd
{
    public override void Execute(Notification notification)
    {
        var store = FindProxy<WorldMapObjectProxy>();
        switch (notification.Name, notification.Body)
        {
            case (nameof(CmdConstant.GuideMapObjectInfo), Map_ObjectInfo.request update):
                store?.UpdateMapObject(update, hasAttrEnum: false, sendEventImmediately: true);
                break;
            case (nameof(CmdConstant.ChangeRolePos), _):
                AnnounceOwnCity();
                break;
            case (nameof(CmdConstant.NetWorkReconnecting), _) when !GuideLimits.KeepsWorld:
                store?.ClearAllMapObject();
                break;
            case ("30007", var opening):
                FindMediator<FogSystemMediator>()?.ItemPropOpenFog(opening);
                break;
            case ("30001", Map_ObjectInfo.request update):
                store?.UpdateMapObjectSlowly(update);
                break;
            case ("30002", Map_ObjectDelete.request removal):
                store?.DelMapObjectSlowly(removal.objectId);
                break;
        }
    }

    private static void AnnounceOwnCity()
    {
        if (FindProxy<WorldMapObjectProxy>()?.GetWorldMapObjectByRid(Proxy<PlayerProxy>().Rid) is { } city)
            Notify(CmdConstant.MapObjectChange, new List<MapObjectChangeData> { new() { Entity = city } });
    }
}
