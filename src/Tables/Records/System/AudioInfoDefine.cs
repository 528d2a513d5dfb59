/*
 * Describes audio entries; interval and audios are lists, so one cell can carry several values,
 * while ID, a property, comes first.
 */
namespace Tables;

/// <summary>Audio entries.</summary>
public class AudioInfoDefine
{
    public int ID { get; set; }
    public string name = "";
    public int group;
    public int mode;
    public int maxCount;
    public int maxCountAction;
    public List<float> interval = null!;
    public float volume;
    public float fadeTime;
    public int config3D;
    public List<string> audios = null!;
}
