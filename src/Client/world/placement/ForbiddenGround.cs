/*
 * Keeps a square of three by three painted blocks loaded around the view. ShowAround finds the
 * block under the centre, and Load runs only when that differs from m_middle.
 */
namespace Client;

/// <summary>Paints the ground on which nothing can be built, in the nine blocks around the view.</summary>
internal sealed class ForbiddenGround
{
    private const int BlockWidth = BlockedGround.BlockSide * BlockedGround.CellWidth;
    private const int BlocksInRow = BlockedGround.Side / BlockedGround.BlockSide;

    private readonly LoadedObjects<(int X, int Y)> m_blocks = new();
    private (int X, int Y)? m_middle;

    public void ShowAround(Vector2 centre)
    {
        // Floor is needed because a bare cast would turn -0.5 into 0 and count a centre just
        // outside the map as in the first block.
        var middle = (X: (int)MathF.Floor(centre.X / BlockWidth), Y: (int)MathF.Floor(centre.Y / BlockWidth));
        if (middle != m_middle)
            Load(middle);
    }

    public void Clear()
    {
        m_blocks.Clear();
        // With null here, the next ShowAround loads again even if the view has not left its block.
        m_middle = null;
    }

    private void Load((int X, int Y) middle)
    {
        m_middle = middle;
        m_blocks.RemoveWhere(block => Math.Abs(block.X - middle.X) > 1 || Math.Abs(block.Y - middle.Y) > 1);
        // The bounds cut off what lies beyond the map: around block (0, 0) only 0 and 1 remain
        // each way, so four blocks.
        for (var x = Math.Max(middle.X - 1, 0); x <= Math.Min(middle.X + 1, BlocksInRow - 1); x++)
        {
            for (var y = Math.Max(middle.Y - 1, 0); y <= Math.Min(middle.Y + 1, BlocksInRow - 1); y++)
                m_blocks.Load((x, y), $"map_world_1_NoBuilding_{x}_{y}_NavMesh", static _ => { });
        }
    }
}
