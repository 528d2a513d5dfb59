/*
 * Waits for the player's city and a resting camera, then views the city at the model distance, so
 * that a derived test starts from a settled scene. Entities are placed by offsets from the city,
 * and Zoom lets frames pass before the test looks.
 */
using Google.Protobuf;
using Protomsg;

namespace Client.Tests;

/// <summary>The camera over the player's city on the map, and the means to put things beside it.</summary>
public abstract class MapObjectTest : MapTest
{
    protected const float Models = 980, Icons = 3300, IconsAlone = 4500, Afar = 9000;
    protected const int Field = 10_001;

    protected MapObjectTest()
    {
        StepUntil(() => PlayerProxy.LoadCityFinished && !WorldMainCamera.Instance!.IsAutoMoving(), "the city");
        Zoom(Models);
    }

    protected static TinyHudProxy Huds => Proxy<TinyHudProxy>();

    protected static SceneObject? ModelOf(long id) => DataOf<LandObjDataBase>(id).gameobject.OrNull();

    /// <summary>
    /// CastlePos is divided by 1000 because At multiplies again: a castle at 45000 with dx 6 gives
    /// 51000.
    /// </summary>
    protected static SyncEntityData Beside(EntityType type, long id, int row, int dx, int dy, params IMessage[] more) =>
        Entity(type, id, [At((Player.CastlePos.x / 1000) + dx, (Player.CastlePos.y / 1000) + dy), Row(row), .. more]);

    protected static SyncEntityData Mine(long id, int dx = 6, int dy = 0, int row = Field) =>
        Beside(EntityType.KEntityTypeCollect, id, row, dx, dy);

    protected void Zoom(float dxf)
    {
        WorldMainCamera.Instance!.SetCameraDxf(dxf, WorldMainCamera.INVALID_FLOAT_VALUE);
        Step(30);
    }
}
