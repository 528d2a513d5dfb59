namespace Tables;

/// <summary>Holy-land unlock by evolution milestone and level.</summary>
public class TempleUnlockDefine
{
    public int id;
    public int evolutio_id;
    public int lv;
}
