namespace Tables;

/// <summary>Anchor lists linking two provinces through a pass.</summary>
public class PassLinkConfigDefine
{
    public int id;
    public int ProvA;
    public int ProvB;
    public List<string> AnchorA = null!;
    public List<string> AnchorB = null!;
}
