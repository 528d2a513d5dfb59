/*
 * Describes one alliance flag part, of one of four types, with its icons and colour.
 */
namespace Tables;

/// <summary>Alliance flag parts.</summary>
public class AllianceSignDefine
{
    public int ID;
    [Among(1, 2, 3, 4)]
    public int type;
    [Sprite]
    public string showIcon = "";
    [Sprite]
    public string realityIcon = "";
    [Colour]
    public string colour = "";
}
