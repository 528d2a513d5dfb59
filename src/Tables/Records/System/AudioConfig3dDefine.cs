/*
 * Describes 3D sound settings, with ID taking the first cell because properties precede fields.
 */
namespace Tables;

/// <summary>3D sound settings.</summary>
public class AudioConfig3dDefine
{
    public int ID { get; set; }
    public string name = "";
    public float dopplerLevel;
    public float minDistance;
    public float maxDistance;
    public float spatialBlend;
    public int spread;
    public string curve = "";
}
