/*
 * Gives each alliance gift level its exp and the treasure it refers to.
 */
namespace Tables;

/// <summary>Alliance gift levels.</summary>
[Numbered]
public class AllianceGiftLevelDefine
{
    public int id;
    public int exp;
    [Refers<AllianceTreasureDefine>]
    public int treasureId;
}
