namespace Client;

// The fog by places of the map, in client units; y is the scene's z.
public sealed partial class FogSystemMediator
{
    private const int TileSize = PosHelper.TIlE_BASE_SIZE;

    /// <summary>The server's index.</summary>
    public static int PosToTileIndex(float worldX, float worldY)
    {
        var (x, y) = PosHelper.WorldPosToTile(worldX, worldY);
        return PosHelper.TileToFogIndex(x, y);
    }

    public (int x, int y) Pos2Tile(float worldX, float worldY) => PosHelper.WorldPosToTile(worldX, worldY);

    /// <summary>The tile's lowest corner.</summary>
    public Vector2 Tile2Pos(int tx, int ty) => new Vector2(tx, ty) * TileSize;

    public int Tile2Id(int tx, int ty) => FogOfWar.FadeTile2Id(tx, ty);

    public int GetFadeGroupId(float worldX, float worldY, int groupSize) => FadeIdOf(Pos2Tile(worldX, worldY), groupSize);

    public int GetFadeGroupIdByTileIndex(int tileIndex, int groupSize) => FadeIdOf(PosHelper.FogIndexToTile(tileIndex), groupSize);

    public int GetGroupIdByPos(float worldX, float worldY)
    {
        var (x, y) = Pos2Tile(worldX, worldY);
        return FogOfWar.GetGroupIdByTile(x, y);
    }

    /// <summary>The middle of the block whose lowest corner is given.</summary>
    public Vector3 GetGroupFogCenterPos(float worldX, float worldY, int groupSize) =>
        new(worldX + (groupSize * TileSize / 2f), 0, worldY + (groupSize * TileSize / 2f));

    /// <summary>Beyond the map, its nearest tile answers.</summary>
    public bool HasFogAtWorldPos(float x, float y)
    {
        var tile = OnMap(Pos2Tile(x, y));
        return FogOfWar.HasFogAt(tile.x, tile.y);
    }

    public Vector2 FindClosestAtWorldPos(float x, float y) => FindClosestAtWorldPos2(x, y, null);

    /// <summary>The same, passing over the blocks that are listed by <see cref="GetGroupIdByPos"/>.</summary>
    public Vector2 FindClosestAtWorldPos2(float x, float y, IReadOnlyDictionary<int, bool>? ignoreGroupDic)
    {
        var from = OnMap(Pos2Tile(x, y));
        var found = FogOfWar.FindFogClosestAt(from.x, from.y, ignoreGroupDic);
        return Tile2Pos(found.x, found.y);
    }

    /// <summary>The unexplored tiles of a tile's block, counted from its corner.</summary>
    public List<(int x, int y)> GetGroupFog((int x, int y) tilePos, int groupSize)
    {
        var (block, fogged) = (FogBlock.Around(OnMap(tilePos).x, OnMap(tilePos).y, groupSize), new List<(int x, int y)>());
        foreach (var (x, y) in block)
        {
            if (FogOfWar.HasFogAt(x, y, withTemp: false))
                fogged.Add((x - block.X, y - block.Y));
        }

        return fogged;
    }

    public List<(int x, int y)> GetGroupFogByTileIndex(int tileIndex, int groupSize) =>
        GetGroupFog(PosHelper.FogIndexToTile(tileIndex), groupSize);

    public List<(int x, int y)> GetGroupFogByWorldPos(float x, float y, int fogGroupSize) => GetGroupFog(Pos2Tile(x, y), fogGroupSize);

    /// <summary>How much of a scout's block is still fogged.</summary>
    public int GetScoutExplorerPercent(long objectId)
    {
        if (TroopHelp.GetScoutLandObjData(objectId) is not { } scout)
            return 0;

        var size = Data.Find<BuildingScoutCampDefine>(scout.Level.Value)?.scoutview ?? FogOfWar.GROUP_SIZE;
        return GetGroupFogByTileIndex(scout.FogTileIndex, size).Count * 100 / (size * size);
    }

    private static (int x, int y) OnMap((int x, int y) tile) =>
        (Math.Clamp(tile.x, 0, TilesInRow - 1), Math.Clamp(tile.y, 0, TilesInRow - 1));

    private int FadeIdOf((int x, int y) tile, int groupSize) => Tile2Id(tile.x / groupSize * groupSize, tile.y / groupSize * groupSize);
}
