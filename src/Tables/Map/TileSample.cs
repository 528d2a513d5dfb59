using System.Numerics;

namespace Tables;

/// <summary>The template of a tile: its ground pieces with all objects but the groves, and the groves.</summary>
public sealed record TileSample(string Id, TerrainTileData Plane, TerrainTileData Groves)
{
    public const int PiecesInRow = 3;

    private const float PieceWidth = MapTiles.TileWidth / (float)PiecesInRow;

    private static readonly Vector3 s_middle = new(MapTiles.TileWidth / 2f, 0, MapTiles.TileWidth / 2f);

    /// <param name="lod">The level of detail that every object is marked with.</param>
    /// <exception cref="MapFileException"/>
    public static List<TileSample> ReadAll(string name, byte[] bytes, int lod = 0) => MapFile.Parse(name, bytes, file =>
    {
        var samples = file.ReadList(_ => Read(file, lod));
        var repeated = samples.CountBy(sample => sample.Id).FirstOrDefault(id => id.Value > 1).Key;
        return repeated == null ? samples : throw file.Fault($"has the tile \"{repeated}\" twice");
    });

    /// <summary>The file gives the pieces row by row without a place, and the objects' places from the tile's middle.</summary>
    private static TileSample Read(MapFile file, int lod)
    {
        var id = file.ReadString();
        var pieces = file.ReadList(index =>
            new TerrainTileObjectData().SetData(file.ReadString(), PlaceOfPiece(index), file.ReadSingle(), file.ReadVector(), true, lod));
        var objects = file.ReadList(_ => new TerrainTileObjectData()
            .SetData(file.ReadString(), file.ReadVector() + s_middle, file.ReadSingle(), file.ReadVector(), file.ReadBoolean(), lod))
            .ToLookup(thing => thing.m_prefab_id.Contains("Grove"));
        return new TileSample(id, new() { m_map_obj_data_list = [.. pieces, .. objects[false]] },
            new() { m_map_obj_data_list = [.. objects[true]] });
    }

    private static Vector3 PlaceOfPiece(int index) =>
        new Vector3((index % PiecesInRow) + 0.5f, 0, (index / PiecesInRow) + 0.5f) * PieceWidth;
}
