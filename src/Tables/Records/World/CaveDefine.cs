/*
 * Holds a plain row per cave: id, index and type.
 */
namespace Tables;

/// <summary>Caves.</summary>
public class CaveDefine
{
    public int id;
    public int index;
    public int type;
}
