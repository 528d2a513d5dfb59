/*
 * Describes marquee messages, whose l_des counts as a text id by its prefix.
 */
namespace Tables;

/// <summary>Marquee messages per type.</summary>
public class ChatMarqueeDefine
{
    public int ID;
    public int type;
    public int l_des;
    public int num;
    public int interval;
    public int priority;
}
