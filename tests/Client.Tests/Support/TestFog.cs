/*
 * Records fog requests instead of drawing: OpenFog notes its tile at once, while tiles given to
 * DelayChangePixels reach Drawn only when ApplyChangePixels is called.
 */
namespace Client.Tests;

/// <summary>A fog of war that writes down its tiles.</summary>
public sealed class TestFog() : GameMediator(IFogOfWar.MediatorName), IFogOfWar
{
    private readonly List<(int, int)> _marked = [];

    public bool HasFogSystem { get; set; }

    public List<(int, int)> Opened { get; } = [];

    public List<(int, int)> Drawn { get; } = [];

    public void DelayChangePixels(int column, int row) => _marked.Add((column, row));

    public void OpenFog(int column, int row) => Opened.Add((column, row));

    public void ApplyChangePixels() => Drawn.AddRange(_marked);
}
