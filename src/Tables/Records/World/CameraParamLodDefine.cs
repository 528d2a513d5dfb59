/*
 * Holds one camera setting per row, found by its key text.
 */
namespace Tables;

/// <summary>World-camera settings per level of detail.</summary>
public class CameraParamLodDefine
{
    public int ID;
    /// <summary>
    /// The pattern exempts only the whole keys max and strategic_min.
    /// </summary>
    [KnownToCode(Like = "^(?!max$|strategic_min$).*")]
    public string key = "";
    public int dist;
    public int fov;
    public int dxf;
    public int forwardX;
    public int forwardY;
    public int forwardZ;
}
