using Protomsg;

namespace Client;

/// <summary>A row of the list of another alliance's members: the head of a rank, or some of its members.</summary>
public sealed class AllianceMemberLevel
{
    public List<GuildMemberData> LevelMembers = [];
    public int layoutIndex;
    public bool isSelected;
    public int max;
    public int num;
    public AllianceMemberDefine? data;
    public List<GuildMemberData>? subItemsData;
}
