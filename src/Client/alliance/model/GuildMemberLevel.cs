using Protomsg;

namespace Client;

/// <summary>The members of one rank, in the order of their arrival.</summary>
public sealed class GuildMemberLevel(AllianceMemberDefine define)
{
    public readonly List<GuildMemberData> members = [];
    public readonly AllianceMemberDefine t_define = define;
    public int layoutIndex;

    /// <summary>The group is unfolded.</summary>
    public bool selected;

    public List<GuildMemberData>? subItemsData;
}
