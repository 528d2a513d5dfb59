/*
 * Describes a kind of alliance gift, which the reward and effect rows refer to by id.
 */
namespace Tables;

/// <summary>Alliance gift types.</summary>
public class AllianceGiftTypeDefine
{
    public int id;
    public int l_nameId;
    public int l_desc;
    [Member("GuildGiftType")]
    public int group;
    public int levelFlag;
    public int lastTime;
    [Sprite]
    public string iconImg = "";
}
