/*
 * Picks a block of fog, flies the camera there, plays an effect, uses the item and closes, with
 * the steps after the flight begins run by timers from InitData and Use. The fade group and the
 * guide status set on the way are undone in OnRemove, so closing early releases them too. If fog
 * remains and the bag still holds the item, another use is offered at the end.
 */
namespace Client;

/// <summary>Uses a map from the bag: flies to a block of fog near the city, and watches it open. It is opened with the item's id.</summary>
public sealed class UI_Win_OpenFogShowMediator(SceneObject go) : WindowMediator<UI_Win_OpenFogShowView>(go)
{
    private const int KingdomMap = 502100001;
    /// <summary>
    /// FlightTime is in milliseconds for the camera, Pause in seconds for After: the effect starts
    /// loading after 0.5 seconds and the item is used after 1.5.
    /// </summary>
    private const float FogShare = 0.5f, FlightTime = 500, Pause = 1;
    private const string Effect = "operation_2010";

    private readonly LoadedObjects<string> m_effect = new();
    private int m_exploreGroupId = -1;

    private int ItemId => OpenData<int>();

    public override void OnRemove()
    {
        base.OnRemove();
        m_effect.Clear();
        CoreUtils.uiManager?.SetGuideStatus(this, false);
        FindMediator<FogSystemMediator>()?.RemoveExplorFogFadeGroup(m_exploreGroupId);
    }

    // The steps go by the window's own timers, so it ends whatever happens to the camera.
    protected override void InitData()
    {
        var (fog, camera, home) = (Global<FogSystemMediator>(), WorldMainCamera.Instance!, Proxy<CityBuildingProxy>().RolePos);
        var (size, start) = (Data.Get<ItemDefine>(KingdomMap).data1[0], fog.Pos2Tile(home.X, home.Y));
        var tile = FogOfWar.FindGroupForUseItem(size, FogShare, start.x, start.y);
        if (tile.x < 0)
            tile = FogOfWar.FindFogClosestAt(start.x, start.y);
        // Still negative means that neither search found a tile, so the window closes without
        // using the item.
        if (tile.x < 0)
        {
            After(0, Close);
            return;
        }

        // Integer division snaps the tile to its block's corner: with a size of 10, (37, 52)
        // becomes (30, 50).
        tile = (tile.x / size * size, tile.y / size * size);
        CoreUtils.uiManager.SetGuideStatus(this, true);
        m_exploreGroupId = fog.ShowExplorFogFadeGroup(tile.x, tile.y, size);
        var corner = fog.Tile2Pos(tile.x, tile.y);
        var middle = fog.GetGroupFogCenterPos(corner.X, corner.Y, size);
        camera.SetCameraDxf(camera.getCameraDxf("TacticsToStrategy1"), 0);
        camera.ViewTerrainPos(middle.X, middle.Z, FlightTime);
        After(FlightTime / 1000, () => m_effect.Load(Effect, Effect, effect => effect.Position = middle));
        After((FlightTime / 1000) + Pause, () => Use(PosHelper.TileToFogIndex(tile.x, tile.y)));
    }

    private void Use(int fogIndex)
    {
        Proxy<BagProxy>().UseItemWithParams(ItemId, 1, fogIndex);
        After(Data.Config.kindomMapEffectDelay / 1000d, AfterClosing(OfferAnother));
    }

    private void OfferAnother()
    {
        if (!FogOfWar.IsAllFogOpen() && Proxy<BagProxy>().GetItemNum(ItemId) > 0)
            UI.s_quickUseItem.Show(ItemId);
    }
}
