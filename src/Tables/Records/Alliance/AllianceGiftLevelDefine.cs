namespace Tables;

/// <summary>Alliance gift levels.</summary>
public class AllianceGiftLevelDefine
{
    public int id;
    public int exp;
    public int treasureId;
}
