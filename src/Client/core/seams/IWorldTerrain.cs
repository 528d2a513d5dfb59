namespace Client;

/// <summary>What the city switch needs of the component that draws the terrain. Without one it goes straight on.</summary>
public interface IWorldTerrain
{
    /// <summary>Loads the tile plane and its pieces, reads the brief map file and then the tile file, and calls back.</summary>
    void LoadMap(int tilesInRow, string briefFile, string tileFile, Action loaded);
}
