namespace Tables;

public interface ITerrainDataItem
{
    /// <summary>Gives back what it holds, before it goes into its pool.</summary>
    void DeSpawn()
    {
    }
}

/// <summary>Records of the terrain, kept for the next tile that comes into view. One that is taken out still has its old values.</summary>
public sealed class TerrainDataPool<T> where T : class, ITerrainDataItem, new()
{
    private readonly Stack<T> _free = [];

    public T Spawn() => _free.TryPop(out var record) ? record : new T();

    public void DeSpawn(T record)
    {
        record.DeSpawn();
        _free.Push(record);
    }
}

/// <summary>The client's two pools, for its main thread only.</summary>
public static class TerrainDatatPoolManager
{
    public static TerrainDataPool<TerrainTileObjectData> MapObjectDataPool { get; } = new();

    public static TerrainDataPool<TerrainTileData> MapTileDataPool { get; } = new();
}
