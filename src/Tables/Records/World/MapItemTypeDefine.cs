/*
 * Describes a map item with its buffs, sizes and art.
 */
namespace Tables;

/// <summary>One row per map item (rune).</summary>
public class MapItemTypeDefine
{
    /// <summary>
    /// A property, unlike the other columns, so reflection over public fields alone does not find
    /// it.
    /// </summary>
    public int ID { get; set; }
    public int l_nameId;
    public int l_desc;
    public int type;
    public int level;
    [Refers<NormalStatusDefine>]
    public List<int> buffData = null!;
    public float radius;
    public float radiusCollide;
    public int showTime;
    [Template]
    public string itemEffectShow = "";
    [Template]
    public string modelId = "";
    [Sprite]
    public string headIcon = "";
}
