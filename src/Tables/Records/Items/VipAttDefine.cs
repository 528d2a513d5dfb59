/*
 * Describes attributes by VIP level; levelGroup holds a VipDefine.level value, not an id.
 */
namespace Tables;

/// <summary>VIP attributes per level group.</summary>
public class VipAttDefine
{
    public int id;
    [Refers<VipDefine>(nameof(VipDefine.level))]
    public int levelGroup;
    public int levelGroupNum;
    public int newSign;
    [Refers<BuffTypeDefine>]
    public int att;
    public int l_attID;
    /// <summary>
    /// Signed, so a value below 0 is allowed here.
    /// </summary>
    [Signed]
    public int add;
}
