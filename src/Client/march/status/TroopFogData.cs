namespace Client;

/// <summary>The three by three fog tiles that a moving troop holds open, now and at the update before.</summary>
public sealed class TroopFogData
{
    private static readonly (int x, int y) s_noTile = (-1, -1);
    private static readonly (int x, int y)[] s_block = [(0, 0), (-1, 0), (-1, 1), (0, 1), (1, 1), (1, 0), (1, -1), (0, -1), (-1, -1)];

    public readonly (int x, int y)[] nowTileList = [.. s_block.Select(_ => s_noTile)];
    public readonly (int x, int y)[] lastTileList = [.. s_block.Select(_ => s_noTile)];

    public void UpdateTile((int x, int y) tile)
    {
        nowTileList.CopyTo(lastTileList, 0);
        for (var i = 0; i < s_block.Length; i++)
            nowTileList[i] = (tile.x + s_block[i].x, tile.y + s_block[i].y);
    }

    public bool IsValidTile((int x, int y) tile) => tile != s_noTile;

    public bool IsTheSameValue((int x, int y) a, (int x, int y) b) => a == b;
}
