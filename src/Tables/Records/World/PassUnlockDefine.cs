namespace Tables;

/// <summary>Pass unlock by evolution milestone and level.</summary>
public class PassUnlockDefine
{
    public int id;
    public int evolutio_id;
    public int lv;
}
