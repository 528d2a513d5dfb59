namespace Client;

/// <summary>Shows where nothing can be built in one block of the mask: the block at whose lowest corner its object stands.</summary>
public sealed class NoBuildingArea : Component
{
    private const int Cells = BlockedGround.BlockSide, Width = BlockedGround.CellWidth;

    [NotCopied]
    private readonly Mesh m_mesh = new();

    protected override void OnStart()
    {
        var ground = new BlockedGround(Assets.Require<TextAsset>(MapFile.BlockedGround).Bytes);
        var (left, bottom) = ((int)Object.Position.X / Width, (int)Object.Position.Z / Width);
        var (corners, triangles) = (new List<Vertex>(), new List<int>());
        for (var index = 0; index < Cells * Cells; index++)
        {
            var (y, x) = Math.DivRem(index, Cells);
            if (!ground.IsBlocked(left + x, bottom + y))
                continue;

            // The colour tells on which sides the ground is free, where the shader draws an outline.
            var (first, open) = (corners.Count, new Color(IsFree(-1, 0), IsFree(1, 0), IsFree(0, -1), IsFree(0, 1)));
            foreach (var (dx, dy) in (ReadOnlySpan<(int, int)>)[(0, 0), (0, 1), (1, 1), (1, 0)])
                corners.Add(new Vertex(new Vector3(x + dx, 0, y + dy) * Width, open, new Vector2(dx, dy)));
            triangles.AddRange(first, first + 1, first + 2, first, first + 2, first + 3);

            float IsFree(int dx, int dy) => ground.IsBlocked(left + x + dx, bottom + y + dy) ? 0 : 1;
        }

        m_mesh.SetVertices([.. corners]);
        m_mesh.SetTriangles([.. triangles]);
        Get<MeshRenderer>()!.Mesh = m_mesh;
    }

    protected override void OnDestroy() => m_mesh.Destroy();
}
