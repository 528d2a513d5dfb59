namespace Client;

/// <summary>What the data proxy needs of the mediator of the fog of war to open tiles.</summary>
public interface IFogCanvas
{
    const string MediatorName = "FogSystemMediator";

    /// <summary>Marks a tile to be drawn anew.</summary>
    void DelayChangePixels(int column, int row);

    /// <summary>Opens a tile in the state of the fog.</summary>
    void OpenFog(int column, int row);

    /// <summary>Draws the marked tiles.</summary>
    void ApplyChangePixels();
}
