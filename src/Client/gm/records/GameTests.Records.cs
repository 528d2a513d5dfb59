// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

internal static partial class GameTests
{
    /// <summary>
    /// Feeds the map proxy an update message built here, as if it had been received; no request is
    /// sent. The id 999 and the position are fixed, so another place needs an edit of objectPos.
    /// </summary>
    static partial void AddWonder()
    {
        Log.Warning(" ============   生成测试奇观");
        Proxy<WorldMapObjectProxy>().UpdateMapObject(new SprotoType.Map_ObjectInfo.request
        {
            mapObjectInfo = new SprotoType.MapObjectInfo
            {
                objectId = 999,
                objectType = (long)RssType.CheckPoint,
                strongHoldId = 10007,
                holyLandStatus = 1,
                objectPos = new SprotoType.PosInfo { x = 582000, y = 119400 },
            },
        });
    }

    static partial void ResetTracking()
    {
        // Sends 0 and then sets the role's own copy to 0 as well, without waiting for an answer.
        EventTrackingCMD.SendSproto(0);
        Proxy<PlayerProxy>().CurrentRoleInfo.eventTrancking = 0;
    }
}
