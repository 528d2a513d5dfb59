namespace Client;

/// <summary>What the window for choosing a member is opened with.</summary>
public sealed class ChatGroupData
{
    public bool ShowSearch = true;
    public bool IsClickClose = true;
    public Action<ChatGroupMember>? ClickCallback;
    public List<ChatGroupMember> GroupMembers = [];
}

public sealed class ChatGroupMember
{
    public long rid;
    public string headID = "";
    public string name = "";
}

public enum EnumChatGroupItemType
{
    Title,
    Member,
}

/// <summary>One row of that window: a letter or a member.</summary>
public sealed class ChatGroupItem
{
    public EnumChatGroupItemType Type;
    public ChatGroupMember? MemberInfo;
    public string title = "";
}
