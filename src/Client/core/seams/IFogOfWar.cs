namespace Client;

/// <summary>The mediator of the fog of war.</summary>
public interface IFogOfWar
{
    const string MediatorName = "FogSystemMediator";

    static IFogOfWar? Current => AppFacade.GetInstance().RetrieveMediator(MediatorName) as IFogOfWar;

    /// <summary>The game is entered only when the fog exists.</summary>
    bool HasFogSystem { get; }

    /// <summary>Marks a tile to be drawn anew.</summary>
    void DelayChangePixels(int column, int row);

    /// <summary>Opens a tile in the state of the fog.</summary>
    void OpenFog(int column, int row);

    /// <summary>Draws the marked tiles.</summary>
    void ApplyChangePixels();
}
