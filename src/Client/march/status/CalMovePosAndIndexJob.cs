namespace Client;

/// <summary>
/// The places of many marches at one time, over flat arrays. An item writes only its own cells, so items may run in parallel.
/// </summary>
public struct CalMovePosAndIndexJob
{
    /// <summary>All paths, one after another.</summary>
    public Vector2[] movePathArray;

    /// <summary>For each march, its first and its last point.</summary>
    public (int Start, int End)[] movePathStartAndEndIndex;
    public float[] moveSpeedArray;
    public long[] startMillTime;
    public long serverMillTime;
    public Vector2[] worldPosArray;
    public int[] moveIndexArray;

    public readonly void Execute(int item)
    {
        var (start, end) = movePathStartAndEndIndex[item];
        (worldPosArray[item], moveIndexArray[item]) =
            DrawnPaths.At(movePathArray.AsSpan(start..(end + 1)), serverMillTime - startMillTime[item], moveSpeedArray[item]);
    }
}
