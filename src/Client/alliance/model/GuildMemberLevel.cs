using Protomsg;

namespace Client;

/// <summary>The members of one rank, in the order of their arrival; or, in a list, some of them side by side.</summary>
public sealed class GuildMemberLevel(AllianceMemberDefine define)
{
    public readonly List<GuildMemberData> members = [];
    public readonly AllianceMemberDefine t_define = define;

    /// <summary>The kind of row: 0 heads a rank, 1 shows members of rank 4, 2 those of another.</summary>
    public int layoutIndex;

    /// <summary>The group is unfolded.</summary>
    public bool selected;

    public List<GuildMemberData>? subItemsData;
}
