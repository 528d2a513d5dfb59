/*
 * Lists, for each GuildRoot permission, the ranks that go with it.
 */
namespace Tables;

/// <summary>Alliance permissions.</summary>
public class AllianceMemberJurisdictionDefine
{
    [Among<GuildRoot>]
    public int id;
    public int l_typeID;
    public List<int> rank = null!;
    public int show;
}
