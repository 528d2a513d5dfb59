/*
 * Holds a plain row per village, laid out like CaveDefine.
 */
namespace Tables;

/// <summary>Villages.</summary>
public class VillageDefine
{
    public int id;
    public int index;
    public int type;
}
