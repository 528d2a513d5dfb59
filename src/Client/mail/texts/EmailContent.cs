using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>A mail's body, and the arguments of its title, subtitle and text. What players wrote is escaped in these lists.</summary>
public sealed class EmailContent
{
    /// <summary>Null for a type without a body, and for a body that cannot be read.</summary>
    public IMessage? content;

    public List<string> titleContents = [];
    public List<string> subTitleContents = [];
    public List<string> emailContents = [];

    /// <summary>What the texts' token "monster" stands for.</summary>
    public EntityType TargetType => (content as GuildCancelMarchContent)?.Target?.Type ?? EntityType.KEntityTypeNone;
}

/// <summary>An announcement in one of its languages.</summary>
public sealed class SystemAnnounceMailContent
{
    public LanguageType LanguageType;
    public string Title = "";
    public string SubTitle = "";
    public string Content = "";
}
